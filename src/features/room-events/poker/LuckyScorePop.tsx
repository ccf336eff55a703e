/*
 * Rolls a score on five wheels along a fixed timetable that initView sets up in full. The wheels
 * start after 1.5 seconds, the fanfare replaces the rolling sound, the popup becomes closable, and
 * at last it closes itself. All ways out meet in onClose, which does nothing before the closable
 * moment.
 */
import { Clips, Component, easings, Label, type Node, Sprite, screen } from '#engine';
import { closePopup, Sound } from '#framework';
import { Burst } from '#src/room/awards/burst.ts';
import {
  CloseButton,
  MultiNumScroller,
  Panel,
  type RollPlan,
  Sparkles,
  TitleRibbon,
  TurningRays,
  text,
} from '#ui';
import { CARD_PICTURES } from './cards.ts';
import { BANNER_LOOP, bannerClips } from './clips.ts';
import type { PokerExchangeReply } from './endpoints.ts';

const WHEELS = 5;
/** Seconds for which each wheel spins before it moves on to its digit, the units first. */
const SPINS = [0.5, 1.6, 2.7, 3.8, 4.9];
const ROLL_STARTS = 1.5;
/** Seconds before and after the popup becomes closable. */
const FANFARE_LEAD = 2.8;
const STAY = 2.5;
const DIMMED = 90;

/** The wheels stop one by one, and the leading one overshoots. Those beyond the number stand still. */
const plan: RollPlan = (column, digit, length) => {
  if (column >= length) return undefined;
  // Column 0 is the units. A 7 there takes 0.5 + 0.8 = 1.3 s, while a leading 1 in column 4 takes
  // 4.9 + 0.2 + 0.67, about 5.8 s. The min keeps the index inside SPINS.
  const seconds = SPINS[Math.min(column, WHEELS - 1)]! + 0.1 * (digit + 1) + column / 6;
  return { seconds, laps: 2 + column, easing: column === length - 1 ? easings.back.out : easings.sine.out };
};

/** Rolls the score of a five-suit exchange. Its opener shows the awards when it has closed. */
export class LuckyScorePop extends Component {
  readonly outsideClose = false;
  banner!: Clips;
  caption!: Label;
  wheels!: MultiNumScroller;
  burst!: Burst;
  closeButton!: Node;
  private mayClose = false;

  initView({ luckScore, pokerPoints }: PokerExchangeReply) {
    // A lucky score goes first; if it is zero or missing, the plain points are shown, and the
    // caption follows the same choice.
    const score = String(luckScore || pokerPoints || 0);
    // A score of four digits gets a leading zero, so 4860 rolls as 04860 on all five wheels.
    // Shorter scores leave the wheels in front standing still.
    const digits = score.length === WHEELS - 1 ? `0${score}` : score;
    // For 04860 this is 0.1 + 0.67 + 6.9, about 7.7 s. The fanfare then starts near 4.9 s and the
    // popup closes itself near 10.2 s.
    const closable = 0.1 * (Number(digits.at(-1)) + 1) + (digits.length - 1) / 6 + 6.9;
    this.caption.string = luckScore ? '幸运积分' : '获得积分';
    // The loop follows only an opening that ran to its end, not one that was cut short.
    this.banner.play('open', { onEnd: (completed) => completed && this.banner.play(BANNER_LOOP) });
    this.after(ROLL_STARTS, () => {
      Sound.playMusicStress('sLaBa_1');
      this.wheels.rollTo(digits, () => this.burst.play({ x: 0, y: 0 }), plan);
    });
    this.after(closable - FANFARE_LEAD, () => {
      Sound.stopMusicStress('sLaBa_1');
      Sound.playSound('sLaBa_2');
    });
    this.after(closable, () => {
      this.mayClose = true;
      this.closeButton.opacity = 255;
    });
    this.after(closable + STAY, () => this.onClose());
  }

  onClose() {
    // The button's click, the back key and the closing timer all arrive here.
    if (this.mayClose) closePopup(this);
  }

  onGameBack() {
    this.onClose();
  }

  override onDestroy() {
    // The popup may be destroyed before the fanfare is due, and the rolling sound would then play
    // on.
    Sound.stopMusicStress('sLaBa_1');
  }
}

/**
 * The cards form a fan around index 2, which stands highest at y 205. Index 0 lies at x -168 and y
 * 165, turned by -21. The close button starts dimmed and turns opaque when closing is allowed.
 */
export default screen(LuckyScorePop, (pop, part) => (
  <node width={720} height={520}>
    <Sprite picture="halo" width={1100} height={760} color={0xffb020} opacity={170} />
    <TurningRays size={820} seconds={14} color={0xffe27a} />
    {CARD_PICTURES.map((picture, index) => (
      <Sprite
        picture={picture}
        width={130}
        height={130}
        x={(index - 2) * 84}
        y={205 - (index - 2) ** 2 * 10}
        rotation={(index - 2) * 14 + 7}
      />
    ))}
    <Panel picture="popup-poker" width={660} height={330} y={-60} />
    <MultiNumScroller ref={part.wheels} columns={WHEELS} itemWidth={108} itemHeight={140} y={-50} />
    <Label {...text.gold} ref={part.caption} size={34} y={-160} />
    <Clips ref={part.banner} clips={bannerClips} y={100}>
      {[-1, 1].map((side) => (
        <Sprite picture="poker-horn" width={120} height={120} x={side * 280} y={20} scaleX={side} />
      ))}
      <TitleRibbon width={500} title="财源滚滚" />
    </Clips>
    <Sparkles width={680} height={440} count={10} />
    <Burst
      ref={part.burst}
      look={{ pictures: CARD_PICTURES, count: 24, size: 70, reach: 560, light: 0xffe27a }}
    />
    <CloseButton nodeRef={part.closeButton} opacity={DIMMED} x={400} y={220} click={() => pop.onClose()} />
  </node>
));
