/*
 * Runs the turtle's ball game from the opening to the payout. `init` deals the score to the board,
 * shows the decoys and then lets the own seat pick, while a timer picks whatever is left. When the
 * board is done, `showResult` opens the box, calls back for the payout and lets the popup destroy
 * itself at the end of the box's clip. The room's shadow exists only for the own seat, and its
 * ownership moves to the callback when the box opens.
 */
import { type Clip, Clips, Component, easings, Label, type Node, ramp, Sprite, screen } from '#engine';
import { Sound } from '#framework';
import { LivingPicture, Sparkles, text } from '#ui';
import { BallBoard, type BallGame } from '../ball-game/ball-game.tsx';
import { screenShake } from '../ball-game/clips.ts';
import { addRoomShadow } from '../ball-game/shadow.ts';

/**
 * Counted from `init`, for all copies. It ends the game for a player who doesn't pick, and for
 * other seats' copies, where picks are never enabled here.
 */
const AUTO_PICK_SECONDS = 15;
const HINT_DELAY = 1.5;

const opening: Clip = {
  name: 'open',
  tracks: {
    'stage/scale': [
      [0, 0],
      [0.45, 1, easings.back.out],
    ],
    'stage/turtle/x': ramp(0.5, -250, -495, 0.3),
    'stage/turtle/opacity': ramp(0.3, 0, 255, 0.3),
  },
};

/**
 * Pulses once a second: up to 1.1 in the first half, back to 1 in the second. The opacity track is
 * what makes the hint visible, as its node starts at 0.
 */
const hintClip: Clip = {
  name: 'hint',
  times: Number.POSITIVE_INFINITY,
  tracks: { opacity: [[0, 255]], scale: [...ramp(0.5, 1, 1.1), [1, 1, easings.sine.in]] },
};

/**
 * The picture changes at 0.15 seconds, when the chest is squeezed to 0.8, and the open chest then
 * springs up to 1.3. The rays turn on until 2.6 seconds, which sets how long the popup stays.
 */
const boxClip: Clip = {
  name: 'open',
  seconds: 2.6,
  tracks: {
    'chest/picture': [
      [0, 'chest-gold'],
      [0.15, 'chest-gold-open'],
    ],
    'chest/scale': [...ramp(0.15, 1, 0.8), [0.5, 1.3, easings.back.out]],
    'rays/opacity': ramp(0.3, 0, 255, 0.15),
    'rays/rotation': [
      [0, 0],
      [2.6, 120],
    ],
  },
};

/** The turtle's prize: picks reveal its score, and the box opens. Other seats' copies pick by themselves. */
export class AwardTortoisePop extends Component {
  game!: BallGame;
  selectPleaseNode!: Clips;
  hint!: Label;
  boxAnimationNode!: Clips;
  private nodeShadow?: Node;

  /** `resultCbk` runs once, when the box opens. For the own seat it gets the shadow, which it must remove. */
  init(score: number, isSelf: boolean, resultCbk: (shadow?: Node) => void) {
    const { game } = this;
    if (isSelf) this.nodeShadow = addRoomShadow();
    game.deal(score, () => this.showResult(resultCbk));
    this.hint.string = `请选择${game.resultNumStr.length}颗珍珠`;
    game.showDecoys(() => {
      if (!isSelf) return;
      game.enablePicks();
      this.after(HINT_DELAY, () => this.selectPleaseNode.play());
    });
    this.after(AUTO_PICK_SECONDS, () => game.pickRest());
  }

  /** A game that ends early must not leave the room blocked. */
  override onDestroy() {
    this.nodeShadow?.destroy();
  }

  private showResult(resultCbk: (shadow?: Node) => void) {
    this.selectPleaseNode.node.active = false;
    this.game.showResult(() => {
      const { nodeShadow } = this;
      // Given up before the popup is destroyed, or `onDestroy` would take the shadow away after
      // 2.6 seconds, while the payout in `turtle.ts` keeps it for 4.5.
      this.nodeShadow = undefined;
      Sound.playSound('sCoinsBoom');
      // Only a clip that has played to its end destroys the popup; one that is broken off doesn't.
      this.boxAnimationNode.play(undefined, { onEnd: (completed) => completed && this.node.destroy() });
      // A shadow means the own seat, so the screen doesn't shake for other players' prizes.
      if (nodeShadow) this.node.getComponent(Clips)!.play('screenShake');
      resultCbk(nodeShadow);
    });
  }
}

export default screen(AwardTortoisePop, (_, part) => (
  <Clips clips={[opening, screenShake]} playsOnLoad>
    <node name="stage">
      <Sprite picture="halo" width={1400} height={950} color={0x2fe0a8} opacity={150} />
      <LivingPicture name="turtle" picture="fish_guichengxiang" width={250} beat={2.4} y={-60} />
      <Sprite picture="turtle-palace" width={820} height={620} y={20} />
      <Label
        {...text.title}
        size={50}
        color={0xfff3a8}
        outline={{ color: 0x6b1a10, width: 10 }}
        string="北冥海龟献宝"
        y={240}
      />
      <BallBoard ref={part.game} tint={0x35c9ff} y={-45} />
      <Clips ref={part.selectPleaseNode} clips={[hintClip]} y={-305} opacity={0}>
        <Label {...text.gold} ref={part.hint} size={34} />
      </Clips>
      <Clips ref={part.boxAnimationNode} clips={[boxClip]} x={485} y={-170} scale={1.5}>
        <Sprite name="rays" picture="rays" width={380} height={380} color={0xffe27a} opacity={0} />
        <Sprite name="chest" picture="chest-gold" width={130} height={130} />
      </Clips>
      <Sparkles width={820} height={560} count={8} />
    </node>
  </Clips>
));
