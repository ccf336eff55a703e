import { Component, type Node, pictures, world } from '#engine';

/** Milliseconds that a new screen waits for its pictures before it shows without the rest. */
const TIMEOUT = 4000;

/**
 * Waits until the game's own pictures on a new screen have loaded, so that it appears complete. Remote ones, such as
 * other players' heads, may come later. Calls back exactly once.
 */
export function whenPicturesLoaded(
  screen: Node,
  done: () => void,
  onProgress?: (here: number, total: number) => void,
) {
  const parts = screen.getComponentsBelow(Component) as (Component & { picture?: string })[];
  const missing = new Set(
    parts
      .map(({ picture = '' }) => picture)
      .filter((name) => pictures.isRegistered(name) && pictures.isLoading(name)),
  );
  const total = missing.size;
  if (!total) {
    done();
    return;
  }
  const stopWaiting = world.after(TIMEOUT, () => {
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
