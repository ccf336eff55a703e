/*
 * Announces a draw to the whole room, with one face for the winner and another for everybody else.
 * init compares the winner's id with the player's own, then sets the texts, prize and sound to
 * match. The popup closes itself five seconds after loading.
 */
import { Component, Label, type Node, Sprite, screen } from '#engine';
import { closePopup, gx, newBuryingPoint, type ResultOf, Sound } from '#framework';
import type { StoneAwardsMsg } from '#src/room/messages/index.ts';
import { AwardRow, FeatureFrame, Glory, Sparkles, text } from '#ui';

const SECONDS_OPEN = 5;

/** Tells everybody in the stone room whose key has opened the treasure. */
export class TreasuresAwardPop extends Component {
  won!: Node;
  lost!: Node;
  winnerLine!: Label;
  prize!: AwardRow;

  override onLoad() {
    this.after(SECONDS_OPEN, () => closePopup(this));
  }

  override start() {
    newBuryingPoint('A_VELQUIN0119001051');
  }

  init({ userId, userName, voucherNum, awardDesc }: ResultOf<typeof StoneAwardsMsg>) {
    const isOwn = userId === gx.account.userId;
    // The two faces share the upper label's place, so their flags are opposites.
    this.won.active = isOwn;
    this.lost.active = !isOwn;
    // For key 12 the winner reads "( 钥匙编号：12 )", and the others read the same line with the
    // winner's nickname in front.
    this.winnerLine.string = `( ${isOwn ? '' : `昵称: ${userName} `}钥匙编号：${voucherNum} )`;
    // Everybody sees the prize, whether they won it or not.
    this.prize.awards = awardDesc;
    Sound.playSound(isOwn ? 'sCoinsBoom' : 'sAcceptAward');
  }
}

export default screen(TreasuresAwardPop, (_, part) => (
  <FeatureFrame look="ember" title="宝箱开启" width={720} height={500}>
    <Glory size={360} x={-110} y={-55} />
    <Sprite picture="chest-gold-open" width={230} height={230} x={-110} y={-50} />
    <AwardRow ref={part.prize} size={150} quality="legend" x={150} y={-60} />
    <node ref={part.won}>
      <Label {...text.gold} string="恭喜您赢得宝箱！" size={44} y={155} />
      <Label {...text.body} string="奖励已发放到您的账户" y={-196} />
      <Sparkles width={620} height={380} count={12} />
    </node>
    <Label {...text.title} nodeRef={part.lost} string="很遗憾，您本期没有中奖" y={155} active={false} />
    <Label {...text.count} ref={part.winnerLine} size={26} y={102} fit={620} />
  </FeatureFrame>
));
