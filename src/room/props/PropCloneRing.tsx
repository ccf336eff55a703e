import { playing, Sprite, screen } from '#engine';
import { ripple, spin, throb } from './looks.tsx';

/** The swirl around a cloned cannon. */
export default screen('PropCloneRing', () => (
  <node>
    <Sprite picture="halo" width={380} height={380} color={0x7a1fff} also={playing(throb(1.4, 1.15))} />
    <Sprite picture="ring" width={230} height={230} color={0xf0a8ff} also={playing(ripple(1.4))} />
    <Sprite picture="clone-swirl" width={310} height={310} also={playing(spin(1.8))} />
    <Sprite picture="clone-ring" also={playing(throb(1.4, 1.08))} />
  </node>
));
