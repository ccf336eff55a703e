/** Wraps content in an HTML page in the game's colours. */
export const framePage = (content: string) => `<!doctype html>
<html lang="zh">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>本地服务器</title>
<link rel="icon" href="data:,">
<style>
  body { margin: 0; min-height: 100vh; display: grid; place-content: center; text-align: center;
    font: 20px/1.6 system-ui, sans-serif; color: #e8f6ff; background: linear-gradient(#0a4a7d, #041c3a) }
  button { padding: 12px 48px; font: inherit; font-weight: bold; color: #5a2b00; background: #ffc530;
    border: 0; border-radius: 30px; cursor: pointer }
  .price { font-size: 44px; font-weight: bold; color: #ffd75e; margin: 0 0 20px }
</style>
${content}
</html>`;
