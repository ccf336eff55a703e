/*
 * Shows the phone-credit prize as a card whose number rolls after a button press. The caller
 * passes the count and a callback to init, which plays the opening clip and then the endless one.
 * The button calls onStart, which rolls the number, holds the result and destroys the pop-up
 * before it runs the callback. Without a press the pop-up stays open.
 */
import { type Clip, Clips, Component, easings, Label, type Node, ramp, Sprite, screen } from '#engine';
import { gx, Sound } from '#framework';
import { LivingPicture, MultiNumScroller, PushButton, Sparkles, text } from '#ui';

/** Seconds for which the result stays. */
const RESULT_SECONDS = 1.5;

/**
 * Track paths such as 'rays/rotation' find nodes by name, so the names in the layout below must
 * match. The fish bobs in three cycles of 4 s, starting at 0, 4 and 8, which fill the 12 s of one
 * turn of the rays, so both tracks loop without a jump.
 */
const clips: Clip[] = [
  {
    name: 'open',
    tracks: {
      scale: [
        [0, 0],
        [0.4, 1, easings.back.out],
      ],
    },
  },
  {
    name: 'HuaFeiYu_GaiBan2',
    times: Number.POSITIVE_INFINITY,
    tracks: {
      'rays/rotation': [
        [0, 0],
        [12, 360],
      ],
      'fish/y': [0, 4, 8].flatMap((at) => [
        ...ramp(2, 185, 200, at),
        [at + 4, 185, easings.sine.inOut] as const,
      ]),
    },
  },
];

/**
 * Rolls the number of pieces that a phone-credit fish has paid. It waits for the player, and blocks only the touches in
 * its own area.
 */
export class AnimPhoneBillAward extends Component {
  numScroller!: MultiNumScroller;
  startButton!: Node;
  private pieces = 0;
  private done?: () => void;

  init(pieces: number, done: () => void) {
    this.pieces = pieces;
    this.done = done;
    const player = this.node.getComponent(Clips)!;
    player.play('open', { onEnd: () => player.play('HuaFeiYu_GaiBan2') });
  }

  /**
   * Hides the button first, so that a second press cannot start another roll. The ticks repeat
   * every 0.1 s until the scroller reports its end.
   */
  onStart() {
    this.startButton.active = false;
    const ticking = this.every(0.1, () => Sound.playSound('sWheelTick'));
    this.numScroller.scrollTo(this.pieces, () => {
      ticking.cancel();
      Sound.playSound('sBallResult');
      gx.account.phoneConfig.refreshData();
      this.after(RESULT_SECONDS, () => {
        this.node.destroy();
        this.done?.();
      });
    });
  }
}

/**
 * The refs fill numScroller and startButton, which onStart needs.
 */
export default screen(AnimPhoneBillAward, (pop, part) => (
  <Clips clips={clips}>
    <Sprite picture="halo" width={900} height={760} color={0xff7a3c} opacity={190} />
    <Sprite name="rays" picture="rays" width={760} height={760} color={0xffe27a} />
    <LivingPicture name="fish" picture="fish_huafeiyu" width={170} y={185} />
    <Sprite name="uiBg" picture="phone-credit-card" width={480} height={290} swallowsTouches>
      <Label
        {...text.title}
        size={44}
        color={0xfff3a8}
        outline={{ color: 0x8a1410, width: 9 }}
        string="话费大奖"
        y={88}
      />
      <Sprite picture="cardHF" width={100} height={100} x={-150} y={-10} rotation={-10} />
      <MultiNumScroller
        name="numScroller"
        ref={part.numScroller}
        columns={3}
        itemWidth={84}
        itemHeight={104}
        baseDuration={1.2}
        x={50}
        y={-10}
      />
      <Label {...text.body} string="话费碎片 · 10个 = 1元" size={22} y={-88} />
    </Sprite>
    <Sparkles width={540} height={340} />
    <PushButton
      name="btn_wx"
      nodeRef={part.startButton}
      text="开始"
      look="gold"
      y={-165}
      click={() => pop.onStart()}
    />
  </Clips>
));
