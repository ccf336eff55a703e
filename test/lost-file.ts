import { screens } from '#framework';
import { screenFiles } from '#src/screens.gen.ts';

/** Lets every request for these screens' files fail, until the returned function is called. */
export function loseFile(...names: (keyof typeof screenFiles)[]): () => void {
  let isLost = true;
  const lost = names.map((name) => {
    const request = async () => {
      if (isLost) throw new TypeError('Failed to fetch');
      return screenFiles[name]();
    };
    return [name, request];
  });
  screens.setFiles({ ...screenFiles, ...Object.fromEntries(lost) });
  return () => {
    isLost = false;
  };
}
