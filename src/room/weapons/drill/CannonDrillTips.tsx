/*
 * Draws the plate beside an armed weapon, with its icon, title and remaining seconds, and above it
 * either a one-line hint or an illustrated guide. The script works on nodes that the markup hands
 * over through refs, so it serves any layout that wires the same parts. `WeaponTips` is that
 * shared layout, and the default export fills it in for the drill.
 */
import {
  Component,
  Digits,
  easings,
  forever,
  Label,
  moveBy,
  type Node,
  type Parts,
  Sprite,
  scaleTo,
  screen,
} from '#engine';
import { Panel, text } from '#ui';

/** How far from its node it is drawn, towards the middle of the room, so that it doesn't cover the barrel. */
const CLEARANCE = { top: -100, bottom: 70 };

/** The countdown of an armed weapon. For the player's first one, it also explains how to fire it. */
export class CannonDrillTips extends Component {
  body!: Node;
  animView!: Node;
  guideView!: Node;
  hint!: Node;
  hand!: Node;
  countDownTime!: Digits;

  init(isUpCannon: boolean, isOwn: boolean) {
    const { body, hint, hand } = this;
    // The offset goes on the inner node, because the weapon places the root. At a top seat, its 40
    // and this -100 put the plate 60 below the award position.
    body.y = isUpCannon ? CLEARANCE.top : CLEARANCE.bottom;
    body.scale = 0;
    body.run(scaleTo(0.3, isOwn ? 1 : 0.75, easings.back.out));
    hint.active = isOwn;
    hint.run(forever(scaleTo(0.4, 1.1, easings.sine.inOut), scaleTo(0.4, 1, easings.sine.inOut)));
    // The two moves cancel out, so the finger doesn't drift however long it loops.
    hand.run(forever(moveBy(0.5, 0, 14, easings.sine.inOut), moveBy(0.5, 0, -14, easings.sine.inOut)));
  }

  setTime(seconds: number) {
    const { node } = this.countDownTime;
    this.countDownTime.string = `${seconds}:`;
    node.scale = 1.35;
    node.run(scaleTo(0.25, 1, easings.quad.out));
  }

  /**
   * The guide takes the place of the hint, so exactly one of the two views is active after either
   * call.
   */
  setGuideView() {
    this.guideView.active = true;
    this.animView.active = false;
  }

  closeGuideView() {
    this.guideView.active = false;
    this.animView.active = true;
  }
}

interface TipsProps {
  part: Parts<CannonDrillTips>;
  plate: string;
  icon: { picture: string; width: number; height: number; rotation?: number };
  title: string;
  hint: string;
  /**
   * Its first space becomes the line break in the bubble; later spaces stay as they are.
   */
  guide: string;
}

export const WeaponTips = ({ part, plate, icon, title, hint, guide }: TipsProps) => (
  <node>
    <node ref={part.body}>
      <Panel picture={plate} width={270} height={68}>
        <Sprite {...icon} x={-122} y={6} />
        <Label {...text.title} size={30} string={title} x={-28} />
        <Digits ref={part.countDownTime} font="gold-seconds" size={40} x={74} />
      </Panel>
      <node ref={part.animView} y={58}>
        <Label {...text.gold} nodeRef={part.hint} string={hint} />
      </node>
      <Panel nodeRef={part.guideView} picture="bubble" width={400} height={104} y={108} active={false}>
        <Sprite nodeRef={part.hand} picture="finger" width={68} height={68} x={-156} y={-6} />
        <Label {...text.body} string={guide.replace(' ', '\n')} x={32} y={2} fit={310} />
      </Panel>
    </node>
  </node>
);

export default screen(CannonDrillTips, (_, part) => (
  <WeaponTips
    part={part}
    plate="plate-steel"
    icon={{ picture: 'drill-1', width: 60, height: 100, rotation: 25 }}
    title="钻头炮"
    hint="瞄准后松手发射"
    guide="长按移动变换发射角度 松开发射，或点击即可发射"
  />
));
