/*
 * Shows a prize for a few seconds and then removes itself. The template at the end fills the
 * component's fields through refs, so show can run only once the screen is built. It starts the
 * ribbon, a burst and the count together; land then marks the final amount with a sound, a shake
 * and a second burst.
 */
import {
  Component,
  Digits,
  delay,
  easings,
  fadeOut,
  Label,
  type Node,
  removeSelf,
  Sprite,
  scaleTo,
  screen,
  sequence,
  together,
} from '#engine';
import { gx, Sound } from '#framework';
import { TitleRibbon, TurningRays, text } from '#ui';
import { Burst, type BurstLook } from './burst.ts';

/**
 * Times the count, the growth of the digits and the call to land, which must end together.
 */
const COUNT_SECONDS = 1.6;
/** Seconds for which the final amount is shown. */
const REST_SECONDS = 1.7;

const coins: BurstLook = { pictures: ['coin'], count: 26, size: 64, reach: 640, light: 0xffe27a };
const pearls: BurstLook = { ...coins, pictures: ['pearl'], light: 0xbfe8ff };

const CENTRE = { x: 0, y: 0 };

/**
 * The keys also form the Prize type, so an entry added here is a new kind of prize.
 */
const titles = { bigWin: '超级大奖', bigRich: '大富翁', mermaid: '人鱼宝藏', fortunate: '好运连连' };

export type Prize = keyof typeof titles;

/** Celebrates a big prize: the amount counts up, with a burst of the currency won. */
export class PrizePop extends Component {
  ribbon!: Node;
  title!: Label;
  amount!: Digits;
  rateValueLabel!: Label;
  coins!: Burst;
  pearls!: Burst;

  /** For the local player the amount counts up. The rate is the multiplier applied. */
  show(prize: Prize, amount: number, countsUp: boolean, rate = '') {
    const { node, amount: digits, ribbon } = this;
    // A fortunate prize is in pearls in any room; the others follow the room's currency.
    const isInPearls = prize === 'fortunate' || gx.account.roomConfig.isPearl();
    const burst = isInPearls ? this.pearls : this.coins;
    this.title.string = titles[prize];
    this.rateValueLabel.string = rate;
    ribbon.scale = 0;
    ribbon.run(scaleTo(0.4, 1, easings.back.out));
    burst.play(CENTRE);
    if (countsUp) {
      digits.updateCountText(0, amount, COUNT_SECONDS);
      // The digits grow to 0.9 while they count; land then makes them jump to 1.5 and settle at 1.
      digits.node.scale = 0.5;
      digits.node.run(scaleTo(COUNT_SECONDS, 0.9));
      this.after(COUNT_SECONDS, () => this.land(burst));
    } else {
      digits.string = amount;
    }
    // Runs alongside the count, and lasts as long without one: 1.6 + 1.7 = 3.3 seconds, then a
    // fade of 0.25. The final scale is worked out now, so a caller that scales the node must do it
    // before show.
    node.run(
      sequence(
        delay(COUNT_SECONDS + REST_SECONDS),
        together(fadeOut(0.25), scaleTo(0.25, node.scale * 0.7, easings.quad.in)),
        removeSelf(),
      ),
    );
  }

  /** Runs when the amount has finished counting up. */
  private land(burst: Burst) {
    Sound.playSound('sCoinsBoom');
    gx.FishManager?.playShake();
    burst.play(CENTRE);
    this.amount.node.scale = 1.5;
    this.amount.node.run(scaleTo(0.45, 1, easings.back.out));
  }
}

/**
 * Both bursts are built because the currency is known only when show runs, which plays just one of
 * them.
 */
export default screen(PrizePop, (_, part) => (
  <node>
    {[2300, 1700].map((width) => (
      <Sprite picture="halo" width={width} height={width * 0.65} color={0x020a1c} />
    ))}
    <Sprite picture="halo" width={1100} height={800} color={0xffb020} opacity={170} />
    <TurningRays size={900} seconds={9} color={0xffe27a} />
    <Burst ref={part.coins} look={coins} />
    <Burst ref={part.pearls} look={pearls} />
    <Digits ref={part.amount} font="gold" size={150} fit={900} y={-30} />
    <TitleRibbon nodeRef={part.ribbon} width={560} y={120} titleRef={part.title} />
    <Label {...text.gold} ref={part.rateValueLabel} size={40} y={-140} />
  </node>
));
