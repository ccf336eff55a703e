/*
 * Plays a koi's prize as a chain of gates. `init` places the effect, sorts the prize's values and
 * picks those up to the one won; `playTier` then shows one gate and calls itself from the end of
 * its clip until the values run out. `finish` removes the effect and, if the award manager still
 * refers to this prize, releases it and shows an award that waits on the new year button.
 */
import {
  type Clip,
  Clips,
  Component,
  Digits,
  easings,
  fadeIn,
  Label,
  type Node,
  Sprite,
  scaleTo,
  screen,
} from '#engine';
import { gx, type ResultOf, Sound } from '#framework';
import { LivingPicture, Panel, Sparkles, TurningRays, text } from '#ui';
import type { JinLiAwardMsg } from '../../messages/bonuses.ts';
import { Burst, type BurstLook } from '../burst.ts';

type KoiPrize = ResultOf<typeof JinLiAwardMsg>;

/**
 * The clip's number track uses this too: the amount swells to 1.3 just after the count ends and
 * settles at 2 seconds, so a much longer count would break the order of its keyframes.
 */
const COUNT_SECONDS = 1.6;
const OTHERS_SCALE = 0.4;

/** The tint of the tiers that the koi hasn't reached. */
const UNREACHED = 0x8890a8;

/**
 * The index picks a tier's gate, ladder step, pictures and leap sound, so a further tier needs
 * `koi-gate-4`, `coins-5` and `sKoiLeap4`. The ladder's x positions are centred for three.
 */
const TIERS = [
  { title: '锦鲤送福', light: 0x4fffc0 },
  { title: '鱼跃龙门', light: 0xff6a4a },
  { title: '一飞冲天', light: 0xffe27a },
];

const splash: BurstLook = { pictures: ['coin', 'sparkle'], count: 24, size: 58, reach: 520, light: 0xffe27a };

/** The gate rises, the koi leaps over it while the amount counts up, and the amount lands. */
const leap: Clip = {
  name: 'leap',
  tracks: {
    scale: [
      [0, 0.5],
      [0.3, 1, easings.back.out],
      [2.2, 1],
      [2.4, 1.2, easings.quad.in],
    ],
    opacity: [
      [0, 0],
      [0.12, 255],
      [2.2, 255],
      [2.4, 0],
    ],
    'koi/x': [
      [0.1, -400],
      [1.7, 400],
    ],
    'koi/y': [
      [0.1, -170],
      [0.9, 250, easings.quad.out],
      [1.7, -170, easings.quad.in],
    ],
    'koi/rotation': [
      [0.1, -65],
      [1.7, 65, easings.sine.inOut],
    ],
    'koi/opacity': [
      [0.1, 0],
      [0.25, 255],
      [1.55, 255],
      [1.7, 0],
    ],
    'number/scale': [
      [0, 0.7],
      [COUNT_SECONDS, 0.9],
      [1.68, 1.3],
      [2, 1, easings.back.out],
    ],
  },
};

/** A koi's prize: the koi leaps one gate after another, each worth more, up to the one that was won. */
export class JinLiDeadEffect extends Component {
  bg!: Node;
  /**
   * Holds everything but the dark background, so that the whole show can shrink and move to
   * another player's seat.
   */
  animaNode!: Node;
  rays!: Node;
  /** A gate for each tier, and below them a plate with each tier's value. */
  gates!: Node;
  ladder!: Node;
  burst!: Burst;
  /**
   * Kept for its identity: `finish` compares it with the award manager's current prize.
   */
  private prize?: KoiPrize;

  init(prize: KoiPrize) {
    const { place, awardType, awardConfig } = prize;
    const seat = gx.CannonManager?.batterys?.[place];
    // A seat that can't be found counts as the player's own, which gives the large version with
    // the background.
    const isOthers = seat !== undefined && !seat.isOwn;
    this.prize = prize;
    this.node.zOrder = isOthers ? 0 : 10;
    this.bg.active = !isOthers;
    if (isOthers) {
      const { x, y } = seat.getAwardAnimPosition();
      this.animaNode.setPosition(x, y + (place > 1 ? 40 : 0)).scale = OTHERS_SCALE;
    }
    this.bg.run(fadeIn(0.25));

    // Sorts a copy, as `sort` would reorder the array inside the prize. The lowest values come
    // first, one for each gate.
    const values = [...awardConfig].sort((a, b) => a - b).slice(0, TIERS.length);
    for (const [tier, step] of this.ladder.children.entries()) {
      step.active = tier < values.length;
      step.find('value', Digits)!.string = values[tier] ?? '';
    }
    // With values 100, 200 and 300 and a prize of 200, the gates for 100 and 200 play. A prize
    // that isn't among the values plays just the first gate, and an empty list goes straight to
    // `finish`.
    this.playTier(0, values.slice(0, Math.max(values.indexOf(awardType), 0) + 1));
  }

