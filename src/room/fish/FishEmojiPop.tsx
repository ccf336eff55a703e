import { delay, easings, repeat, rotateTo, Sprite, screen, sequence } from '#engine';
import { FishBubble } from './bubble.ts';

/** The emoji of each `emojiType`, by mood; 0 for none. Types beyond the table show none. */
const FACES = {
  arriving: [1, 8, 10, 8, 0, 0, 0, 0],
  hit: [7, 9, 13, 0, 12, 5, 3, 12],
  hitAgain: [0, 3, 0, 9, 3, 0, 0, 0],
  leaving: [11, 14, 8, 4, 4, 1, 11, 11],
  dying: [7, 6, 2, 5, 7, 6, 9, 13],
};

export type Mood = keyof typeof FACES;

const nod = repeat(
  4,
  rotateTo(0.2, 10, easings.sine.inOut),
  rotateTo(0.4, -10, easings.sine.inOut),
  rotateTo(0.2, 0, easings.sine.inOut),
);

/** The emoji with which an award fish reacts to the players. */
export class FishEmojiPop extends FishBubble {
  face!: Sprite;

  /** Keeps the current emoji if the type has none for this mood. */
  show(emojiType: number, mood: Mood, wait = 0, seconds = 3) {
    const number = FACES[mood][emojiType];
    if (!number) return;
    const { face } = this;
    face.setPicture(`emoji-${number}`, (isShown) => {
      if (!isShown) return;
      face.node.stopActions();
      face.node.rotation = 0;
      face.node.run(sequence(delay(wait), nod));
      this.open(wait, seconds);
    });
  }
}

export default screen(FishEmojiPop, (_, part) => (
  <node>
    <Sprite picture="emoji-bubble" width={84} height={84} x={34} y={35} />
    <Sprite ref={part.face} width={54} height={54} x={38} y={39} />
  </node>
));
