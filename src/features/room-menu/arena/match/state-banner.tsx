/*
 * Defines the banner that announces a match state, and the words, color and sound of each state.
 * The banner itself draws only a band and a label; `playState` in time-task.tsx fills in the words
 * and plays the sound.
 */
import { easings, fadeIn, Label, type Node, Sprite, scaleTo, screen, together } from '#engine';
import { Banner } from '#src/room/announcements/banner.ts';
import { colors, text } from '#ui';

export const BANNERS = {
  start: { words: '限时任务', color: colors.gold, sound: 'sWarning' },
  finish: { words: '任务完成', color: colors.good, sound: 'sNewPlayerTaskFinish' },
  failed: { words: '任务失败', color: colors.hint, sound: 'sPopClose' },
  'game-end': { words: '比赛结束', color: colors.gold, sound: 'sUpgrade' },
};

/** Announces a change in the state of the match. */
class FightStateBanner extends Banner {
  override seconds = 1.3;
  band!: Node;
  words!: Label;

  override enter() {
    const { node } = this.words;
    // The band unfolds from zero height while the words shrink from 2.5 times their size; both
    // settle within 0.35 seconds.
    this.band.scaleY = 0;
    this.band.run(scaleTo(0.2, 1));
    node.scale = 2.5;
    node.opacity = 0;
    node.run(together(fadeIn(0.15), scaleTo(0.35, 1, easings.back.out)));
  }
}

export const StateBanner = screen(FightStateBanner, (_, part) => (
  <node>
    <Sprite nodeRef={part.band} picture="arena-band" width={1000} height={140} />
    <Label
      {...text.title}
      name="boss_0000_bosslaixi_wenzi"
      ref={part.words}
      size={84}
      outline={{ color: 0x3a0410, width: 14 }}
    />
  </node>
));