  private playTier(tier: number, values: number[]) {
    const value = values[tier];
    if (value === undefined) {
      this.finish();
      return;
    }
    const gate = this.gates.children[tier]!;
    gate.active = true;
    gate.find('number', Digits)!.updateCountText(0, value, COUNT_SECONDS);
    this.rays.color = TIERS[tier]!.light;
    // Steps up to the current tier have their full colour and later ones are greyed, but only the
    // current one is lit and enlarged. The one before it shrinks back to 1.
    for (const [index, step] of this.ladder.children.entries()) {
      step.color = index <= tier ? 0xffffff : UNREACHED;
      step.find('light')!.active = index === tier;
      step.run(scaleTo(0.25, index === tier ? 1.12 : 1, easings.back.out));
    }
    Sound.playSound('sDiceCoinBoom');
    Sound.playSound(`sKoiLeap${tier + 1}`);
    // Bursts as the count reaches its value. The clip runs to 2.4 seconds, which leaves the final
    // amount 0.6 seconds at full opacity before it fades.
    this.after(COUNT_SECONDS, () => this.burst.play({ x: 0, y: -60 }));
    gate.getComponent(Clips)!.play('leap', {
      onEnd: this.whileValid(() => {
        // The gates share one place, so this one has to be hidden before the next appears.
        gate.active = false;
        this.playTier(tier + 1, values);
      }),
    });
  }

  private finish() {
    const awards = gx.AwardManager;
    // Comes before the checks, so that the effect goes away whichever of them returns early.
    this.node.destroy();
    // Another koi may have been caught meanwhile; its effect will then clean up.
    if (!awards || awards.isHaveJinLiEffect !== this.prize) return;
    awards.isHaveJinLiEffect = undefined;
    const button = gx.ControlManager?.menuLayer?.newYearButton;
    if (!button?.wordData) return;
    gx.PopupManager.showSpringFestivalAward(undefined, button.wordData.propId, undefined, true);
    // Cleared once shown, so that the next koi doesn't show the same award again.
    button.wordData = undefined;
  }
}

/**
 * All gates use the same clip and wait inactive until `playTier` turns them on. Their children's
 * names have to match the clip's tracks and the `find` calls.
 */
export default screen(JinLiDeadEffect, (_, part) => (
  <node>
    <node ref={part.bg} opacity={0}>
      <Sprite picture="white" width={4000} height={4000} color={0x1c0410} opacity={220} />
      <Sprite picture="halo" width={1700} height={1200} color={0xe0203a} opacity={190} />
    </node>
    <node ref={part.animaNode}>
      <TurningRays nodeRef={part.rays} size={980} seconds={10} y={40} />
      <Burst ref={part.burst} look={splash} />
      <node ref={part.gates} name="gates" y={40}>
        {TIERS.map(({ title, light }, tier) => (
          <Clips clips={[leap]} active={false}>
            <Sprite picture="halo" width={560} height={380} y={-90} color={light} />
            <Sprite picture={`koi-gate-${tier + 1}`} width={560} height={420} />
            <Label {...text.gold} size={42} string={title} y={50} />
            <LivingPicture name="koi" picture="fish_jinli" width={300} beat={0.4} />
            <Digits name="number" font="gold" size={104} fit={520} y={-92} />
          </Clips>
        ))}
      </node>
      <Sprite picture="koi-waves" width={800} height={144} y={-196} />
      <node ref={part.ladder} y={-216}>
        {TIERS.map(({ light }, tier) => (
          <node x={(tier - 1) * 236}>
            <Sprite name="light" picture="halo" width={380} height={170} color={light} />
            <Panel picture="plate-fire" width={204} height={60} />
            <Sprite picture={`coins-${tier + 2}`} width={60} height={60} x={-76} y={6} />
            <Digits name="value" font="gold" size={30} fit={132} x={24} />
          </node>
        ))}
      </node>
      <Sparkles width={760} height={480} count={8} />
    </node>
  </node>
));
