import {
  build,
  Component,
  call,
  clamp,
  Digits,
  delay,
  easings,
  fadeIn,
  fadeOut,
  having,
  moveBy,
  type Point,
  type PropsOf,
  RenderGroup,
  scaleTo,
  sequence,
  stage,
  together,
} from '#engine';
import { gx } from '#framework';
import { PoolLayer } from '#ui';
import type { HitResult } from '../seats/hit-result.ts';

/** The styles for the player's wins, for others' wins, and for match points. */
const looks = {
  AwardLabelItem: { font: 'gold-gain', size: 50 },
  AwardLabelItem2: { font: 'white-gain', size: 36 },
  AwardFightLabelItem: { font: 'white-gain', size: 54 },
} satisfies Record<string, PropsOf<Digits>>;

const EDGE_GAP = 8;
export const BIG_SCALE = 1.5;

type LabelKind = keyof typeof looks;

/** A number that is shown briefly. It animates its node, which holds the digits. */
export class AwardLabelItem extends Component {
  get label() {
    return this.node.getComponent(Digits)!;
  }

  private begin(scale: number, opacity: number) {
    this.node.stopActions();
    this.node.scale = scale;
    this.node.opacity = opacity;
  }

  /** Hops in place. */
  animateJump(done: () => void) {
    this.begin(1, 255);
    this.node.run(
      sequence(
        moveBy(0.2, 0, 30, easings.sine.out),
        moveBy(0.2, 0, -30, easings.sine.in),
        delay(1),
        fadeOut(0.5),
        call(done),
      ),
    );
  }

  animateFloat(done: () => void) {
    this.float(1, 0.3, done);
  }

  animateFloatBig(done: () => void) {
    this.float(BIG_SCALE, 2, done);
  }

  /** Rises while it fades in, stays for some seconds and fades out. */
  private float(scale: number, seconds: number, done: () => void) {
    this.begin(scale, 0);
    const show = sequence(fadeIn(0.2), delay(seconds), fadeOut(0.5));
    this.node.run(sequence(together(moveBy(1, 0, 60, easings.sine.out), show), call(done)));
  }

  /** Scales up from zero. */
  animateScale(done: () => void) {
    this.begin(0, 255);
    const spring = [scaleTo(0.15, 1.2), scaleTo(0.1, 0.9), scaleTo(0.1, 1)];
    this.node.run(sequence(...spring, delay(1), fadeOut(0.5), call(done)));
  }
}

/** The numbers over the room. The duel has a layer of its own that extends this one. */
export class TextsLayer extends PoolLayer<AwardLabelItem> {
  override onLoad() {
    // Numbers come and go several times a second.
    this.node.addComponent(RenderGroup);
  }

  override produce(kind: LabelKind = 'AwardLabelItem') {
    const item = super.produce(kind)!;
    item.node.active = true;
    // Keeps the newest number on top.
    item.node.bringTo(1);
    return item;
  }

  override createObject(kind: LabelKind) {
    const node = this.node.addChild(build(<Digits {...looks[kind]} also={having(AwardLabelItem)} />));
    return node.getComponent(AwardLabelItem);
  }

  override resetObject({ node }: AwardLabelItem) {
    this.node.addChild(node, 0);
    node.active = false;
  }

  private show(point: Point, amount: number, kind?: LabelKind) {
    const item = this.produce(kind);
    item.label.string = `:${amount}`;
    item.node.setPosition(point);
    return { item, done: () => this.reclaim(item, kind ?? 'AwardLabelItem') };
  }

  /** Shows the payout at the fish's position. */
  onCaughtFish({ battery, gainCoins, position }: HitResult) {
    const { x, y } = position!;
    this.jumpLabel({ x, y: y - 20 }, gainCoins, battery.isOwn ? 'AwardLabelItem' : 'AwardLabelItem2');
  }

  jumpLabel(point: Point, amount: number, kind?: LabelKind) {
    const { item, done } = this.show(point, amount, kind);
    item.animateJump(done);
  }

  floatLabel(point: Point, amount: number) {
    const { item, done } = this.show(point, amount);
    // The seats' totals are in the corners, where a long number would be cut off.
    const reach = (stage.root.width - item.node.width) / 2 - EDGE_GAP;
    item.node.x = clamp(point.x, -reach, reach);
    item.animateFloat(done);
  }

  protected get bigLabelParent() {
    return gx.scene.AwardManager.node;
  }

  /** Floats over everything else. */
  floatLabelBig(point: Point, amount: number) {
    const { item, done } = this.show(point, amount);
    this.bigLabelParent.addChild(item.node, 3);
    item.animateFloatBig(done);
  }

  floatScoreLabel(point: Point, amount: number) {
    const { item, done } = this.show(point, amount, 'AwardFightLabelItem');
    item.animateScale(done);
  }
}
