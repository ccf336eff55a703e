import { build, Component, having, type NodeProps, type PropsOf, Sprite, world } from '#engine';
import { BACKDROP_WIDTH, Backdrop, Bubbles, Sway } from './backdrops.tsx';
import { LivingPicture } from './living-picture.ts';

/** Carries a node sideways for ever: where it leaves its range on one side, it comes back on the other. */
export class Drift extends Component {
  /** In units a second. */
  speed = 0;
  range = BACKDROP_WIDTH + 400;

  override update(seconds: number) {
    const { node, speed, range } = this;
    const x = node.x + speed * seconds;
    node.x = x - Math.round(x / range) * range;
  }
}

/** Sunlight that falls through the waves: beams that come and go all along its node. */
class Sunbeams extends Component {
  count = 9;
  private time = 0;

  override onLoad() {
    const { width, height, children } = this.node;
    // A copy has them already.
    for (let i = children.length; i < this.count; i++) {
      const x = ((i + world.random()) / this.count - 0.5) * width;
      const beam = build(
        <Sprite picture="sunbeam" width={90 + world.random() * 130} height={height} anchorY={1} x={x} />,
      );
      beam.view.blendMode = 'add';
      this.node.addChild(beam);
    }
    this.update(0);
  }

  override update(seconds: number) {
    this.time += seconds;
    for (const [i, beam] of this.node.children.entries()) {
      const phase = this.time * (0.35 + (i % 3) * 0.1) + i * 2;
      beam.opacity = 70 + 60 * Math.sin(phase);
      beam.rotation = 5 * Math.sin(phase * 0.6) - beam.x / 60;
    }
  }
}

const Cloud = ({ size, speed, ...rest }: NodeProps & { size: number; speed: number }) => (
  <Sprite {...rest} picture="cloud" width={304 * size} height={126 * size} also={having(Drift, { speed })} />
);

const Palm = ({ size, ...rest }: NodeProps & { size: number }) => (
  <Sprite
    {...rest}
    picture="palm"
    width={160 * Math.abs(size)}
    height={148 * size}
    anchorX={0.275}
    anchorY={0.01}
    also={having(Sway, { turn: 2.5, seconds: 5 })}
  />
);

/** The length after which the pictures of the water begin anew. */
const TILE = 400;

const Water = ({ speed, ...rest }: PropsOf<Sprite> & { speed: number }) => (
  <Sprite
    type="tiled"
    {...rest}
    width={BACKDROP_WIDTH + TILE}
    also={[having(Drift, { speed, range: TILE }), having(Sway, { y: 4, seconds: 5 })]}
  />
);

interface PassingFishProps extends NodeProps {
  picture: string;
  /** To the left when it is below 0. */
  speed: number;
}

/** A fish on its way across the screen. It always comes back. */
export const PassingFish = ({ speed, ...rest }: PassingFishProps) => (
  <LivingPicture
    {...rest}
    scaleX={Math.sign(speed)}
    beat={24 / Math.abs(speed)}
    also={[having(Drift, { speed }), having(Sway, { y: 14, turn: 3, seconds: 7 })]}
  />
);

/** Corals that stay in the screen's corners, however wide it is. */
const Reefs = () => (
  <node left={0} right={0} top={0} bottom={0}>
    <Sprite picture="reef-left" width={420} height={330} left={-30} bottom={-36} />
    <Sprite picture="reef-right" width={420} height={330} right={-30} bottom={-36} />
  </node>
);

const Bay = () => (
  <Backdrop picture="bay">
    <Cloud size={0.9} speed={7} x={-480} y={262} />
    <Cloud size={0.7} speed={5} x={560} y={300} />
    <Cloud size={0.5} speed={3} x={-60} y={330} />
    <Palm size={1.15} scaleX={-1} x={-650} y={58} />
    <Palm size={0.9} x={-550} y={54} />
    <Palm size={1} scaleX={-1} x={530} y={54} />
    <Palm size={1.2} x={650} y={58} />
    <Water picture="glints" height={100} y={-22} speed={6} />
    <Sprite picture="boat" width={120} height={120} x={-330} y={62} also={having(Sway, { y: 5, turn: 4 })} />
    <Water picture="wave" height={90} y={-62} opacity={130} speed={-14} />
    <Sprite
      picture="dolphin"
      width={130}
      height={130}
      x={420}
      y={-30}
      also={having(Sway, { y: 22, turn: 14 })}
    />
    <Sunbeams width={BACKDROP_WIDTH} height={440} y={-86} />
    <Water picture="wave" height={90} y={-92} speed={22} />
    <PassingFish picture="fish_shayu" width={244} x={-560} y={-160} speed={30} />
    <PassingFish picture="fish_hudieyu" width={89} x={330} y={-176} speed={-26} />
    <PassingFish picture="fish_xiaochouyu" width={92} x={-250} y={-180} speed={36} />
    <PassingFish picture="fish_xiaochouyu" width={73} x={-340} y={-214} speed={36} />
    <PassingFish picture="fish_haigui" width={178} x={-480} y={-290} speed={16} />
    <PassingFish picture="fish_bianyu" width={136} x={520} y={-290} speed={-22} />
    <Bubbles width={BACKDROP_WIDTH} height={360} y={-300} />
  </Backdrop>
);

/** The bay by day, above and under water, with all that lives in it. It fills its parent. */
export const BayBackdrop = (props: NodeProps) => (
  <node left={0} right={0} top={0} bottom={0} {...props}>
    <Bay />
    <Reefs />
  </node>
);
