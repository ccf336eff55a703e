import {
  Button,
  Component,
  Digits,
  having,
  Label,
  Layout,
  type Node,
  type Point,
  playing,
  Shape,
  Sprite,
  screen,
  type Timer,
  TOUCH_CANCEL,
  TOUCH_END,
  TOUCH_START,
} from '#engine';
import type { Prop } from '#platform';
import { colors, Panel, text } from '#ui';
import { BUTTON_CLICK, BUTTON_HOLD } from './events.ts';
import { spin, throb } from './looks.tsx';

const SIZE = 88;
const MASK_RADIUS = 36;
/** The mask is quantised to this many steps, and redrawn only when the step changes. */
const MASK_STEPS = 90;
const HOLD_SECONDS = 2;

/**
 * The button of a prop, with its count or price and its cool-down. Its node emits `BUTTON_CLICK` and `BUTTON_HOLD`
 * whether or not it is `interactable`, so that its owner can say why the prop can't be used.
 *
 * ```tsx
 * <PropCoolDown ref={part.coolDown} icon="dragonBall" />
 * ```
 */
export class PropCoolDown extends Component {
  /** Its icon, and the colour behind the icon. */
  icon = '';
  faceColor = 0x2f9bff;
  propId = 0;
  propName: Prop['propName'];
  /** The prop's display name. */
  name = '';
  autoUse = false;
  /** For a free prop: the button of its paid kind, which has the same place in the row. */
  paidKind?: PropCoolDown;
  button!: Button;
  face!: Node;
  iconSprite!: Sprite;
  /** A drawn sector, since a mask over a sprite would cost draw calls. */
  maskSprite!: Shape;
  countLabel!: Digits;
  iconJewel!: Node;
  iconLock!: Node;
  freeNode!: Node;
  autoUseFlag!: Node;
  /** Shines while its prop is running. */
  glow!: Node;
  private plate!: Node;
  private fill = 0;
  /** Runs while a finger is on it. */
  private holdTimer: Timer | undefined;

  override onLoad() {
    this.button = this.node.getComponent(Button)!;
    this.plate = this.countLabel.node.parent!.parent!;
    this.iconSprite.picture = this.icon;
    this.face.color = this.glow.color = this.faceColor;
    this.listen(this.node, TOUCH_START, () => this.onTouchStart());
    this.listen(this.node, TOUCH_END, () => this.onTouchEnd());
    this.listen(this.node, TOUCH_CANCEL, () => this.onTouchCancel());
  }

  override onDisable() {
    this.onTouchCancel();
  }

  get interactable() {
    return !this.button.disabled;
  }

  set interactable(isInteractable: boolean) {
    this.button.disabled = !isInteractable;
  }

  // Touches

  onTouchStart() {
    this.holdTimer?.cancel();
    if (this.isLocked) this.node.emits(BUTTON_CLICK);
    else this.holdTimer = this.after(HOLD_SECONDS, () => this.autoTouchEnd());
  }

  /** Ends a long press while the finger is still down; its release does nothing more. */
  autoTouchEnd() {
    this.holdTimer = undefined;
    this.node.emits(BUTTON_HOLD);
  }

  onTouchEnd() {
    if (!this.holdTimer) return;
    this.onTouchCancel();
    this.node.emits(BUTTON_CLICK);
  }

  onTouchCancel() {
    this.holdTimer?.cancel();
    this.holdTimer = undefined;
  }

  // The cool-down

  startCool() {
    this.interactable = false;
    this.glow.active = true;
  }

  /** Darkens a fraction of the button: 1 at the start of a cool-down, 0 at its end. */
  updatePercent(fill: number) {
    const steps = Math.ceil(fill * MASK_STEPS);
    const hasMoved = steps !== Math.ceil(this.fill * MASK_STEPS);
    this.fill = fill;
    if (!hasMoved) return;
    this.maskSprite.clear();
    if (steps > 0) this.maskSprite.polygon(sector(steps), 0x020c26);
  }

  endCool() {
    this.reset();
  }

  reset() {
    this.updatePercent(0);
    this.interactable = true;
    this.glow.active = false;
  }

  isCooling() {
    return this.fill > 0;
  }

  /** Darkens it while another prop is running. */
  setDisable() {
    if (!this.interactable) return;
    this.updatePercent(1);
    this.interactable = false;
  }

  // Count, price and marks

  set count(count: number) {
    this.countLabel.string = count;
    this.iconJewel.active = false;
  }

  /** Shows a price in diamonds. A free prop has none, and is replaced by its paid kind. */
  setJewelCost(cost: number) {
    this.countLabel.string = cost;
    this.iconJewel.active = true;
    this.showFree(false);
  }

  /** Shows a free prop in place of its paid kind. */
  setIsFree() {
    this.showFree(true);
  }

  private showFree(isShown: boolean) {
    if (!this.paidKind) return;
    this.node.active = this.freeNode.active = isShown;
    this.paidKind.node.active = !isShown;
  }

  get isLocked() {
    return this.iconLock.active;
  }

  setLocked(isLocked: boolean) {
    this.iconLock.active = isLocked;
    this.plate.active = !isLocked;
    this.iconSprite.setGrayState(isLocked);
    this.face.color = isLocked ? 0x8493ab : this.faceColor;
  }

  setAutoUse(isOn: boolean) {
    this.autoUse = this.autoUseFlag.active = isOn;
  }
}

/** The outline of a sector that starts at the top and grows anticlockwise. */
function sector(steps: number): Point[] {
  const arc = Array.from({ length: steps + 1 }, (_, step) => {
    const angle = (step / MASK_STEPS) * 2 * Math.PI;
    return { x: -MASK_RADIUS * Math.sin(angle), y: MASK_RADIUS * Math.cos(angle) };
  });
  return steps < MASK_STEPS ? [{ x: 0, y: 0 }, ...arc] : arc;
}

export default screen(PropCoolDown, (_, part) => (
  <node width={SIZE} height={SIZE} also={having(Button)}>
    <node ref={part.glow} active={false} also={playing(throb(0.9, 1.15))}>
      <Sprite picture="halo" width={180} height={180} />
      <Sprite picture="ring" width={104} height={104} />
    </node>
    <Sprite nodeRef={part.face} picture="prop-face" width={76} height={76} />
    <Sprite ref={part.iconSprite} width={58} height={58} y={3} />
    <Shape ref={part.maskSprite} opacity={145} />
    <Sprite picture="prop-rim" width={SIZE} height={SIZE} />
    <Panel picture="purse" width={70} height={28} y={-37}>
      <Layout type="row" width={60} height={24} gapX={2}>
        <Sprite nodeRef={part.iconJewel} picture="jewel" width={22} height={22} active={false} />
        <Digits ref={part.countLabel} font="white" size={21} fit={52} />
      </Layout>
    </Panel>
    <Sprite nodeRef={part.iconLock} picture="icon-lock" width={40} height={40} y={-28} active={false} />
    <Sprite nodeRef={part.freeNode} picture="prop-tag" x={26} y={34} width={52} height={26} active={false}>
      <Label {...text.count} string="免费" size={17} outline={{ color: 0x0c5a12, width: 4 }} />
    </Sprite>
    <node ref={part.autoUseFlag} active={false}>
      <Sprite picture="prop-auto" width={108} height={108} also={playing(spin(1.5))} />
      <Label {...text.count} string="自动" color={colors.good} />
    </node>
  </node>
));
