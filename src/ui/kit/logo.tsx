import { type PropsOf, pictures, Sprite } from '#engine';
import { CCGlobal } from '#framework';

/** The game's name, as its edition has it. */
export function Logo(props: PropsOf<Sprite>) {
  const edition = `logo-${CCGlobal.appInfo?.gameId}`;
  return <Sprite width={680} height={300} {...props} picture={pictures.has(edition) ? edition : 'logo'} />;
}
