import { screen } from '#engine';
import { colors } from '../theme.ts';
import { HandTap } from './hand-tap.tsx';

/** A hint that doesn't block the player's input. */
export default screen('GuideHandTapBlue', () => <HandTap color={colors.hint} />);
