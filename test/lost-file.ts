import { screens } from '#framework';
import { screenFiles } from '#src/screens.gen.ts';

/** Lets every request for a screen's file fail, until the returned function is called. */
export function loseFile(name: keyof typeof screenFiles): () => void {
  let isLost = true;
  const load = screenFiles[name];
  const request = async () => {
    if (isLost) throw new TypeError('Failed to fetch');
    return load();
  };
  screens.setFiles({ ...screenFiles, [name]: request });
  return () => {
    isLost = false;
  };
}
