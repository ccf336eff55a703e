/*
 * Shows the logo that belongs to the game id as a gently waving, gleaming picture.
 */
import { type NodeProps, pictures } from '#engine';
import { CCGlobal } from '#framework';
import { floating, LivingPicture } from './living-picture.ts';

/** The current edition's logo, floating on the waves. */
export function Logo(props: NodeProps) {
  // Without `appInfo` this is "logo-undefined", which falls back unless such a picture exists.
  const edition = `logo-${CCGlobal.appInfo?.gameId}`;
  const picture = pictures.has(edition) ? edition : 'logo-10000';
  return (
    <LivingPicture
      {...props}
      picture={picture}
      motion={floating}
      beat={4}
      gleam={0.5}
      width={680}
      height={300}
    />
  );
}
