import { having, type NodeProps, Sprite } from '#engine';
import { Sway } from './backdrops.tsx';
import { FittedPicture } from './cells.tsx';
import { Glory, TurningRays } from './feature-frame.tsx';
import { Sparkles } from './sparkles.tsx';

interface ShowpieceProps extends NodeProps {
  picture?: string;
  size: number;
  /** The colour of a bright light behind it. Without one there are only faint white rays. */
  glow?: number;
}

/** A popup's main picture, floating in front of turning rays. */
export const Showpiece = ({ picture, size, glow, ...rest }: ShowpieceProps) => (
  <node name="Showpiece" {...rest}>
    {glow === undefined ? (
      <TurningRays size={size * 1.7} seconds={24} opacity={150} />
    ) : (
      [
        <Sprite picture="halo" width={size * 1.6} height={size * 1.6} color={glow} opacity={220} />,
        <Glory size={size * 1.55} color={glow} />,
      ]
    )}
    {picture && (
      <FittedPicture
        name="picture"
        picture={picture}
        size={size}
        also={having(Sway, { y: 6, turn: 2, seconds: 3 })}
      />
    )}
    <Sparkles width={size} height={size} count={4} />
  </node>
);
