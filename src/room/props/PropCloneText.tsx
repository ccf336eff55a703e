import { screen } from '#engine';
import { PropTitle } from './looks.tsx';

export default screen('PropCloneText', () => (
  <PropTitle icon="clone" title="影分身" color={0xc9f8ff} outline={0x33189c} glow={0x4fd8ff} stays />
));
