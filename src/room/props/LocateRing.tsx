import { playing, Sprite, screen } from '#engine';
import { spin } from './looks.tsx';

/** The ring that spins around a cannon during a lock-on. */
export default screen('LocateRing', () => (
  <Sprite picture="lock-dial" width={230} height={230} also={playing(spin(4, -360))} />
));
