import { Component, stage } from '#engine';
import { LAYERS, persistentLayer } from './layers.ts';
import { whenPicturesLoaded } from './picture-loading.ts';
import { popupCache } from './popup-cache.ts';
import { type ScreenName, type ScriptOf, screens } from './screens.ts';

/** The interface of a transition screen, which covers the game while a scene changes. */
export interface TransferScreen {
  /** Selects the set of texts to show. */
  setTips(kind: string): void;
  /** Sets the animation to play. */
  setAnim(name: ScreenName): void;
  show(): void;
  hide(): void;
  setText(text: string): void;
  /** From 0 to 1. */
  setProgress(progress: number): void;
  readonly progress: number;
  /** True if it hides without waiting for popups to be preloaded. */
  readonly hidesAtOnce?: boolean;
}

const STANDARD_ANIMATION = 'AnimTransferDefault';

class TransferRoot extends Component {}

const transferRoot = persistentLayer(TransferRoot, LAYERS.transfer);

class CCTransfer {
  /** The current transition screen. Features may set their own here. */
  transfer: TransferScreen | undefined;
  private isWanted = false;
  private tips = '';
  private animation?: ScreenName;

  /** The parent node of transition screens: above popups, below toasts and dialogs. */
  get parent() {
    return transferRoot().node;
  }

  /** Selects the texts of the next transition screen, such as "prepare". Ignored while one is showing. */
  setTips(kind: string): this {
    if (!this.transfer) this.tips = kind;
    return this;
  }

  /** Sets the animation of the next transition screen. Ignored while one is showing. */
  setAnim(name: ScreenName): this {
    if (!this.transfer) this.animation = name;
    return this;
  }

  /** Shows the default transition screen, unless one is already showing. */
  show() {
    if (this.transfer) return;
    this.isWanted = true;
    screens.load('TransferLayer', (screen) => {
      if (!screen || !this.isWanted || this.transfer) return;
      const node = this.parent.addChild(screen.create());
      const layer = node.getScript<ScriptOf<'TransferLayer'>>() as TransferScreen;
      this.transfer = layer;
      if (this.tips) layer.setTips(this.tips);
      layer.setAnim(this.animation || STANDARD_ANIMATION);
      layer.show();
    });
  }

  /**
   * Hides the transition screen once all that the scene shows has its pictures. With `preloads`, the scene's likely
   * popups are built first. `onHide` runs when the scene can be seen.
   */
  hide(preloads = false, onHide?: () => void) {
    const { transfer } = this;
    this.isWanted = false;
    this.transfer = undefined;
    this.tips = '';
    this.animation = undefined;
    const uncover = () =>
      whenPicturesLoaded(stage.root, () => {
        transfer?.hide();
        onHide?.();
      });
    if (preloads && !transfer?.hidesAtOnce) popupCache().preloadPopups(uncover);
    else uncover();
  }

  setText(text: string) {
    this.transfer?.setText(text);
  }

  setProgress(progress: number) {
    this.transfer?.setProgress(progress);
  }

  get progress() {
    return this.transfer?.progress ?? 0;
  }

  set progress(progress: number) {
    this.setProgress(progress);
  }
}

/** The screen that covers the game while a scene changes. */
export const Transfer = new CCTransfer();
