import { type Children, Label, type NodeProps, type PropsOf, Sprite } from '#engine';
import { FeatureFrame, Panel, Sway, text } from '#ui';

/** The glow of each boat level. */
export const BOAT_LIGHTS = [0x5ad8ff, 0xc77dff, 0xffc93c];

const DARK_WOOD = 0x3a1400;

export const onWood = { ...text.body, color: 0xffe9c4 };

export const titleOnWood = {
  ...text.title,
  outline: { color: DARK_WOOD, width: 7 },
  shadow: { color: DARK_WOOD, distance: 3 },
};

/** A dark wooden plate with a brass edge. */
export const Plate = (props: PropsOf<Sprite>) => <Panel picture="pirate-plate" {...props} />;

/** Covers any screen and blocks the touches below it. The award layer has no size to fill. */
export const Shadow = () => (
  <Sprite name="shadow" picture="white" width={4000} height={4000} color={0} opacity={185} swallowsTouches />
);

const Ship = ({ size, ...rest }: NodeProps & { size: number }) => (
  <Sway {...rest} ref={(it) => Object.assign(it, { turn: 3, y: size / 60, seconds: 3 })}>
    <Sprite picture="fish_haidaochuan" width={size} height={size * 0.97} />
  </Sway>
);

/** The boat of a level from 1 to 3: each higher level adds an escort. */
export const Boat = ({ level, size, ...rest }: NodeProps & { level: number; size: number }) => (
  <node {...rest}>
    <Sprite
      picture="halo"
      width={size * 1.8}
      height={size * 1.5}
      color={BOAT_LIGHTS[level - 1]}
      opacity={190}
    />
    {[-1, 1].slice(0, level - 1).map((side) => (
      <node x={side * size * 0.46} y={size * -0.06}>
        <Ship size={size * 0.6} />
      </node>
    ))}
    <Ship size={size} />
  </node>
);

interface PirateFrameProps {
  title: string;
  width: number;
  height: number;
  y?: number;
  onClose?: () => void;
  children?: Children;
}

/** The frame of the pirate room's popups: a ship's deck. */
export const PirateFrame = ({ title, width, height, children, ...rest }: PirateFrameProps) => (
  <FeatureFrame
    look={<Sprite picture="pirate-deck" width={width} height={height} />}
    width={width}
    height={height}
    {...rest}
  >
    {children}
    <Plate width={340} height={68} y={height / 2 - 4}>
      <Sprite picture="pirateScore" width={84} height={84} x={-160} y={6} rotation={-14} />
      <Label {...titleOnWood} string={title} color={0xffe27a} />
    </Plate>
  </FeatureFrame>
);

export const WOODEN_TABS = {
  plain: { picture: 'pirate-plate', color: 0xf0cc9c, shadow: { color: DARK_WOOD, distance: 2 } },
  chosen: { picture: 'button-gold', color: DARK_WOOD, shadow: undefined },
};
