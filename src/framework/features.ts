import { loadFile, type Node } from '#engine';
import type { SceneName } from './screens.ts';
import { trycatch } from './trycatch.ts';

/** Adds a feature to a scene. It runs for every new scene, when the tree is built and no `onLoad` has run yet. */
export type SceneInstaller = (scene: Node) => void;

type InstallerFile = () => Promise<{ default: SceneInstaller }>;

/**
 * The default export of an `install.ts`, in any folder under `src`. That file is part of the first screen's script, so it
 * imports statically only what `start` needs.
 *
 * ```ts
 * export default {
 *   start() {
 *     gx.ChargeHandler = ChargeHandler;
 *   },
 *   scenes: { GameScene: () => import('./in-room.ts') },
 * } satisfies Feature;
 * ```
 */
export interface Feature {
  /** Runs once, after the core managers exist and before the first scene and the first account. */
  start?(): void;
  /** Files that load together with a scene. The scene waits for them, and fails to load if one of them does. */
  scenes?: { [Name in SceneName]?: InstallerFile };
}

class Features {
  private all: Feature[] = [];
  private readonly loaded = new Map<SceneName, SceneInstaller[]>();

  /** Starts these features in order, and forgets any earlier ones. */
  install(all: Feature[]) {
    this.all = all;
    this.loaded.clear();
    for (const feature of all) trycatch(() => feature.start?.());
  }

  /** Calls back exactly once: synchronously if there is nothing to load, and with `undefined` on failure. */
  loadInstallers(scene: SceneName, done: (installers: SceneInstaller[] | undefined) => void) {
    const files = this.all.flatMap(({ scenes }) => scenes?.[scene] ?? []);
    const ready = files.length ? this.loaded.get(scene) : [];
    if (ready) {
      done(ready);
      return;
    }
    Promise.all(files.map(async (load) => (await loadFile(load)).default)).then(
      (installers) => {
        this.loaded.set(scene, installers);
        done(installers);
      },
      (error) => {
        console.error(`The features of "${scene}" can't be loaded:`, error);
        done(undefined);
      },
    );
  }
}

export const features = new Features();
