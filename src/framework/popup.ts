import {
  type Action,
  BLEED,
  bus,
  Component,
  defineEvent,
  delay,
  type Easing,
  easings,
  fadeOut,
  fadeTo,
  moveBy,
  Node,
  type Screen,
  Sprite,
  scaleTo,
  sequence,
  TOUCH_START,
  together,
  touches,
  Widget,
} from '#engine';
import { fillScreen, LAYERS, persistentLayer } from './layers.ts';
import { packages } from './packages.ts';
import { whenPicturesLoaded } from './picture-loading.ts';
import { popupCache } from './popup-cache.ts';
import { type ScreenName, type ScriptOf, screens } from './screens.ts';
import { Sound } from './sound.ts';
import { trycatch } from './trycatch.ts';

/** Emit this on a popup's node to close it. The payload is the popup's result. */
export const CLOSE = defineEvent<unknown>('close');
/** Emitted by a popup's node when its closing animation has ended. */
export const CLOSE_ANIM_FINISH = defineEvent('close-anim-finish');
/** Emitted on the bus with a popup's name after it has been removed. */
export const CLOSE_POPUP = defineEvent<string>('close-popup');

/** Emitted on the bus when a popup that the player has opened can't be loaded. */
export const POPUP_FAILED = defineEvent('popup-failed');

/** A popup grows from this scale when it opens, and shrinks to it when it closes. */
const SMALL = 0.6;
const OPENING_SECONDS = 0.3;
const CLOSING_SECONDS = 0.2;
const SLIDING_OUT_SECONDS = 0.15;
const SHADOW_OPACITY = 204;
/** The opacity that a popup's shadow returns to when the popup above it closes. */
const UNCOVERED_SHADOW = 160;

/** How a popup ended: it was closed, it never opened, or a scene change removed it. */
export type PopupEnd = 'closed' | 'unopened' | 'cleared';

/**
 * The callback for a popup's close. It takes a result only if the script declares a `closeResult`; the result is
 * `undefined` when the popup was closed without one, as by the shadow or the back key.
 */
export type OnClose<Script> = 0 extends 1 & Script
  ? // biome-ignore lint/suspicious/noExplicitAny: a test's own screen has no type.
    (result?: any) => void
  : [Script] extends [{ closeResult: infer Result }]
    ? (result: Result | undefined) => void
    : () => void;

/**
 * Closes the popup that a script belongs to. A script that returns a result to its opener declares the result's type:
 * `declare closeResult: boolean`.
 */
export function closePopup(script: Component): void;
export function closePopup<Script extends Component & { closeResult: unknown }>(
  script: Script,
  result: Script['closeResult'],
): void;
export function closePopup(script: Component, result?: unknown) {
  script.node.emits(CLOSE, result);
}

/** What a popup's script may say about it. */
interface PopupScript extends Component {
  /** Whether a touch on the shadow closes it; true by default. */
  readonly outsideClose?: boolean;
  /** Handles the back key, which closes it by default. */
  onGameBack?(): void;
}

/** A popup builder: set options first, then call `show`. */
// biome-ignore lint/suspicious/noExplicitAny: the popup layer holds requests for scripts of every type.
export class SinglePopup<Script = any> {
  readonly options = {
    outsideClose: undefined as boolean | undefined,
    swallowTouch: true,
    shadowOpacity: SHADOW_OPACITY,
    openingScale: 1,
    openingAction: undefined as Action | undefined,
    /** How far above its place it begins its opening action. */
    startsAbove: 0,
    closingAction: undefined as Action | undefined,
    closingSeconds: CLOSING_SECONDS,
    inTurn: false,
    first: false,
  };
  /** A custom parent instead of the popup layer. `clearPopups` leaves such a popup alone. */
  layer?: Node;
  readonly name: string;
  private onShow?: (script: never) => void;
  private onClose?: (result: never) => void;
  private onEnd?: (end: PopupEnd) => void;
  private popup?: OpenPopup;
  private hasEnded = false;

  constructor(private readonly source: ScreenName | Screen) {
    this.name = typeof source === 'string' ? source : source.screenName;
  }

  /** Overrides the screen's own `outsideClose`: whether a touch on the shadow closes it. */
  outsideClose(closes: boolean): this {
    return this.set({ outsideClose: closes });
  }

