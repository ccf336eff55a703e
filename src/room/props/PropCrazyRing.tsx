import { playing, Sprite, screen } from '#engine';
import { ripple, spin, throb } from './looks.tsx';

/** The fire around a raging cannon. */
export default screen('PropCrazyRing', () => (
  <node>
    <Sprite picture="halo" width={420} height={420} color={0xff3c0a} also={playing(throb(0.4, 1.15))} />
    <Sprite picture="ring" width={240} height={240} color={0xffb020} also={playing(ripple(0.6))} />
    <node also={playing(throb(0.25, 1.08))}>
      <Sprite picture="rage-flames" width={290} height={290} also={playing(spin(2.2))} />
    </node>
    <Sprite picture="rage-ring" also={playing(throb(0.3, 1.06))} />
  </node>
));
