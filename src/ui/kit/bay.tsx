/*
 * Builds an animated sea scene from layered sprites. Movement comes from components attached
 * through `also`: `Drift` advances a node's x with wrapping and `Sway` adds an oscillation, so one
 * sprite can carry both. `Sunbeams` instead creates its own child sprites on load and animates
 * them from a private clock. `Bay` stacks these layers inside a `Backdrop`, while `Reefs` lies
 * outside it and is anchored to the corners of the filled area; `BayBackdrop` joins the two.
 */
import { build, Component, having, type NodeProps, type PropsOf, Sprite, world } from '#engine';
import { BACKDROP_WIDTH, Backdrop, Bubbles, Sway } from './backdrops.tsx';
import { LivingPicture } from './living-picture.ts';

/** Moves a node sideways forever, wrapping around at the ends of its range. */
export class Drift extends Component {
  /** In units per second. */
  speed = 0;
  /**
   * The extra 400 moves the jump 200 units past either edge of a backdrop centred on 0. That
   * exceeds half the width of the largest cloud (270), so it wraps out of sight.
   */
  range = BACKDROP_WIDTH + 400;

  override update(seconds: number) {
    const { node, speed, range } = this;
    const x = node.x + speed * seconds;
    // Subtracting the nearest whole multiple keeps x within half a range of 0, in either direction
    // and even after a long frame. With a range of 400, x = 201 becomes -199.
    node.x = x - Math.round(x / range) * range;
  }
}

/** Sunbeams that fade in and out across the node's width. */
class Sunbeams extends Component {
  count = 9;
  private time = 0;

  override onLoad() {
    const { width, height, children } = this.node;
    // A clone already has its beams.
    for (let i = children.length; i < this.count; i++) {
      // Gives each beam its own slot, with a random place inside it, so that beams neither bunch
      // up nor line up evenly. With 9 beams over a width of 900, the first falls between -450 and
      // -350.
      const x = ((i + world.random()) / this.count - 0.5) * width;
      const beam = build(
        <Sprite picture="sunbeam" width={90 + world.random() * 130} height={height} anchorY={1} x={x} />,
      );
      beam.view.blendMode = 'add';
      this.node.addChild(beam);
    }
    // Sets opacity and rotation at once; otherwise new beams would keep their built values until
    // the next frame.
    this.update(0);
  }

  override update(seconds: number) {
    this.time += seconds;
    for (const [i, beam] of this.node.children.entries()) {
      // Three different rates and an offset of 2 radians per beam keep neighbours from pulsing
      // together.
      const phase = this.time * (0.35 + (i % 3) * 0.1) + i * 2;
      // Ranges from 10 to 130, so a beam never vanishes completely.
      beam.opacity = 70 + 60 * Math.sin(phase);
      // Swings by up to 5 degrees around a lean that depends on x: a beam at x = 600 is centred on
      // -10 degrees, so the beams fan out.
      beam.rotation = 5 * Math.sin(phase * 0.6) - beam.x / 60;
    }
  }
}

const Cloud = ({ size, speed, ...rest }: NodeProps & { size: number; speed: number }) => (
  <Sprite {...rest} picture="cloud" width={300 * size} height={133 * size} also={having(Drift, { speed })} />
);

const Palm = ({ size, ...rest }: NodeProps & { size: number }) => (
  <Sprite
    {...rest}
    picture="palm"
    width={210 * size}
    height={180 * size}
    anchorX={0.4}
    anchorY={0.01}
    also={having(Sway, { turn: 2.5, seconds: 5 })}
  />
);

/** The tile width of the water pictures. */
const TILE = 400;

/**
 * `Drift` wraps after exactly one tile, so the jump shows the same pattern. x stays within 200 of
 * 0, and the extra tile of width covers the edge that this shift would expose. Changing `TILE`
 * alone would break both.
 */
const Water = ({ speed, ...rest }: PropsOf<Sprite> & { speed: number }) => (
  <Sprite
    type="tiled"
    {...rest}
    width={BACKDROP_WIDTH + TILE}
    also={[having(Drift, { speed, range: TILE }), having(Sway, { y: 4, seconds: 5 })]}
  />
);

