import { screen } from '#engine';
import { colors } from '../theme.ts';
import { HandTap } from './hand-tap.tsx';

/** Reminds a player of something, while he goes on as he likes. */
export default screen('GuideHandTapBlue', () => <HandTap color={colors.hint} />);
