import {
  delay,
  easings,
  Mask,
  type Node,
  type NodeProps,
  type PropsOf,
  Sprite,
  scaleTo,
  sequence,
} from '#engine';
import { Panel } from '#ui';
import { type FishKind, fishKinds } from '../fish/kinds.ts';
import { FishPicture } from './fish-picture.ts';

/** The style of a window's frame. */
export type WindowLook = 'window' | 'window-epic' | 'window-gold';

export interface SeaWindowProps extends NodeProps {
  width: number;
  height: number;
  look?: WindowLook;
  /** The background picture behind the glass. */
  ground: string;
}

/** The inset of the glass, and how far the frame's shadow extends below. */
const FRAME = 10;
const SHADOW = 4;
/** The aspect ratio of all background pictures. */
const GROUND_ASPECT = 5 / 3;

/** A window into the sea. Its children are drawn in front of the glass, and may overlap the frame. */
export function SeaWindow({ look = 'window', ground, children, ...rest }: SeaWindowProps) {
  const { width, height } = rest;
  const glass = { width: width - FRAME * 2, height: height - FRAME * 2 - SHADOW, y: SHADOW / 2 };
  const groundHeight = Math.max(glass.height, glass.width / GROUND_ASPECT);
  return (
    <node {...rest}>
      <Mask {...glass}>
        <Sprite picture={ground} width={groundHeight * GROUND_ASPECT} height={groundHeight} />
      </Mask>
      <Panel picture={look} width={width} height={height} />
      {children}
    </node>
  );
}

/** An animated fish, scaled to fit a box. */
export function FittedFish({
  kind,
  width,
  height,
  ...rest
}: PropsOf<FishPicture> & { kind: FishKind; width: number; height: number }) {
  const size = fishKinds[kind];
  return <FishPicture {...rest} kind={kind} scale={Math.min(width / size.width, height / size.height)} />;
}

/** Plays the windows' opening animations one after the other. */
export function openWindows(windows: Node[]) {
  for (const [place, window] of windows.entries()) {
    window.scale = 0;
    window.run(sequence(delay(place * 0.07), scaleTo(0.35, 1, easings.back.out)));
  }
}
