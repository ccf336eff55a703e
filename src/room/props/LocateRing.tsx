import { Sprite, screen } from '#engine';
import { playing, spin } from './looks.tsx';

/** Turns around a cannon that locks on. */
export default screen('LocateRing', () => (
  <Sprite picture="lock-dial" width={230} height={230} also={playing(spin(4, -360))} />
));
