/*
 * Pops up a card with a player's picture, name, level and VIP level at their seat, and shrinks it
 * away again. `playShow` fills the card through `init`, grows it from nothing and sets a timer for
 * `playHide`. Both directions go through `scaleTo`, which first drops whatever timer and action
 * are still pending.
 */
import { Component, type Easing, easings, Label, type Node, scaleTo, screen } from '#engine';
import { sliceName } from '#framework';
import { Avatar, SpeechBubble, text, type UserHead } from '#ui';
import type { CannonBattery } from '../seats/battery.ts';

const SCALE_SECONDS = 0.3;
const SHOW_SECONDS = 3;

/** The card of the player on another seat. */
export class PlayerInfoPopup extends Component {
  background!: Node;
  head!: UserHead;
  labelName!: Label;
  labelLevel!: Label;
  labelVipLv!: Label;

  init(battery: CannonBattery) {
    const { data, rotation } = battery;
    const { x, y } = battery.getAwardAnimPosition();
    // The card's content sits 60 above this node, which cancels the 60 taken off here. At full
    // size its centre is on the award position, and it grows out of a point 60 below.
    this.node.setPosition(x, y - 60);
    // Only the bubble turns with the seat; the picture and the labels are its siblings and stay
    // upright.
    this.background.rotation = rotation;
    // Without a frame of their own, the player would get the one that was shown last.
    this.head.frameType = 0;
    this.head.initHead(data?.photo, data?.isNoble);
    this.labelName.string = sliceName(data?.name, 9);
    this.labelLevel.string = data?.level ?? '';
    this.labelVipLv.string = data?.vipLevel ?? '';
  }

  playShow(battery: CannonBattery) {
    this.init(battery);
    this.node.scale = 0;
    this.scaleTo(1, easings.back.out);
    // This must come after `scaleTo`, which cancels timers and would drop this one too. Showing
    // the card again thus restarts the three seconds.
    this.after(SHOW_SECONDS, () => this.playHide());
  }

  playHide() {
    this.scaleTo(0, easings.back.in);
  }

  private scaleTo(scale: number, easing: Easing) {
    this.cancelTimers();
    this.node.stopActions();
    this.node.run(scaleTo(SCALE_SECONDS, scale, easing));
  }
}

/**
 * `ref` receives the label with the value; the caption stays fixed.
 */
const Row = ({ caption, y, ref }: { caption: string; y: number; ref: (it: Label) => void }) => (
  <node x={-56} y={y}>
    <Label {...text.hint} string={caption} anchorX={0} />
    <Label {...text.body} ref={ref} size={22} anchorX={0} x={56} fit={150} />
  </node>
);

export default screen(PlayerInfoPopup, (_, part) => (
  <node>
    <node y={60}>
      <SpeechBubble name="Bg" nodeRef={part.background} width={340} height={128} />
      <Avatar ref={part.head} size={92} x={-112} />
      <Row caption="昵称:" y={34} ref={part.labelName} />
      <Row caption="等级:" y={0} ref={part.labelLevel} />
      <Row caption="VIP:" y={-34} ref={part.labelVipLv} />
    </node>
  </node>
));
