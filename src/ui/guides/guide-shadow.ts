import { Component, clone, type Node, type Point, rectsOverlap, stage, TOUCH_START, Widget } from '#engine';
import { Popup, Prefaber, trycatch } from '#framework';
import { ShowAction } from '../behaviours/show-action.ts';

type OnTap = (target: Node, copy: Node, index: number) => void;

/** Closes the guide when its target is destroyed or hidden, since it could not be dismissed otherwise. */
class Guide extends Component {
  targets: Node[] = [];

  override update() {
    if (this.targets.some(({ isRunning }) => !isRunning)) this.node.destroy();
  }
}

/** What a guide points at: options first, `show` last. */
class Highlight<Shown> {
  private isForced = false;
  private onTap?: OnTap;
  private hand: Point | undefined = { x: 0, y: 0 };
  private opacity?: number;
  private swallowsTouches = true;
  private seconds = 0;
  private ground?: Node;

  constructor(
    private readonly targets: Node[],
    private readonly shownOf: (copies: Node[]) => Shown,
  ) {}

  /** Whether only a tap on what is lit closes it. */
  setForce(isForced: boolean): this {
    this.isForced = isForced;
    return this;
  }

  /** Runs when something lit is touched, which closes the guide. Without this, the copies do what the originals do. */
  setCbk(onTap: OnTap): this {
    this.onTap = onTap;
    return this;
  }

  /** Whether a hand taps on it, and how far from its origin. It never does where several things are lit. */
  setShowHandTap(shows: boolean, offset: Point = { x: 0, y: 0 }): this {
    this.hand = shows ? offset : undefined;
    return this;
  }

  setShadowOpacity(opacity: number): this {
    this.opacity = opacity;
    return this;
  }

  /** Whether touches beside it go no further. */
  setStopPropagation(stops: boolean): this {
    this.swallowsTouches = stops;
    return this;
  }

  /** Lets it close by itself after some seconds. */
  setAutoHideT(seconds: number): this {
    this.seconds = seconds;
    return this;
  }

  /** The callback gets the copies that are lit. */
  show(onShown?: (shown: Shown) => void): this {
    const { targets, hand, seconds } = this;
    if (!targets.length) {
      console.error('GuideShadow has nothing to point at.');
      return this;
    }
    const dismiss = () => {
      // A guide that points off the screen must not lock the player in.
      if (!this.isForced || !copies.some(isOnScreen)) this.closeGuide();
    };
    const ground = Popup.getScript().createShadow(this.opacity, dismiss);
    this.ground = ground;
    ground.swallowsTouches = this.swallowsTouches;
    ground.on(TOUCH_START, ({ target }) => {
      if (target === ground) dismiss();
    });
    const guide = ground.addComponent(Guide, { targets });
    if (seconds > 0) guide.after(seconds, () => this.closeGuide());

    const copies = targets.map((target, index) => this.light(target, index, ground));
    const [copy] = copies;
    if (copy && copies.length === 1 && hand) Prefaber('GuideHandTapHint').attachTo(copy, hand).load();
    onShown?.(this.shownOf(copies));
    return this;
  }

  /** Lays a copy over the shadow, exactly where the original is. */
  private light(target: Node, index: number, ground: Node): Node {
    const copy = clone(target);
    copy.getComponent(ShowAction)?.destroy();
    copy.getComponent(Widget)?.destroy();
    copy.setPosition(ground.pointFrom(target));
    copy.scaleX = scaleOnScreen(target, 'scaleX');
    copy.scaleY = scaleOnScreen(target, 'scaleY');
    ground.addChild(copy);
    const { onTap } = this;
    if (onTap) {
      copy.on(TOUCH_START, (touch) => {
        touch.stop();
        trycatch(() => onTap(target, copy, index));
        this.closeGuide();
      });
    }
    return copy;
  }

  closeGuide() {
    this.ground?.destroy();
  }
}

const isOnScreen = ({ worldBox }: Node) => rectsOverlap(worldBox, stage.screenBoundingBox);

function scaleOnScreen(target: Node, axis: 'scaleX' | 'scaleY') {
  let scale = 1;
  // The stage's own scale makes pixels of the design's units.
  for (let node: Node | undefined = target; node?.parent; node = node.parent) scale *= node[axis];
  return scale;
}

/**
 * Points at something on the screen: it alone stays lit, while all else gets dark.
 *
 * ```ts
 * GuideShadow(this.exchangeButton)
 *   .setForce(true)
 *   .setCbk(() => this.openShop())
 *   .show();
 * ```
 */
export function GuideShadow(target: Node | undefined): Highlight<Node>;
export function GuideShadow(targets: Node[]): Highlight<Node[]>;
export function GuideShadow(targets: Node | Node[] | undefined): Highlight<Node> | Highlight<Node[]> {
  if (Array.isArray(targets)) return new Highlight(targets, (copies) => copies);
  return new Highlight(targets ? [targets] : [], ([copy]) => copy as Node);
}
