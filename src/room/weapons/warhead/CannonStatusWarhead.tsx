/*
 * Shows a banner that asks the player to touch a prize fish, with the icon of the warhead in use.
 * `init` picks the icon by prop id and plays the entrance, which is followed by an endless bobbing
 * loop.
 */
import { type Clip, Clips, Component, easings, Label, Sprite, screen } from '#engine';
import { Panel, propById, text } from '#ui';

const LOOP = 'dantouwenzitishi_xunhuan';
const ICON = 104;

/**
 * The entrance ends at scale 1 and leaves `y` alone, and the loop starts at `y` 0 without touching
 * the scale, so the change between them doesn't jump.
 */
const clips: Clip[] = [
  {
    name: 'enter',
    tracks: {
      scale: [
        [0, 0],
        [0.3, 1, easings.back.out],
      ],
    },
  },
  {
    name: LOOP,
    times: Number.POSITIVE_INFINITY,
    tracks: {
      y: [
        [0, 0],
        [0.5, 10, easings.sine.inOut],
        [1, 0, easings.sine.inOut],
      ],
      'glow/opacity': [
        [0, 110],
        [0.5, 255],
        [1, 110],
      ],
    },
  },
];

/** Tells the player what to do with the warhead that they are aiming. */
export class CannonStatusWarhead extends Component {
  animation!: Clips;
  icon!: Sprite;

  init(propId: number) {
    this.icon.loadPropImage(propById(propId).icon, ICON, ICON);
    // An entrance that is cut short doesn't start the loop.
    this.animation.play('enter', { onEnd: (completed) => completed && this.animation.play(LOOP) });
  }
}

export default screen(CannonStatusWarhead, (_, part) => (
  <node>
    <Clips ref={part.animation} clips={clips}>
      <Sprite name="glow" picture="halo" width={640} height={220} color={0xff3b2a} />
      <Panel picture="plate-fire" width={440} height={88} />
      <Sprite ref={part.icon} width={ICON} height={ICON} x={-196} y={8} />
      <Label {...text.gold} size={34} string="点击奖金鱼发射弹头" x={28} fit={330} />
    </Clips>
  </node>
));
