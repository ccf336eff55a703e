import { Component, type Node, pictures, world } from '#engine';

/** Milliseconds that a new screen waits for its pictures before it shows without the rest. */
const TIMEOUT = 4000;

/** Waits until a new screen's pictures have loaded, so that it appears complete. Calls back exactly once. */
export function whenPicturesLoaded(
  screen: Node,
  done: () => void,
  onProgress?: (here: number, total: number) => void,
) {
  const parts = screen.getComponentsBelow(Component) as (Component & { picture?: string })[];
  const missing = new Set(
    parts.map(({ picture = '' }) => picture).filter((name) => pictures.isLoading(name)),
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