/**
 * `speed` must not be 0, since its sign becomes `scaleX` and `beat` divides by its size. Faster
 * fish get a smaller `beat`: 24 / 36 is about 0.67, 24 / 16 is 1.5.
 */
interface PassingFishProps extends NodeProps {
  picture: string;
  /** Negative to swim left. */
  speed: number;
}

/** A fish that swims across the screen and wraps around. */
export const PassingFish = ({ speed, ...rest }: PassingFishProps) => (
  <LivingPicture
    {...rest}
    scaleX={Math.sign(speed)}
    beat={24 / Math.abs(speed)}
    also={[having(Drift, { speed }), having(Sway, { y: 14, turn: 3, seconds: 7 })]}
  />
);

interface GrowthProps extends NodeProps {
  picture: string;
  width: number;
  height: number;
  /** The sway amplitude, in degrees. */
  turn: number;
}

/** A coral or plant that sways around its base. */
const Growth = ({ turn, ...rest }: GrowthProps) => (
  <Sprite {...rest} anchorY={0.03} also={having(Sway, { turn, seconds: 6 })} />
);

/** Corals and plants pinned to the screen's corners. */
const Reefs = () => (
  <node fill>
    <node left={0} bottom={0}>
      <Growth picture="sea-weeds" width={130} height={275} x={46} y={-20} turn={4} />
      <Growth picture="coral-fan" width={230} height={146} x={176} y={-34} turn={1.5} />
      <Growth picture="coral-branches" width={190} height={243} x={92} y={-50} turn={1} />
    </node>
    <node right={0} bottom={0}>
      <Growth picture="sea-weeds" width={120} height={254} x={-130} y={-30} turn={4} />
      <Growth picture="coral-branches" width={200} height={256} x={-44} y={-40} turn={1} />
      <Growth picture="coral-tubes" width={170} height={158} x={-150} y={-40} turn={0.5} />
    </node>
  </node>
);

/**
 * Order matters, as later children are drawn over earlier ones: the dolphin sits between two waves
 * that move in opposite directions. The two small fish with speed 36 must keep equal speeds to
 * stay together.
 */
const Bay = () => (
  <Backdrop picture="bay">
    <Cloud size={0.9} speed={7} x={-500} y={250} />
    <Cloud size={0.7} speed={5} x={600} y={310} />
    <Cloud size={0.45} speed={3} x={-60} y={330} />
    <Palm size={0.95} scaleX={-1} x={-625} y={10} />
    <Palm size={0.75} x={-500} y={8} />
    <Palm size={0.8} scaleX={-1} x={500} y={8} />
    <Palm size={1} x={610} y={8} />
    <Sprite
      picture="boat"
      width={130}
      height={150}
      anchorY={0.1}
      x={-385}
      y={-34}
      also={having(Sway, { x: 10, y: 4, turn: 4 })}
    />
    <Water picture="wave" height={90} y={-74} opacity={150} speed={-14} />
    <Sprite
      picture="dolphin"
      width={130}
      height={130}
      x={420}
      y={-30}
      also={having(Sway, { y: 22, turn: 14 })}
    />
    <Sunbeams width={BACKDROP_WIDTH} height={440} y={-70} />
    <Water picture="wave" height={90} y={-90} speed={22} />
    <PassingFish picture="fish_shayu" width={244} x={-560} y={-160} speed={30} />
    <PassingFish picture="fish_hudieyu" width={89} x={330} y={-176} speed={-26} />
    <PassingFish picture="fish_xiaochouyu" width={92} x={-250} y={-180} speed={36} />
    <PassingFish picture="fish_xiaochouyu" width={73} x={-340} y={-214} speed={36} />
    <PassingFish picture="fish_haigui" width={178} x={-480} y={-290} speed={16} />
    <PassingFish picture="fish_bianyu" width={136} x={520} y={-290} speed={-22} />
    <Bubbles width={BACKDROP_WIDTH} height={360} y={-300} />
  </Backdrop>
);

/** The animated daytime bay, above and under water. It fills its parent. */
export const BayBackdrop = (props: NodeProps) => (
  <node fill {...props}>
    <Bay />
    <Reefs />
  </node>
);
