/*
 * Announces the player's share of a paid pot and closes itself after five seconds. The timer
 * starts when the popup loads, while the prize and the sound come with init, which the opener has
 * to call.
 */
import { Component, Label, screen } from '#engine';
import { closePopup, type ResultOf, Sound } from '#framework';
import type { SharePotAwardMsg } from '#src/room/messages/index.ts';
import { AwardRow, FeatureFrame, Glory, Sparkles, text } from '#ui';

const SECONDS_OPEN = 5;

/** Tells the player their share of the pot that has just been paid out. */
export class SharePotAwardPop extends Component {
  prize!: AwardRow;

  override onLoad() {
    this.after(SECONDS_OPEN, () => closePopup(this));
  }

  /**
   * Needs the built screen, because the prize row is filled in through its ref.
   */
  init({ awardDesc }: ResultOf<typeof SharePotAwardMsg>) {
    this.prize.awards = awardDesc;
    Sound.playSound('sCoinsBoom');
  }
}

export default screen(SharePotAwardPop, (_, part) => (
  <FeatureFrame look="royal" title="奖池开奖" width={600} height={420}>
    <Glory size={360} y={-20} />
    <Label {...text.gold} string="恭喜您瓜分到" size={38} y={112} />
    <AwardRow ref={part.prize} size={150} quality="legend" y={-20} />
    <Label {...text.body} string="奖励已发放到您的账户" y={-148} />
    <Sparkles width={500} height={300} count={8} />
  </FeatureFrame>
));
