import { Component, defineEvent, type Node, pictures, type Screen, stage } from '#engine';
import { features, type SceneInstaller } from './features.ts';
import { fillScreen } from './layers.ts';
import type { PackageFailure } from './packages.ts';
import { whenPicturesLoaded } from './picture-loading.ts';
import { Prefaber } from './prefaber.ts';
import { type SceneName, type ScreenName, type ScriptOf, screens } from './screens.ts';
import { Sound } from './sound.ts';
import { trycatch } from './trycatch.ts';

/** Emitted by a scene's root with the new layer's name. */
export const LAYER_CHANGE = defineEvent<string>('layer-change');

/**
 * The root of every scene. It covers the screen, plays the scene's music and holds the current layer, for scenes that
 * have several. The visible area is `stage.screenBoundingBox`, and the current scene's name is `stage.scene.name`.
 *
 * ```tsx
 * export default screen(HomeScene, (scene, part) => (
 *   <SceneCanvas ref={part.canvas}>…</SceneCanvas>
 * ));
 * ```
 */
export class SceneCanvas extends Component {
  /** The current layer, drawn in front of the scene's own nodes. */
  currLayer: Node | undefined;
  private music = '';
  /** How many layers have been requested. */
  private requested = 0;
  /** The requests up to this one have ended: a slow load must not replace a newer layer. */
  private ended = 0;
  /** The failure callback of the latest request. */
  private failed?: PackageFailure;

  override onAttach() {
    fillScreen(this.node);
  }

  override onEnable() {
    Sound.playSceneMusic = () => this.playSceneMusic();
    this.playSceneMusic();
  }

  override onDisable() {
    Sound.stopAll();
  }

  /** Sets the scene's music. Call it in the scene's `onLoad`. */
  setSceneMusic(name: string) {
    this.music = name;
  }

  playSceneMusic() {
    if (this.music) Sound.playMusic(this.music);
  }

  /**
   * Loads a layer and then replaces the current one with it. Players who wait tap several times, so the first failure ends
   * all requests, and only the latest one's callback runs.
   */
  loadLayer<Name extends ScreenName>(
    name: Name,
    done?: (layer: ScriptOf<Name>) => void,
    failed?: PackageFailure,
  ) {
    const requestId = ++this.requested;
    this.failed = failed;
    const hasEnded = () => requestId <= this.ended;
    const fail = () => {
      if (hasEnded()) return;
      this.ended = this.requested;
      this.failed?.();
    };
    Prefaber(name)
      .attachTo(this.node)
      .whenDeclined(() => hasEnded() || failed?.(true))
      .load((layer) => {
        const node = rootOf(layer);
        if (hasEnded()) {
          node.destroy();
          return;
        }
        this.ended = requestId;
        this.currLayer?.destroy();
        this.currLayer = node;
        this.node.emits(LAYER_CHANGE, name);
        trycatch(() => done?.(layer));
      }, failed && fail);
  }

  /** Ends all requests for layers, also later ones, since another scene has been requested. */
  dropLayers() {
    this.ended = Number.POSITIVE_INFINITY;
  }
}

const rootOf = (layer: Component | Node) => (layer instanceof Component ? layer.node : layer);

let latest = 0;

/**
 * Replaces the current scene once the new one's pictures have loaded. Calls back exactly once, with `false` if the
 * scene fails to load or another one has been requested since.
 */
export function launchScene(
  name: SceneName,
  done: (launched: boolean) => void = () => {},
  onProgress?: (loaded: number, total: number) => void,
) {
  const requestId = ++latest;
  loadWithFeatures(name, (screen, installers = []) => {
    pictures.forgetRemote();
    const scene = requestId === latest && screen && trycatch(() => screen.create());
    if (!scene) {
      done(false);
      return;
    }
    for (const install of installers) trycatch(() => install(scene));
    whenPicturesLoaded(
      scene,
      () => {
        if (requestId === latest) stage.showScene(scene);
        else scene.destroy();
        done(requestId === latest);
      },
      onProgress,
    );
  });
}

function loadWithFeatures(name: SceneName, done: (screen?: Screen, installers?: SceneInstaller[]) => void) {
  screens.load(name, (screen) => {
    if (!screen) done();
    else features.loadInstallers(name, (installers) => done(installers && screen, installers));
  });
}
