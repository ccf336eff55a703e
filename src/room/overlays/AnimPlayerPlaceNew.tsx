import {
  type Clip,
  Clips,
  Component,
  delay,
  easings,
  fadeOut,
  having,
  Label,
  removeSelf,
  Sprite,
  screen,
  sequence,
} from '#engine';
import { colors, text } from '#ui';

const SECONDS = 5;
const FADE_SECONDS = 0.4;

/** Points out the player's seat after they have sat down. */
export class AnimPlayerPlaceNew extends Component {
  override onLoad() {
    this.node.run(sequence(delay(SECONDS - FADE_SECONDS), fadeOut(FADE_SECONDS), removeSelf()));
  }
}

const point: Clip = {
  name: 'point',
  times: Number.POSITIVE_INFINITY,
  tracks: {
    'sign/y': [
      [0, 280],
      [0.45, 262, easings.sine.in],
      [0.9, 280, easings.sine.out],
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
  <node also={having(Clips, { clips: [point], playsOnLoad: true })}>
    <Sprite name="ring" picture="ring" width={200} height={200} y={24} color={colors.gold} />
    <node name="sign">
      <Label {...text.gold} size={32} outline={{ color: colors.brown, width: 7 }} string="您在这里" y={42} />
      <Sprite picture="arrow" width={50} height={60} rotation={90} />
    </node>
  </node>
));