  /** Whether the popup and its shadow block touches. */
  swallowTouch(swallows: boolean): this {
    return this.set({ swallowTouch: swallows });
  }

  /** How dark it makes the screen, from 0 to 255. */
  shadowOpacity(opacity: number): this {
    return this.set({ shadowOpacity: opacity });
  }

  openingScale(scale: number): this {
    return this.set({ openingScale: scale });
  }

  openingAction(action: Action): this {
    return this.set({ openingAction: action });
  }

  /** Sets a custom closing animation. The shadow fades out over `seconds`. */
  closingAction(action: Action, seconds = CLOSING_SECONDS): this {
    return this.set({ closingAction: action, closingSeconds: seconds });
  }

  /** Lets it slide down into its place from `distance` above it, after `wait` seconds. */
  slideIn(distance: number, seconds = OPENING_SECONDS, wait = 0): this {
    const slide = moveBy(seconds, 0, -distance, easings.back.out);
    return this.set({ startsAbove: distance, openingAction: sequence(delay(wait), slide) });
  }

  /** Lets it slide up and fade when it closes. */
  slideOut(distance: number, seconds = SLIDING_OUT_SECONDS, easing?: Easing): this {
    return this.closingAction(together(moveBy(seconds, 0, distance, easing), fadeOut(seconds)), seconds);
  }

  onLayer(layer: Node): this {
    this.layer = layer;
    return this;
  }

  /** Queues it until other popups of the same name have closed. By default it is dropped when one is open. */
  inTurn(): this {
    return this.set({ inTurn: true });
  }

  /** Opens it at once, and lets the others wait until it has closed. */
  first(): this {
    return this.set({ first: true });
  }

  /** Calls back exactly once, however the popup ends, after the callbacks of `show`. Release locks here. */
  finally(callback: (end: PopupEnd) => void): this {
    this.onEnd = callback;
    return this;
  }

  private set(options: Partial<SinglePopup['options']>): this {
    Object.assign(this.options, options);
    return this;
  }

  /**
   * Opens the popup, unless one of the same name is open or waits behind a curtain. `onShow` receives its script before
   * it is first drawn, and `onClose` its result after it has closed.
   */
  show(onShow?: (script: Script) => void, onClose?: OnClose<Script>) {
    const root = popupRoot();
    const isHeldBack = root.holdsBack(this);
    const isTaken =
      root.isPopOpen(this.name) || (isHeldBack && root.waiting.some(({ name }) => name === this.name));
    if (this.hasEnded || (isTaken && !this.options.inTurn)) {
      this.notifyOpener('unopened');
      return;
    }
    this.onShow = onShow;
    this.onClose = onClose;
    if (isTaken || isHeldBack) root.waiting.push(this);
    else this.begin();
  }

  begin() {
    popupRoot().requests.set(this.name, this);
    const cached = popupCache().getCachedPopup(this.name);
    if (cached) this.open(cached);
    else if (typeof this.source !== 'string') this.create(this.source);
    else this.load(this.source);
  }

  private load(name: ScreenName) {
    console.log('SHOW POP =>', name);
    const fail = () => this.end('unopened');
    // What the player has opened comes soon or not at all. What the game has to show comes as soon as it can.
    const isWanted = touches.isHandling ? undefined : () => !this.hasEnded;
    const take = (screen: Screen | undefined) => {
      if (screen) {
        this.create(screen);
        return;
      }
      if (!isWanted && !this.hasEnded) bus.emits(POPUP_FAILED);
      fail();
    };
    packages.checkRemotePackage(`popups/${name}`, () => screens.load(name, take, isWanted), fail);
  }

  private create(screen: Screen) {
    const node = trycatch(
      () => screen.create(),
      () => this.end('unopened'),
    );
    if (node) whenPicturesLoaded(node, () => this.open(node));
  }

  private open(node: Node) {
    if (this.hasEnded) {
      node.destroy();
      return;
    }
    const popup = node.addComponent(OpenPopup, { request: this });
    this.popup = popup;
    trycatch(
      () => popup.show(),
      () => this.end('unopened'),
    );
    if (this.hasEnded) return;
    trycatch(() => this.onShow?.((node.getScript() ?? node) as never));
    Sound.playSound('sPopOpen');
  }

