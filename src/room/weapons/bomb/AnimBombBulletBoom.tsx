import { screen, stage } from '#engine';
import { Blast, type BlastLook } from '../blast.tsx';

/** A bomb hits every fish within this distance. */
export const blastRadius = () => stage.screenBoundingBox.height / 2;

/** The bomb's fireball. Its shock wave covers the hit radius. */
export class AnimBombBulletBoom extends Blast {
  override look: BlastLook = { sound: 'sBombBoom', radius: blastRadius(), light: 0xff8a2a, core: 'fireball' };
}

export default screen(AnimBombBulletBoom, () => <node />);
