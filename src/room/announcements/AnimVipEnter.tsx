/*
 * Slides a welcome plate in from the left and out to the right. The init method fills in the head
 * image, name and level and returns the banner itself, so the call can be chained. The enter and
 * leave methods then move the root node at one fixed height.
 */
import { easings, escapeRichText, Label, moveTo, type Node, RichText, Sprite, screen, stage } from '#engine';
import { gx } from '#framework';
import { Panel, text } from '#ui';
import type { RoomPlayer } from '../messages/players.ts';
import { Banner } from './banner.ts';

/** From the screen's top edge to this banner's middle: just under the announcement banner. */
const DISTANCE_FROM_TOP = 272;

/** Welcomes a VIP to the room. */
export class AnimVipEnter extends Banner {
  userHead!: Node;
  nameText!: RichText;
  vipLevel!: Label;

  init({ name, photo, vipLevel }: RoomPlayer): this {
    gx.account.setHeadImage(photo, this.userHead, 'unFrame');
    // The name goes into rich text, so it is escaped first: a player called "<size=99>" must see
    // those characters, not change the size of the text.
    this.nameText.string = `${escapeRichText(name)}<color=#FFEB00>进场</>`;
    this.vipLevel.string = vipLevel;
    return this;
  }

  override enter() {
    const { node } = this;
    const { width, height } = stage.screenBoundingBox;
    node.setPosition(-width, height / 2 - DISTANCE_FROM_TOP);
    // Reads the height set one line above, so only x changes.
    node.run(moveTo(0.4, 0, node.y, easings.back.out));
  }

  override leave() {
    // Hands back the exit move instead of running it here.
    return moveTo(0.3, stage.screenBoundingBox.width, this.node.y, easings.quad.in);
  }
}

export default screen(AnimVipEnter, (_, part) => (
  <node scale={0.72}>
    <Sprite picture="halo" width={760} height={190} color={0xffc531} opacity={170} />
    <Panel picture="purse" width={560} height={84} />
    <Sprite picture="head-ground" width={92} height={92} x={-250} />
    <node ref={part.userHead} x={-250} />
    <RichText {...text.heading} ref={part.nameText} anchorX={0} x={-190} size={32} fit={310} />
    <Sprite picture="icon-vip" width={70} height={70} x={170} y={6} />
    <Label {...text.gold} ref={part.vipLevel} size={42} x={228} />
  </node>
));
