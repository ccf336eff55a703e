import {
  type Clip,
  Clips,
  Component,
  easings,
  Label,
  Mask,
  type Node,
  pictures,
  Sprite,
  screen,
} from '#engine';
import { Sound } from '#framework';
import { LivingPicture, Sparkles, TurningRays, text } from '#ui';
import { MermaidReel, SYMBOLS } from './mermaid-reel.tsx';

/** The reels' speeds are per step, so they step at this rate on every display. */
const STEP_SECONDS = 1 / 60;
const START_DELAY = 0.8;
/** From the left. `stop` counts from the end of the delay. */
const REELS = [
  { speed: 30, stop: 1.5 },
  { speed: 25, stop: 2.7 },
  { speed: 32, stop: 4 },
];
const TICK_EVERY = 6;
const PEARLS = 9;

/** The popup ends with this clip. */
const show: Clip = {
  name: 'show',
  tracks: {
    'machine/scale': [
      [0, 0],
      [0.45, 1.15, easings.back.out],
      [6.3, 1.15],
      [6.55, 0, easings.back.in],
    ],
    'machine/mermaid/x': [
      [0.2, -120],
      [0.8, -350, easings.cubic.out],
    ],
    'machine/mermaid/opacity': [
      [0.2, 0],
      [0.5, 255],
    ],
    'backdrop/opacity': [
      [0, 0],
      [0.3, 255],
      [6.3, 255],
      [6.55, 0],
    ],
  },
};

/** A mermaid's prize: three reels stop one after another. Its opener plays the root's clip and removes it at the end. */
export class AnimMermaidsPop extends Component {
  backdrop!: Node;
  contents!: Node;
  pearls!: Node;
  /** Tells the player that somebody else is drawing. */
  scrolling!: Node;
  private digits: number[] = [];
  private isSelf = false;
  private elapsed = 0;
  private steps = 0;

  /** Each decimal digit of `imageNum` is the symbol of one reel. */
  init(imageNum: number, isSelf: boolean) {
    this.digits = [...String(imageNum).padStart(REELS.length, '1')].map(Number);
    this.isSelf = isSelf;
    this.scrolling.active = !isSelf;
    this.backdrop.active = isSelf;
    for (const symbol of SYMBOLS) pictures.load(symbol, () => {});
    this.play('sMermaidSong');
  }

  get reels() {
    return this.contents.getComponentsBelow(MermaidReel);
  }

  override update(seconds: number) {
    if (!this.digits.length) return;
    this.elapsed += seconds;
    while (START_DELAY + this.steps * STEP_SECONDS < this.elapsed) this.step();
  }

  private step() {
    const time = this.steps++ * STEP_SECONDS;
    const { reels } = this;
    for (const [index, reel] of reels.entries()) {
      if (!reel.result && time >= REELS[index]!.stop) this.stop(reel, index);
      reel.step();
    }
    if (this.steps % TICK_EVERY) return;
    const isRolling = !reels.at(-1)!.result;
    const beat = this.steps / TICK_EVERY;
    if (isRolling) this.play('sWheelTick');
    // The pearls light up in turn while the reels spin, and then flash together.
    for (const [index, pearl] of this.pearls.children.entries()) {
      const isLit = isRolling ? (beat - index) % 3 === 0 : beat % 4 < 2;
      pearl.find('light')!.active = isLit;
    }
  }

  private stop(reel: MermaidReel, index: number) {
    reel.stopOn(this.digits[index]!);
    this.play('sReelStop');
    if (index < REELS.length - 1 || !this.isSelf) return;
    this.after(0.3, () => {
      this.play('sLaBa_2');
      for (const each of this.reels) each.pulse();
    });
  }

  /** Other players' reels are silent. */
  private play(sound: string) {
    if (this.isSelf) Sound.playSound(sound);
  }
}

export default screen(AnimMermaidsPop, (_, part) => (
  <Clips clips={[show]}>
    <node name="backdrop" ref={part.backdrop}>
      <Sprite picture="white" width={4000} height={4000} color={0x12042e} opacity={170} />
    </node>
    <node name="machine" y={20}>
      <Sprite picture="halo" width={1200} height={900} color={0xb04aff} opacity={200} />
      <TurningRays size={860} seconds={12} color={0x8ff4ff} />
      <LivingPicture name="mermaid" picture="fish_meirenyu" width={200} beat={2} y={-20} />
      <Sprite picture="mermaid-slot" width={600} height={500} />
      <Sprite picture="pearl" width={76} height={76} y={196} />
      <Label
        {...text.title}
        size={64}
        color={0xfff3a8}
        outline={{ color: 0x6a1470, width: 12 }}
        string="人鱼宝藏"
        y={116}
      />
      <Mask nodeRef={part.contents} width={372} height={170} y={-80}>
        {REELS.map(({ speed }, index) => (
          <MermaidReel speed={speed} x={(index - 1) * 126} />
        ))}
      </Mask>
      <node ref={part.pearls}>
        {[33, -194].flatMap((y) =>
          Array.from({ length: PEARLS }, (_, index) => (
            <node x={(index - (PEARLS - 1) / 2) * 46} y={y}>
              <Sprite name="light" picture="halo" width={76} height={76} color={0xfff3a8} active={false} />
              <Sprite picture="pearl" width={24} height={24} />
            </node>
          )),
        )}
      </node>
      <Sparkles width={760} height={500} count={8} />
      <Label {...text.title} nodeRef={part.scrolling} size={72} string="抽奖中…" y={-280} />
    </node>
  </Clips>
));
