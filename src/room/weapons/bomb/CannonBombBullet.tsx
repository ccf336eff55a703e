/*
 * Carries a bomb from the cannon's muzzle to a target and reports its arrival. The move, the spin
 * and the change of size run side by side, and the callback follows them. The node stays in place
 * afterwards, so the caller has to destroy it.
 */
import {
  Component,
  call,
  easings,
  moveTo,
  type Point,
  rotateBy,
  Sprite,
  scaleTo,
  screen,
  sequence,
  together,
} from '#engine';
import { Sound } from '#framework';
import type { Cannon } from '../cannon.ts';

const FLIGHT_SECONDS = 0.8;

/** The thrown bomb. It grows on the way, as if it flew in a high arc. */
export class BulletBomb extends Component {
  init(cannon: Cannon, target: Point, onArrival: () => void) {
    // Two halves of 0.4 s fill the 0.8 s flight, so the bomb lands at its normal size.
    const half = FLIGHT_SECONDS / 2;
    this.node.zOrder = 100;
    this.node.setPosition(cannon.getFirePosition());
    this.node.run(
      sequence(
        together(
          moveTo(FLIGHT_SECONDS, target.x, target.y),
          rotateBy(FLIGHT_SECONDS, 345),
          sequence(scaleTo(half, 2, easings.quad.out), scaleTo(half, 1, easings.quad.in)),
        ),
        call(onArrival),
      ),
    );
    Sound.playSound('sBombThrow');
  }
}

export default screen(
  BulletBomb,
  () => (
    <node>
      <Sprite picture="halo" width={240} height={240} color={0xff6a2a} />
      <Sprite picture="weapon-bomb" width={110} height={110} />
    </node>
  ),
  { name: 'CannonBombBullet' },
);
