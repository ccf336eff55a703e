import {
  Component,
  clone,
  type Node,
  type Point,
  RESIZE,
  rectsOverlap,
  stage,
  TOUCH_START,
  Widget,
} from '#engine';
import { Popup, Prefaber, trycatch } from '#framework';
import { ShowAction } from '../behaviours/show-action.ts';

type OnTap = (target: Node, copy: Node, index: number) => void;

/**
 * Keeps the clones over their targets when the screen is resized, and closes the guide when a target is destroyed or
 * hidden, since it could not be dismissed otherwise.
 */
export class Guide extends Component {
  targets: Node[] = [];
  copies: Node[] = [];
  private isResized = false;

  override onLoad() {
    this.listen(stage.root, RESIZE, () => {
      this.isResized = true;
    });
  }

  override update() {
    if (this.targets.some(({ isRunning }) => !isRunning)) this.node.destroy();
  }

  /** Runs after the targets have been laid out. */
  override lateUpdate() {
    if (!this.isResized) return;
    this.isResized = false;
    for (const [index, copy] of this.copies.entries()) this.place(copy, this.targets[index] as Node);
  }

  /** Places a clone exactly over its original. */
  place(copy: Node, target: Node) {
    copy.setPosition(this.node.pointFrom(target));
    copy.scaleX = scaleOnScreen(target, 'scaleX');
    copy.scaleY = scaleOnScreen(target, 'scaleY');
  }
}

/** A guide builder: set options first, then call `show`. */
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

  /** Whether only a tap on a highlighted target closes the guide. */
  setForce(isForced: boolean): this {
    this.isForced = isForced;
    return this;
  }

  /**
   * Runs when a target is touched, which closes the guide. Without it, the highlighted clones act like the originals.
   */
  setCbk(onTap: OnTap): this {
    this.onTap = onTap;
    return this;
  }

  /** Whether to show a tapping hand, and its offset from the target's origin. Ignored with several targets. */
  setShowHandTap(shows: boolean, offset: Point = { x: 0, y: 0 }): this {
    this.hand = shows ? offset : undefined;
    return this;
  }

  setShadowOpacity(opacity: number): this {
    this.opacity = opacity;
    return this;
  }

  /** Whether it blocks touches outside the targets. */
  setStopPropagation(stops: boolean): this {
    this.swallowsTouches = stops;
    return this;
  }

  /** Closes the guide automatically after some seconds. */
  setAutoHideT(seconds: number): this {
    this.seconds = seconds;
    return this;
  }

  /** The callback receives the highlighted clones. */
  show(onShown?: (shown: Shown) => void): this {
    const { targets, hand, seconds } = this;
    if (!targets.length) {
      console.error('GuideShadow has nothing to point at.');
      return this;
    }
    const dismiss = () => {
      // A guide whose targets are off screen must not trap the player.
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

    const copies = targets.map((target, index) => this.highlight(target, index, guide));
    guide.copies = copies;
    const [copy] = copies;
    if (copy && copies.length === 1 && hand) Prefaber('GuideHandTapHint').attachTo(copy, hand).load();
    onShown?.(this.shownOf(copies));
    return this;
  }

  /** Adds a clone of the target above the shadow. */
  private highlight(target: Node, index: number, guide: Guide): Node {
    const copy = clone(target);
    copy.getComponent(ShowAction)?.destroy();
    copy.getComponent(Widget)?.destroy();
    guide.place(copy, target);
    guide.node.addChild(copy);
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
  // Skips the stage's scale, which converts design units to pixels.
  for (let node: Node | undefined = target; node?.parent; node = node.parent) scale *= node[axis];
  return scale;
}

/**
 * Highlights a node by dimming the rest of the screen.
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
