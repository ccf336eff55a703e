/*
 * Plays the entrance of a won word with its count, then lets the word fly to the event's button or
 * shrink. The word and the callback are set first, and initAnimView starts the show. The clip, the
 * movement and the callback follow one another, and each waits for the one before to finish, so an
 * interrupted animation ends the chain without the callback.
 */
import {
  type Clip,
  Clips,
  Component,
  Digits,
  delay,
  easings,
  moveTo,
  type Node,
  type Point,
  Sprite,
  scaleTo,
  screen,
  sequence,
  stage,
} from '#engine';
import { gx, type ScriptOf, Sound } from '#framework';
import { Glory, type ItemCount, propById, Sparkles } from '#ui';
import { Lantern } from './looks.tsx';

const WORD_SIZE = 200;

/**
 * The part before the slash is the name of a node in the view below, so the two must be renamed
 * together.
 */
const ENTRANCE: Clip['tracks'] = {
  'word/scale': [
    [0, 0],
    [0.45, 1, easings.back.out],
  ],
  'word/rotation': [
    [0, -200],
    [0.45, 0, easings.cubic.out],
  ],
  'burst/scale': [
    [0.2, 0],
    [0.8, 2.4, easings.cubic.out],
  ],
  'burst/opacity': [
    [0.3, 255],
    [0.8, 0],
  ],
  'glow/scale': [
    [0.15, 0],
    [0.55, 1, easings.back.out],
  ],
};

/** Before a flight the glow fades, so that the word leaves alone. */
const BEFORE_FLIGHT: Clip = {
  name: 'SpringFestiveAnim',
  tracks: {
    ...ENTRANCE,
    'glow/opacity': [
      [1, 255],
      [1.3, 0],
    ],
  },
};
/**
 * The tracks end at 0.8 seconds; the length of 1.5 keeps the word standing for a while before it
 * shrinks.
 */
const IN_PLACE: Clip = { name: 'SpringFestiveAnim2', seconds: 1.5, tracks: ENTRANCE };

/**
 * Looks in the menu layer first, then on the current scene. The result is undefined if neither has
 * the button.
 */
const findButton = () =>
  (
    gx.ControlManager?.menuLayer?.newYearButton ??
    stage.scene?.getScript<ScriptOf<'HomeScene'>>()?.newYearButton
  )?.node;

/** Shows a word that the player has won. It then flies to the event's button, or shrinks away. */
export class SpringFestiveAnim extends Component {
  clips!: Clips;
  word!: Sprite;
  count!: Digits;
  private button?: Node;
  private callback?: () => void;

  override onLoad() {
    this.button = findButton();
  }

  /** Takes an item id, or an item and its number. */
  initSpringText(word: number | string | ItemCount) {
    // A plain id counts as one word, and a single word shows no number.
    const { propId, propNum } = typeof word === 'object' ? word : { propId: Number(word), propNum: 1 };
    this.word.loadPropImage(propById(propId).icon, WORD_SIZE, WORD_SIZE);
    this.count.string = propNum > 1 ? `;${propNum}` : '';
  }

  initCallBack(callback: () => void) {
    this.callback = callback;
  }

  initAnimView(fly = false, target?: Point, seconds = 0) {
    const { node } = this;
    // Without a button the word stays in place even if fly is set, and target isn't used.
    const button = fly ? this.button : undefined;
    // Called only after the clip, so the flight goes to where the button is by then, and the word
    // shrinks if the button has gone in the meantime.
    const leave = () => {
      if (!button?.isValid) return scaleTo(0.25, 0.6, easings.expo.in);
      // A given target has to be in the coordinates of this node's parent, as the button's point
      // is.
      const { x, y } = target ?? node.parent!.pointFrom(button);
      return sequence(
        delay(seconds),
        moveTo(0.35, x, y, easings.sine.out),
        scaleTo(0.35, 0.1, easings.sine.out),
      );
    };
    Sound.playSound('sWordDrop');
    this.clips.play((button ? BEFORE_FLIGHT : IN_PLACE).name, {
      onEnd: (completed) => completed && node.run(leave(), (finished) => finished && this.callback?.()),
    });
  }
}

export default screen(SpringFestiveAnim, (_, part) => (
  <node>
    <Clips ref={part.clips} clips={[BEFORE_FLIGHT, IN_PLACE]}>
      <node name="glow">
        <Sprite picture="halo" width={440} height={440} color={0xff7a3c} />
        <Glory size={460} />
        <Lantern size={96} x={-165} y={80} />
        <Lantern size={96} x={165} y={80} />
        <Sparkles width={320} height={300} count={8} />
      </node>
      <Sprite name="burst" picture="ring" width={200} height={200} color={0xffe27a} scale={0} />
      <node name="word">
        <Sprite ref={part.word} />
        <Digits ref={part.count} font="gold-amount" size={52} anchorX={0} x={44} y={-76} />
      </node>
    </Clips>
  </node>
));
