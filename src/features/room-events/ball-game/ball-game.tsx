import {
  Button,
  bezierTo,
  build,
  type Clip,
  Clips,
  Component,
  call,
  Digits,
  easings,
  having,
  Label,
  type Node,
  type NodeProps,
  Sprite,
  scaleTo,
  sequence,
  together,
} from '#engine';
import { rand, Sound, shuffle } from '#framework';
import { Panel, text } from '#ui';
import { ballClips, ribbonClip, swirlClip } from './clips.ts';

const BALLS = 10;
const BALLS_PER_ROW = 5;
const BALL_SIZE = 112;
const MIN_DIGITS = 4;
const SLOT_WIDTH = 75;
const FLIGHT_SECONDS = 0.5;
/** Seconds from the last digit's landing to the result. */
const GATHER_SECONDS = 1.5;

/** Seconds until the automatic pick with this index: 0, 1.1, 2.3, 3.6. */
const pickDelay = (index: number) => index + 0.05 * index * (index + 1);

const digitClip: Clip = {
  name: 'pulse',
  times: 2,
  tracks: {
    scale: [
      [0, 1],
      [0.25, 1.35, easings.sine.out],
      [0.6, 1, easings.sine.inOut],
    ],
  },
};

const resultClip: Clip = {
  name: 'reveal',
  tracks: {
    scale: [
      [0, 1],
      [0.35, 1.45, easings.back.out],
      [0.9, 1.25, easings.sine.inOut],
    ],
    'glow/opacity': [
      [0, 0],
      [0.3, 255],
    ],
  },
};

/**
 * Ten balls that spell a number which the server has drawn. Each pick reveals the next digit, the last one first, and
 * the digit flies into the result row. The owner decides when the balls can be pressed and when they pick themselves.
 */
export class BallGame extends Component {
  balls!: Node;
  ribbons!: Node;
  /** The result row; the digits land in `multiNumBg`. */
  result!: Node;
  multiNumBg!: Node;
  /** The number as text, with at least four digits. */
  resultNumStr = '';
  /** The digit that the next pick reveals; below 0 when all are revealed. */
  curNumIndex = -1;
  private freeBalls: Node[] = [];
  private readonly multiNums: Node[] = [];
  private onGathered?: () => void;

  /** Deals the balls, masked and disabled. `onGathered` runs once, 1.5 s after the last digit has landed. */
  deal(result: number, onGathered: () => void) {
    this.resultNumStr = String(result).padStart(MIN_DIGITS, '0');
    this.curNumIndex = this.resultNumStr.length - 1;
    this.onGathered = onGathered;
    this.freeBalls = [...this.balls.children];
    const decoys = shuffle(this.freeBalls.map((_, digit) => digit));
    for (const [index, ball] of this.freeBalls.entries()) {
      ball.find('value', Digits)!.string = decoys[index]!;
      const button = ball.getComponent(Button)!;
      button.disabled = true;
      // Another seat's small copy must not keep the player from firing.
      ball.swallowsTouches = false;
      button.click = () => this.pick(ball);
    }
    this.result.find('frame')!.width = this.resultNumStr.length * SLOT_WIDTH + 50;
    for (const index of [...this.resultNumStr].keys())
      this.multiNumBg.addChild(
        build(<Panel picture="digit-slot" width={SLOT_WIDTH - 5} height={88} x={this.slotX(index)} y={5} />),
      );
    for (const ribbon of this.ribbons.children) ribbon.getComponent(Clips)!.play('caidai', { times: 2 });
  }

  /** Shows the decoy digits one after another, and masks them again. Calls back after 4.7 s. */
  showDecoys(done: () => void) {
    for (const [index, ball] of this.balls.children.entries()) {
      this.after(0.2 * index, () => play(ball, 'ZhuZI_light'));
      this.after(2.9 + 0.15 * (BALLS - index), () => play(ball, 'ZhuZI_mask'));
    }
    this.after(4.7, done);
  }

  /** Makes the remaining balls blink and accept taps. */
  enablePicks() {
    for (const ball of this.freeBalls) {
      play(ball, 'ZhuZI_wink');
      ball.getComponent(Button)!.disabled = false;
      ball.swallowsTouches = true;
    }
  }

  /** Picks the remaining digits. Each pick takes a ball that is free at that moment, so the player may still press. */
  pickRest() {
    for (let index = 0; index <= this.curNumIndex; index++)
      this.after(pickDelay(index), () => this.pick(this.freeBalls[rand(0, this.freeBalls.length - 1)]!));
  }

  /** Enlarges the result row, and calls back unless the game has been removed meanwhile. */
  showResult(done?: () => void) {
    Sound.playSound('sBallResult');
    this.result.getComponent(Clips)!.play(undefined, { onEnd: (completed) => completed && done?.() });
  }

