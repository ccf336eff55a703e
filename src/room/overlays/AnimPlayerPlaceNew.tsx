/*
 * Marks a spot with a bobbing sign over a pulsing ring, then removes itself. The looping clip
 * moves the two children, which it finds by name, while the component runs one timed action on
 * their parent, so the fade at the end covers both.
 */
import {
  type Clip,
  Component,
  delay,
  easings,
  fadeOut,
  Label,
  playing,
  removeSelf,
  Sprite,
  screen,
  sequence,
} from '#engine';
import { colors, SpeechBubble, text } from '#ui';

const SECONDS = 5;
const FADE_SECONDS = 0.4;

/** Points out the player's seat after they have sat down. Its sign fits between the cannon and the seat's menu. */
export class AnimPlayerPlaceNew extends Component {
  override onLoad() {
    // The wait is shortened by the fade, so the node is gone after 5 seconds in all: 4.6 of
    // waiting and 0.4 of fading.
    this.node.run(sequence(delay(SECONDS - FADE_SECONDS), fadeOut(FADE_SECONDS), removeSelf()));
  }
}

const point: Clip = {
  name: 'point',
  times: Number.POSITIVE_INFINITY,
  tracks: {
    'sign/y': [
      [0, 87],
      [0.45, 84, easings.sine.in],
      [0.9, 87, easings.sine.out],
    ],
    'ring/scale': [
      [0, 0.5],
      [0.9, 1.3, easings.quad.out],
    ],
    'ring/opacity': [
      [0, 0],
      [0.15, 255],
      [0.9, 0],
    ],
  },
};

export default screen(AnimPlayerPlaceNew, () => (
  <node also={playing(point)}>
    <Sprite name="ring" picture="ring" width={200} height={200} y={24} color={colors.gold} />
    <SpeechBubble name="sign" width={108} height={36}>
      <Label {...text.gold} size={20} string="您在这里" />
    </SpeechBubble>
  </node>
));
