import type { Point } from '#engine';
import type { ResultOf } from '#framework';
import type { Fish } from '../fish/fish.ts';
import type { BulletHitFishMsg } from '../messages/fish.ts';
import type { CannonBattery } from './battery.ts';

type Answer = ResultOf<typeof BulletHitFishMsg>;
type Essential =
  'place' | 'fishId' | 'fishOrder' | 'level' | 'gainCoins' | 'isCaught' | 'coins' | 'jewels' | 'props';

/**
 * The result of a hit: the server's response, with its fish and seat resolved. Weapon hits have fewer fields than
 * bullet hits.
 */
export interface HitResult extends Pick<Answer, Essential>, Partial<Omit<Answer, Essential>> {
  fish: Fish;
  battery: CannonBattery;
  /** The warhead that made the hit. */
  propId?: number;
  /** Where the award is shown. Set by the award manager. */
  position?: Point;
}
