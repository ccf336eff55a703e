import { type Node, pictures, Sprite, world } from '#engine';

/** Milliseconds that a new screen waits for its pictures before it shows without the rest. */
const PATIENCE = 4000;

/** Waits until the pictures of a new screen are here, so that it appears whole. Calls back exactly once. */
export function whenWhole(
  screen: Node,
  done: () => void,
  onProgress?: (here: number, total: number) => void,
) {
  const names = new Set(screen.getComponentsBelow(Sprite).map((sprite) => sprite.picture));
  const missing = new Set([...names].filter((name) => pictures.isLoading(name)));
  const total = missing.size;
  if (!total) {
    done();
    return;
  }
  const stopWaiting = world.after(PATIENCE, () => {
    missing.clear();
    done();
  });
  for (const name of missing) {
    pictures.load(name, () => {
      if (!missing.delete(name)) return;
      onProgress?.(total - missing.size, total);
      if (missing.size) return;
      stopWaiting();
      done();
    });
  }
}
