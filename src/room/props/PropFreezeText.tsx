/*
 * The freeze title in icy blues; unlike rage and clone, without `stays`.
 */
import { screen } from '#engine';
import { PropTitle } from './looks.tsx';

export default screen('PropFreezeText', () => (
  <PropTitle icon="freeze" title="冰冻" color={0xf0fdff} outline={0x0b56b8} glow={0x9fe8ff} />
));
