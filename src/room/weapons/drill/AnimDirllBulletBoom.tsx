import { screen } from '#engine';
import { Blast, type BlastLook } from '../blast.tsx';

/** The drill bursts in a ball of lightning. */
export class AnimDirllBulletBoom extends Blast {
  override look: BlastLook = { sound: 'sDrillBoom', radius: 340, light: 0x4fd0ff, core: 'lightning' };
}

export default screen(AnimDirllBulletBoom, () => <node />);
