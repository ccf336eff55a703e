/*
 * Celebrates a win from a room's pot: a chest pops up, coins fly apart and the amount counts up.
 * One clip drives the whole show and ends it, as its event calls onAnimComplete, which closes the
 * popup. Whoever opened it can therefore wait for the close to go on, as the pot's opening does
 * before it pays.
 */
import { type Clip, Clips, Component, Digits, easings, type Label, ramp, Sprite, screen } from '#engine';
import { closePopup, gx, Sound } from '#framework';
import { Glory, Panel, Sparkles, TitleRibbon } from '#ui';
import type { PotPrize } from './room-pot-open.tsx';
import { themeOf } from './themes.ts';

/**
 * Shared by the counting label and the clip, so that the panel swells for just as long as the
 * number runs.
 */
const COUNT_SECONDS = 1.6;

/**
 * Track paths are node names in the tree below. The panel is back at its normal size at 2.1
 * seconds, which leaves a second to read the amount before the event at 3.1.
 */
const winClip: Clip = {
  name: 'win',
  seconds: 3.2,
  events: [{ at: 3.1, call: 'onAnimComplete' }],
  tracks: {
    'chest/scale': [
      [0, 0.3],
      [0.5, 1, easings.back.out],
    ],
    'left/x': ramp(0.5, 0, -230, 0.2),
    'right/x': ramp(0.5, 0, 230, 0.2),
    'win/scale': [[0, 1], ...ramp(0.2, 1, 1.2, COUNT_SECONDS), [COUNT_SECONDS + 0.5, 1]],
  },
};

/** Counts up the coins won from a room's pot, and closes by itself. */
export class AnimRoomPotAward extends Component {
  readonly outsideClose = false;
  title!: Label;
  chest!: Sprite;
  winLabel!: Digits;

  init({ gainCoins }: Pick<PotPrize, 'gainCoins'>) {
    const { title, chest } = themeOf();
    this.title.string = title;
    this.chest.picture = `${chest}-open`;
    this.winLabel.updateCountText(0, gainCoins, COUNT_SECONDS);
    Sound.playSound('sCoinsBoom');
    gx.FishManager?.playShake();
  }

  /**
   * Called by name from the clip's event, so the two names must stay the same.
   */
  onAnimComplete() {
    closePopup(this);
  }
}

export default screen(AnimRoomPotAward, (_, part) => (
  <Clips clips={[winClip]} playsOnLoad>
    <Sprite picture="halo" width={1100} height={800} color={0xffb02a} opacity={200} />
    <Glory size={820} y={40} />
    <Sprite name="left" picture="coins-3" width={190} height={190} y={20} />
    <Sprite name="right" picture="coins-3" width={190} height={190} y={20} scaleX={-1} />
    <Sprite name="chest" ref={part.chest} width={330} height={330} y={100} />
    <TitleRibbon titleRef={part.title} y={-80} scale={1.3} />
    <Panel name="win" picture="purse" width={560} height={112} y={-205}>
      <Digits ref={part.winLabel} font="gold" size={84} fit={500} />
    </Panel>
    <Sparkles width={760} height={520} count={14} />
  </Clips>
));
