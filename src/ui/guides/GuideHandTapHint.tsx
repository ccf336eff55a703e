import { screen } from '#engine';
import { colors } from '../theme.ts';
import { HandTap } from './hand-tap.tsx';

/** Shows a player where to tap. */
export default screen('GuideHandTapHint', () => <HandTap color={colors.gold} />);
