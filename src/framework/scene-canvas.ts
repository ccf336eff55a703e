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

interface LayerRequest {
  name: ScreenName;
  done?(layer: unknown): void;
  failed?: PackageFailure;
}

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
  /** The layer that was requested last, while it loads. Null once another scene has been requested. */
  private wanted: LayerRequest | undefined | null;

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
   * Loads a layer and then replaces the current one with it, unless another layer is requested meanwhile. Players who wait
   * tap several times: a request for the same layer only replaces the callbacks.
   */
  loadLayer<Name extends ScreenName>(
    name: Name,
    done?: (layer: ScriptOf<Name>) => void,
    failed?: PackageFailure,
  ) {
    const { wanted: previous } = this;
    if (previous === null) return;
    if (previous?.name === name) {
      if (done) Object.assign(previous, { done, failed });
      return;
    }
    const request = { name, done, failed };
    this.wanted = request;
    /** Ends the request, and returns whether the layer was still wanted. */
    const end = () => {
      const isWanted = this.wanted === request;
      if (isWanted) this.wanted = undefined;
      return isWanted;
    };
    Prefaber(name)
      .attachTo(this.node)
      .whenDeclined(() => {
        if (!end()) return;
        request.failed?.(true);
        if (previous) this.loadLayer(previous.name, previous.done, previous.failed);
      })
      .load(
        (layer) => {
          const node = rootOf(layer);
          if (!end()) {
            node.destroy();
            return;
          }
          this.currLayer?.destroy();
          this.currLayer = node;
          this.node.emits(LAYER_CHANGE, name);
          trycatch(() => request.done?.(layer));
        },
        failed && (() => end() && request.failed?.()),
      );
  }

  /** Loads no more layers, since another scene has been requested. */
  dropLayers() {
    this.wanted = null;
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