  /** Removes it from the screen and calls its opener back. Only the first call counts. */
  end(end: PopupEnd, result?: unknown) {
    if (this.hasEnded) return;
    this.hasEnded = true;
    popupRoot().forget(this, this.popup);
    this.popup?.remove();
    this.notifyOpener(end, result);
    popupRoot().nextFrame(() => popupRoot().openNext());
    bus.emits(CLOSE_POPUP, this.name);
  }

  private notifyOpener(end: PopupEnd, result?: unknown) {
    popupRoot().nextFrame(() => {
      if (end === 'closed') trycatch(() => this.onClose?.(result as never));
      trycatch(() => this.onEnd?.(end));
    });
  }
}

/** A visible popup, in a holder with its shadow. It is attached to the popup's node and destroyed with it. */
class OpenPopup extends Component {
  request!: SinglePopup;
  readonly holder = new Node('popup');
  shadow!: Node;
  isClosing = false;

  show() {
    const { node, request, holder } = this;
    const { swallowTouch, shadowOpacity, openingScale, openingAction, startsAbove } = request.options;
    const outsideClose = request.options.outsideClose ?? node.getScript<PopupScript>()?.outsideClose ?? true;
    const root = popupRoot();
    fillScreen(holder);
    this.shadow = holder.addChild(makeShadow(shadowOpacity));
    this.listen(node, CLOSE, ({ detail }) => this.close(detail));
    if (swallowTouch) {
      this.listen(node, TOUCH_START, (touch) => touch.stop());
      this.listen(holder, TOUCH_START, (touch) => {
        touch.stop();
        if (outsideClose) node.emits(CLOSE);
      });
    }
    root.cover(this);
    holder.addChild(node);
    // It is laid out at its full size.
    if (!openingAction) node.scale = openingScale;
    (request.layer ?? root.node).addChild(holder);
    if (!openingAction) node.scale = SMALL;
    node.y += startsAbove;
    node.run(openingAction ?? scaleTo(OPENING_SECONDS, openingScale, easings.back.out));
  }

  private close(result: unknown) {
    if (this.isClosing) return;
    this.isClosing = true;
    const { node, request, holder } = this;
    const { swallowTouch, closingAction, closingSeconds } = request.options;
    Sound.playSound('sPopClose');
    popupRoot().uncover(this);
    if (swallowTouch) {
      // A second tap must not press its buttons again.
      const shield = holder.addChild(new Node('shield'));
      fillScreen(shield);
      shield.on(TOUCH_START, (touch) => touch.stop());
    }
    // With a custom closing action, only the shadow fades.
    const fading = closingAction ? this.shadow : holder;
    fading.stopActions();
    fading.run(fadeOut(closingSeconds));
    node.stopActions();
    node.run(closingAction ?? scaleTo(CLOSING_SECONDS, SMALL, easings.expo.in), () => {
      if (!node.isValid) return;
      node.emits(CLOSE_ANIM_FINISH);
      request.end('closed', result);
    });
  }

  remove() {
    const cache = popupCache();
    if (cache.getCachedPopup(this.request.name) === this.node) {
      cache.node.addChild(this.node);
      this.destroy();
    } else {
      this.node.destroy();
    }
    this.holder.destroy();
  }

  /** Also runs when other code destroys the popup's node. */
  override onDestroy() {
    this.request.end('cleared');
  }
}

/** The layer of all popups, the newest on top. */
export class CCPopup extends Component {
  /** The popups that are open or loading, by name. */
  readonly requests = new Map<string, SinglePopup>();
  /** Popups queued behind another one of the same name, or behind whatever `holdsBack` them. */
  waiting: SinglePopup[] = [];
  /** An overlay in front of all popups. What would open behind it waits until it is gone, and then opens one by one. */
  curtain?: Node;
  private shown: OpenPopup[] = [];
  /** The overlays that handle the back key. */
  private readonly backHandlers = new Map<Node, () => void>();

  isPopOpen(name: string) {
    return this.requests.has(name);
  }

