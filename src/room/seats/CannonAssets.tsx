import {
  type Action,
  Button,
  Component,
  DESIGN_WIDTH,
  Digits,
  easings,
  forever,
  Label,
  moveBy,
  type Node,
  type Point,
  type PropsOf,
  Sprite,
  scaleTo,
  screen,
  stage,
  TOUCH_CANCEL,
  TOUCH_END,
  TOUCH_MOVE,
  TOUCH_START,
  type TouchEvent,
} from '#engine';
import { gx } from '#framework';
import { Panel, TOUCH_SIZE, text } from '#ui';
import { Cannon } from '../weapons/cannon.ts';

/** How far beyond the screen's edge an empty seat is hidden. */
const HIDDEN_BY = 180;
const SLIDE_SECONDS = 0.3;
/** The offset of the player's totals from the seat's centre, towards the corner of the screen. */
const TOTALS_X = 204;
const TOTALS_PITCH = 42;

/** A seat's nodes, and their positions in the room. Seats at the top are upside down, except for their texts. */
export class CannonAssets extends Component {
  nodeStage!: Node;
  /** The base that the barrel turns on. */
  base!: Button;
  cannon!: Cannon;
  labelLevel!: Digits;
  /** Shown while the seat is free. */
  nodeWaiting!: Node;
  /** Shown while the player can't pay for a shot. */
  nodeBroken!: Node;
  totals!: Node;
  labelCoins!: Digits;
  labelJewels!: Digits;
  labelPoints!: Digits;
  labelBullets!: Digits;
  /** Only the player's own seat shows them. */
  btnAdd!: Button;
  btnSub!: Button;
  /** On the lower or the upper edge of the screen. */
  showPosition: Point = { x: 0, y: 0 };

  override onLoad() {
    // A touch on a seat must not fire a shot.
    for (const type of [TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL]) {
      this.listen(this.node, type, (touch: TouchEvent) => touch.stop());
    }
  }

  /** Sets it up for a place, still hidden off screen. */
  init(slot: Point) {
    this.chooseTotals();
    if (slot.y > 0) {
      this.nodeStage.rotation = 180;
      const { base, labelLevel, nodeWaiting, nodeBroken, totals } = this;
      for (const part of [base.node, labelLevel.node, nodeWaiting, nodeBroken, ...totals.children])
        part.y *= -1;
    }
    this.showPosition = slot;
    this.node.setPosition(this.hidePosition);
    this.place(slot);
  }

  /** Repositions it, shown or not, when the screen is resized. */
  place(slot: Point) {
    const { node, showPosition, totals } = this;
    node.setPosition(node.x + slot.x - showPosition.x, node.y + slot.y - showPosition.y);
    this.showPosition = slot;
    const beyond = (stage.root.width - DESIGN_WIDTH) / 2;
    totals.x = Math.sign(slot.x) * (TOTALS_X + beyond);
  }

  /** Slides it in or out. The movement is relative, so that a resize during the slide is not undone. */
  slide(to: 'showPosition' | 'hidePosition'): Action {
    return moveBy(SLIDE_SECONDS, 0, this[to].y - this.node.y);
  }

  /** In a match the totals are the points and the remaining bullets. */
  private chooseTotals() {
    const { type } = gx.SceneManager.roomData ?? {};
    const [coins, jewels, points, bullets] = [
      this.labelCoins,
      this.labelJewels,
      this.labelPoints,
      this.labelBullets,
    ].map((label) => label.node.parent as Node) as [Node, Node, Node, Node];
    coins.active = type !== 'daily';
    points.active = bullets.active = type !== undefined;
    if (type === 'award') {
      points.y += TOTALS_PITCH;
      bullets.y += TOTALS_PITCH;
    }
    if (type) jewels.y = bullets.y + TOTALS_PITCH;
  }

  /** Shows what only the player's own seat has. The other seats are dimmer. */
  showOwn() {
    this.totals.opacity = 255;
    this.labelCoins.font = 'gold';
  }

  showBroken(isBroken: boolean) {
    const { nodeBroken } = this;
    nodeBroken.active = isBroken;
    nodeBroken.stopActions();
    nodeBroken.scale = 1;
    if (isBroken) nodeBroken.run(pulse);
  }

  /** Out of sight, beyond the edge. */
  get hidePosition(): Point {
    return this.beside(0, -HIDDEN_BY * this.upright);
  }

  get cannonPosition(): Point {
    return this.beside(this.base.node.x, this.base.node.y);
  }

  get awardAnimPosition(): Point {
    return this.beside(this.base.node.x, this.base.node.y + 160 * this.upright);
  }

  get awardCoinPosition(): Point {
    const { x, y } = this.node.pointFrom(this.labelCoins.node);
    return this.beside(x, y);
  }

  get awardScorePosition(): Point {
    const { x, y } = this.node.pointFrom(this.labelPoints.node);
    return this.beside(x - 60, y);
  }

  /** 1 at the bottom of the screen, -1 at the top. */
  private get upright() {
    return this.nodeStage.rotation ? -1 : 1;
  }

  private beside(x: number, y: number): Point {
    return { x: this.showPosition.x + x, y: this.showPosition.y + y };
  }
}

const pulse = forever(scaleTo(0.35, 1.1, easings.sine.inOut), scaleTo(0.35, 1, easings.sine.inOut));

/** A number with the icon of what it counts. */
const Total = ({ icon, y, active, width = 168, ...digits }: PropsOf<Digits> & { icon: string }) => (
  <Panel picture="purse" width={width} height={38} x={(168 - width) / -2} y={y} active={active}>
    <Sprite picture={icon} width={34} height={34} x={20 - width / 2} />
    <Digits font="white" size={22} {...digits} anchorX={0} x={42 - width / 2} fit={width - 56} string="0" />
  </Panel>
);

export default screen(CannonAssets, (_, part) => (
  <node width={190} height={130}>
    <node ref={part.nodeStage}>
      <Sprite picture="seat" anchorY={0} />
    </node>
    <Button ref={part.base} width={120} height={110} scale={0.8} y={50}>
      <Cannon ref={part.cannon} />
    </Button>
    <Digits ref={part.labelLevel} font="gold" size={26} y={18} fit={76} />
    <Button ref={part.btnSub} active={false} width={TOUCH_SIZE} height={TOUCH_SIZE} x={-86} y={36}>
      <Sprite picture="minus" width={52} height={54} />
    </Button>
    <Button ref={part.btnAdd} active={false} width={TOUCH_SIZE} height={TOUCH_SIZE} x={86} y={36}>
      <Sprite picture="plus" width={52} height={54} />
    </Button>
    <node ref={part.totals} opacity={200}>
      <Total icon={gx.account.roomConfig.currency} ref={part.labelCoins} y={24} />
      <Total icon="jewel" ref={part.labelJewels} width={120} y={66} />
      <Total icon="star" ref={part.labelPoints} y={24} />
      <Total icon="warhead1" ref={part.labelBullets} y={66} />
    </node>
    <Panel nodeRef={part.nodeWaiting} picture="purse" width={150} height={40} y={HIDDEN_BY + 28}>
      <Label {...text.hint} string="等待加入" />
    </Panel>
    <Panel nodeRef={part.nodeBroken} picture="bubble" width={140} height={48} y={130} active={false}>
      <Label {...text.gold} size={22} string={gx.account.roomConfig.isPearl() ? '珍珠不足' : '金币不足'} />
    </Panel>
  </node>
));
