import { record } from './catalogue.ts';

/** The sound worker: receives names and responds with the rendered audio. */
addEventListener('message', async ({ data: { id, name } }: MessageEvent<{ id: number; name: string }>) => {
  const recording = await record(name).catch(console.error);
  const transfer = recording?.channels.map((channel) => channel.buffer) ?? [];
  postMessage({ id, recording }, { transfer });
});
