/*
 * The clone's title in violet tones, which `PropClone` passes to `setTextView` when enabled.
 */
import { screen } from '#engine';
import { PropTitle } from './looks.tsx';

export default screen('PropCloneText', () => (
  <PropTitle icon="clone" title="影分身" color={0xf6dcff} outline={0x33189c} glow={0xc45cff} stays />
));