  /** The back key: the top popup or overlay handles it, or else that popup closes. False when there is none. */
  onGameBack(): boolean {
    // A dialog on a layer of its own covers everything here, and only its buttons close it.
    if (this.shown.some((popup) => popup.request.layer)) return true;
    const top = this.shown.at(-1);
    // An overlay that has been moved into the scene is behind everything in this layer.
    const front =
      this.node.children.filter((node) => node === top?.holder || this.backHandlers.has(node)).at(-1) ??
      [...this.backHandlers.keys()].filter((node) => node.isValid).at(-1);
    const handler = front && this.backHandlers.get(front);
    if (handler) {
      handler();
      return true;
    }
    if (!top) return false;
    const script = top.node.getScript<PopupScript>();
    if (script?.onGameBack) script.onGameBack();
    else top.node.emits(CLOSE);
    return true;
  }

  /** Immediately removes all popups and overlays. Called on every scene change. */
  clearPopups() {
    const cleared = [...this.waiting, ...this.requests.values()].filter(({ layer }) => !layer);
    for (const request of cleared) request.end('cleared');
    this.requests.clear();
    this.node.destroyChildren();
    popupCache().clear();
  }

  /**
   * Creates a full-screen overlay that blocks touches, and returns its node for the caller to fill. Destroy the node to
   * remove it. With `onBack`, it also handles the back key while no popup is above it.
   */
  createShadow(opacity = SHADOW_OPACITY, onBack?: () => void): Node {
    const ground = new Node('ground');
    for (const node of this.backHandlers.keys()) if (!node.isValid) this.backHandlers.delete(node);
    if (onBack) this.backHandlers.set(ground, onBack);
    fillScreen(ground);
    ground.addChild(makeShadow(opacity));
    ground.on(TOUCH_START, (touch) => touch.stop());
    return this.node.addChild(ground);
  }

  /** Only the newest popup dims the screen. */
  cover(popup: OpenPopup) {
    for (const { shadow } of this.shown) {
      shadow.stopActions();
      shadow.run(fadeTo(0.016, 0));
    }
    this.shown.push(popup);
  }

  /** When the newest popup closes, the one below dims the screen again. */
  uncover(popup: OpenPopup) {
    const open = this.shown.filter((other) => other === popup || !other.isClosing);
    if (open.at(-1) !== popup) return;
    const next = open.at(-2);
    next?.shadow.stopActions();
    next?.shadow.run(fadeTo(CLOSING_SECONDS, UNCOVERED_SHADOW));
  }

  forget(request: SinglePopup, popup?: OpenPopup) {
    if (popup && !popup.isClosing) this.uncover(popup);
    if (this.requests.get(request.name) === request) this.requests.delete(request.name);
    this.waiting = this.waiting.filter((other) => other !== request);
    this.shown = this.shown.filter((other) => other !== popup);
  }

  /** Whether a popup must wait although none of its name is open. A dialog on a layer of its own never does. */
  holdsBack({ layer, options }: SinglePopup): boolean {
    if (layer || options.first) return false;
    return Boolean(this.curtain?.isValid) || [...this.requests.values()].some((open) => open.options.first);
  }

  /** Opens the next waiting popup that may open. */
  openNext() {
    // A dialog on a layer of its own stays open over a scene change, which forgets all requests.
    const isOpen = ({ name }: SinglePopup) =>
      this.isPopOpen(name) || this.shown.some(({ request }) => request.name === name);
    const next = this.waiting.find((popup) => !isOpen(popup) && !this.holdsBack(popup));
    if (!next) return;
    this.waiting = this.waiting.filter((request) => request !== next);
    next.begin();
  }
}

function makeShadow(opacity: number): Node {
  const shadow = new Node('shadow_sprite_mask');
  shadow.addComponent(Widget, BLEED);
  shadow.color = 0;
  shadow.opacity = opacity;
  shadow.addComponent(Sprite, { picture: 'white' });
  return shadow;
}

const popupRoot = persistentLayer(CCPopup, LAYERS.popups);

/**
 * Opens a screen over the game, dimmed by a shadow. There is at most one popup of a name. It closes itself with
 * `closePopup`, which emits "close" on its node.
 *
 * ```ts
 * Popup('ChargeTipsPop').show(
 *   (pop) => pop.init('cancel'),
 *   (payAgain) => payAgain && this.pay(),
 * );
 * ```
 */
export function Popup<Script extends Component>(screen: Screen<Script>): SinglePopup<Script>;
export function Popup<Name extends ScreenName>(name: Name): SinglePopup<ScriptOf<Name>>;
export function Popup(source: ScreenName | Screen) {
  return new SinglePopup(source);
}

/** The layer of all popups. */
Popup.getScript = popupRoot;
