import {
  type Children,
  type Element,
  forever,
  Label,
  type NodeProps,
  type PropsOf,
  rotateBy,
  Sprite,
} from '#engine';
import { text } from '../theme.ts';
import { CloseButton } from './buttons.tsx';
import { FrameShadow } from './frame.tsx';
import { Panel } from './panel.tsx';

/** Background gradients, from the top colour to the bottom colour. */
const GROUNDS = {
  royal: [0x8a3fe0, 0x24104f],
  rose: [0xff7fae, 0x9c1c5c],
  ember: [0xf2683a, 0x74102a],
  jade: [0x2fcfa8, 0x07505e],
  night: [0x4a4fe0, 0x100c48],
  sky: [0x4fd0ff, 0x0f4fb0],
} as const;

const RIBBON_WIDTH = 420;

/** A named gradient, or the top colour of a gradient that darkens downwards. */
type FrameLook = keyof typeof GROUNDS | number;

/** Halves the red, green and blue of a colour. */
const darker = (color: number) => (color >> 1) & 0x7f7f7f;

interface GoldPlateProps extends NodeProps {
  width: number;
  height: number;
  /** Its colours, or an element to draw as its background. */
  look: FrameLook | Element;
  children?: Children;
}

export interface FeatureFrameProps extends GoldPlateProps, Pick<TitleRibbonProps, 'title' | 'titleRef'> {
  /** False hides the close button. */
  closable?: boolean;
  /** Replaces the close button's default action. */
  onClose?: () => void;
}

interface TitleRibbonProps extends Omit<NodeProps, 'height'> {
  title?: string;
  titleRef?: (it: Label) => void;
}

/** A title on a red ribbon; its height and its text grow with `width`. The label's node is called "title". */
export function TitleRibbon({ title = '', titleRef, width = RIBBON_WIDTH, ...rest }: TitleRibbonProps) {
  const scaled = (length: number) => Math.round((length * width) / RIBBON_WIDTH);
  return (
    <Sprite name="ribbon" picture="ribbon" width={width} height={scaled(110)} {...rest}>
      <Label
        {...text.title}
        name="title"
        ref={titleRef}
        string={title}
        size={scaled(38)}
        outline={{ color: 0x8f0d2c, width: scaled(8) }}
        y={scaled(10)}
        fit={scaled(280)}
      />
    </Sprite>
  );
}

function Ground({ look }: { look: FrameLook }) {
  const [light, dark] = typeof look === 'number' ? [look, darker(look)] : GROUNDS[look];
  return (
    <node fill>
      <Panel picture="frame-ground" fill color={dark} />
      <Panel picture="frame-light" fill color={light} />
    </node>
  );
}

/** A gold-rimmed background, used as a card and as the body of a `FeatureFrame`. */
export function GoldPlate({ look, children, ...rest }: GoldPlateProps) {
  return (
    <node {...rest}>
      {typeof look === 'object' ? look : <Ground look={look} />}
      <Panel picture="frame-rim" fill />
      {children}
    </node>
  );
}

/**
 * A gold-rimmed frame in a feature's own colours, for popups that show off awards. The rim takes 26 units at each edge,
 * and the title 20 more at the top. Its parts follow a change of its height.
 */
export function FeatureFrame({
  look,
  title,
  titleRef,
  closable = true,
  onClose,
  children,
  ...rest
}: FeatureFrameProps) {
  const { width, height } = rest;
  return (
    <node {...rest}>
      <FrameShadow />
      <GoldPlate look={look} width={width} height={height} fill />
      {children}
      {(title !== undefined || titleRef) && <TitleRibbon title={title} titleRef={titleRef} top={-45} />}
      {closable && <CloseButton click={onClose} x={width / 2 - 16} top={-22} />}
    </node>
  );
}

/** A dark, translucent background for a section of a `FeatureFrame`. */
export const FrameWell = (props: PropsOf<Sprite>) => <Panel picture="frame-well" {...props} />;

type RaysProps = NodeProps & { size: number; seconds: number; color?: number };

/** Rays that make a full turn in `seconds`; counter-clockwise for a negative time. */
export const TurningRays = ({ size, seconds, ...rest }: RaysProps) => (
  <Sprite
    picture="rays"
    width={size}
    height={size}
    {...rest}
    ref={({ node }) => node.run(forever(rotateBy(Math.abs(seconds), 360 * Math.sign(seconds))))}
  />
);

/** Golden rays that turn slowly behind a prize. */
export const Glory = (props: Omit<RaysProps, 'seconds'>) => (
  <TurningRays seconds={16} color={0xffe27a} {...props} />
);
