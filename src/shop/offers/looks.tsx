import {
  build,
  type Children,
  type Element,
  easings,
  forever,
  having,
  type Label,
  type Node,
  type NodeProps,
  type PropsOf,
  Sprite,
  scaleTo,
} from '#engine';
import { CloseButton, FittedPicture, Glory, Panel, Sparkles, Sway, TitleRibbon, text } from '#ui';

const DARK = { color: 0x3a0a1e, width: 6 };

/** Texts that read on every offer's colour. */
export const offerText = {
  headline: { ...text.gold, size: 40, outline: { color: 0x5a1e00, width: 8 } },
  line: { ...text.count, size: 24, outline: DARK },
  small: { ...text.count, size: 20, color: 0xffefc8, outline: { ...DARK, width: 4 } },
};

/** Replaces a node's children with a tree. */
export function redraw(node: Node, tree: Element) {
  node.destroyChildren();
  return node.addChild(build(tree));
}

/** A `nodeRef` for the button that matters. It goes on a wrapper, as a button scales itself when pressed. */
export const breathe = (node: Node) =>
  node.run(forever(scaleTo(0.7, 1.05, easings.sine.inOut), scaleTo(0.7, 1, easings.sine.inOut)));

interface PlateProps extends NodeProps {
  width: number;
  height: number;
  tint: number;
  children?: Children;
}

/** A coloured ground in a gold rim. */
export const Plate = ({ tint, children, ...rest }: PlateProps) => (
  <node {...rest}>
    <Panel picture="offer-ground" width={rest.width} height={rest.height} color={tint} />
    <Panel picture="offer-rim" width={rest.width} height={rest.height} />
    {children}
  </node>
);

/** A darker area that groups things on any colour. */
export const Well = (props: PropsOf<Sprite>) => <Panel picture="offer-well" {...props} />;

interface OfferFrameProps extends PlateProps {
  title?: string;
  titleRef?: (it: Label) => void;
  onClose?: () => void;
}

/** The frame of an offer: its own colour, a title ribbon and the close button. */
export const OfferFrame = ({ title = '', titleRef, onClose, children, ...rest }: OfferFrameProps) => (
  <Plate {...rest}>
    {children}
    <TitleRibbon title={title} titleRef={titleRef} y={rest.height / 2 - 10} />
    <CloseButton click={onClose} x={rest.width / 2 - 16} y={rest.height / 2 - 16} />
  </Plate>
);

interface ShowpieceProps extends NodeProps {
  picture?: string;
  size: number;
  glow?: number;
}

/** An offer's main picture, floating in turning rays. */
export const Showpiece = ({ picture, size, glow = 0xffe27a, ...rest }: ShowpieceProps) => (
  <node name="Showpiece" {...rest}>
    <Sprite picture="halo" width={size * 1.6} height={size * 1.6} color={glow} opacity={220} />
    <Glory size={size * 1.55} color={glow} />
    {picture && (
      <FittedPicture picture={picture} size={size} also={having(Sway, { y: 6, turn: 2, seconds: 3 })} />
    )}
    <Sparkles width={size} height={size} count={4} />
  </node>
);
