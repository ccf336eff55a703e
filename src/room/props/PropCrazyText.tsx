/*
 * The rage title in fiery colours; like the clone's, it sets `stays`.
 */
import { screen } from '#engine';
import { PropTitle } from './looks.tsx';

export default screen('PropCrazyText', () => (
  <PropTitle icon="crazy" title="狂暴" color={0xffe860} outline={0x9a1200} glow={0xff5a14} stays />
));
