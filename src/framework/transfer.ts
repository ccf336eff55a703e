import { Component } from '#engine';
import { LAYERS, persistentLayer } from './layers.ts';
import { popupCache } from './popup-cache.ts';
import type { ScreenName } from './screens.ts';
import { type ScriptOf, screens } from './screens.ts';

/** The interface of a transition screen, which covers the game while a scene changes. */
export interface TransferScreen {
  /** Chooses its texts. */
  setTips(kind: string): void;
  /** Names the screen that plays on it. */
  setAnim(name: ScreenName): void;
  show(): void;
  /** Ends it. */
  hide(): void;
  setText(text: string): void;
  /** From 0 to 1. */
  setProgress(progress: number): void;
  readonly progress: number;
  /** True if it ends without waiting for popups to be preloaded. */
  readonly hidesAtOnce?: boolean;
}

const STANDARD_ANIMATION = 'AnimTransferDefault';

class TransferRoot extends Component {}

const transferRoot = persistentLayer(TransferRoot, LAYERS.transfer);

class CCTransfer {
  /** What covers the game now. Other features may put a screen of their own here. */
  transfer: TransferScreen | undefined;
  private isWanted = false;
  private tips = '';
  private animation?: ScreenName;

  /** Where screens lie that cover the game: over the popups, and under notices and dialogs. */
  get parent() {
    return transferRoot().node;
  }

  /** Chooses the texts of the next screen, such as "prepare". It does nothing while one shows. */
  setTips(kind: string): this {
    if (!this.transfer) this.tips = kind;
    return this;
  }

  /** Names the screen that plays on the next one. It does nothing while one shows. */
  setAnim(name: ScreenName): this {
    if (!this.transfer) this.animation = name;
    return this;
  }

  /** Shows the standard screen, unless the game is covered already. */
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

  /** Hides the transition screen; with `preloads`, only after the scene's likely popups have been built. */
  hide(preloads = false) {
    const { transfer } = this;
    this.isWanted = false;
    this.transfer = undefined;
    this.tips = '';
    this.animation = undefined;
    if (preloads && !transfer?.hidesAtOnce) popupCache().preloadPopups(() => transfer?.hide());
    else transfer?.hide();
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