  private pick(ball: Node) {
    if (this.curNumIndex < 0) return;
    const index = this.curNumIndex--;
    this.freeBalls = this.freeBalls.filter((each) => each !== ball);
    ball.getComponent(Button)!.disabled = true;
    ball.find('value', Digits)!.string = this.resultNumStr[index]!;
    Sound.playSound('sBallPick');
    play(ball, 'ZhuZI_unMask', () => {
      play(ball.find('xuanzhuan_lizi_1')!);
      this.flyDigit(ball, index);
    });
    if (index === 0) for (const free of this.freeBalls) play(free, 'fade');
  }

  private slotX(index: number) {
    return SLOT_WIDTH * (index - (this.resultNumStr.length - 1) / 2);
  }

  private flyDigit(ball: Node, index: number) {
    const from = this.multiNumBg.pointFrom(ball);
    const digit = this.multiNumBg.addChild(
      build(
        <Clips name="multiNum" clips={[digitClip]} x={from.x} y={from.y} scale={2 / 3}>
          <Digits font="gold" size={84} string={this.resultNumStr[index]!} />
        </Clips>,
      ),
    );
    this.multiNums.push(digit);
    const flight = bezierTo(FLIGHT_SECONDS, from, { x: 0, y: from.y + 300 }, { x: this.slotX(index), y: 5 });
    digit.run(
      sequence(
        together(flight, scaleTo(FLIGHT_SECONDS, 1)),
        call(() => index === 0 && this.gather()),
      ),
    );
  }

  private gather() {
    for (const digit of this.multiNums) play(digit);
    this.after(GATHER_SECONDS, () => this.onGathered?.());
  }
}

function play(node: Node, clip?: string, done?: () => void) {
  node.getComponent(Clips)!.play(clip, { onEnd: (completed) => completed && done?.() });
}

const Ball = ({ index, tint }: { index: number; tint: number }) => (
  <Button
    name={`ball${index}`}
    width={BALL_SIZE}
    height={BALL_SIZE}
    x={((index % BALLS_PER_ROW) - 2) * 128}
    y={index < BALLS_PER_ROW ? 135 : 5}
    also={having(Clips, { clips: ballClips })}
  >
    <Sprite name="light" picture="halo" width={230} height={230} color={0xfff3a8} opacity={0} />
    <Sprite picture="ball-orb" width={BALL_SIZE} height={BALL_SIZE} />
    <Digits name="value" font="gold" size={64} opacity={0} />
    <node name="mask">
      <Sprite picture="ball-orb" width={BALL_SIZE} height={BALL_SIZE} color={tint} />
      <Label {...text.title} size={60} string="?" />
    </node>
    <Clips name="xuanzhuan_lizi_1" clips={[swirlClip]} opacity={0}>
      {[0, 1, 2, 3, 4, 5].map((step) => (
        <node rotation={step * 60}>
          <Sprite picture="sparkle" width={48} height={48} x={62} />
        </node>
      ))}
    </Clips>
  </Button>
);

interface BallBoardProps extends NodeProps {
  ref: (game: BallGame) => void;
  /** The colour of masked balls. */
  tint: number;
}

/** The balls and the result row, 640 x 400 around the origin, without a background. */
export function BallBoard({ ref, tint, ...rest }: BallBoardProps) {
  const parts = {} as Pick<BallGame, 'balls' | 'ribbons' | 'result' | 'multiNumBg'>;
  const keep = (name: keyof typeof parts) => (node: Node) => {
    parts[name] = node;
  };
  return (
    <node {...rest}>
      <node ref={keep('balls')}>
        {Array.from({ length: BALLS }, (_, index) => (
          <Ball index={index} tint={tint} />
        ))}
      </node>
      <Clips name="result" nodeRef={keep('result')} clips={[resultClip]} y={-138}>
        <Sprite name="glow" picture="halo" width={760} height={300} color={0xffe27a} opacity={0} />
        <Panel name="frame" picture="purse" width={350} height={116} y={5} />
        <node name="digits" ref={keep('multiNumBg')} />
      </Clips>
      <node ref={keep('ribbons')}>
        {[-1, 1].map((side) => (
          <Clips clips={[ribbonClip]} x={side * 400} y={-120} scaleX={-side} opacity={0}>
            <Sprite
              name="confetti"
              picture="ball-ribbons"
              width={360}
              height={360}
              anchorX={0.2}
              anchorY={0}
            />
          </Clips>
        ))}
      </node>
      <BallGame ref={(game) => ref(Object.assign(game, parts))} />
    </node>
  );
}
