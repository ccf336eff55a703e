import type { Point } from '#engine';
import type { ResultOf } from '#framework';
import type { Fish } from '../fish/fish.ts';
import type { BulletHitFishMsg } from '../messages/fish.ts';
import type { CannonBattery } from './battery.ts';

type Answer = ResultOf<typeof BulletHitFishMsg>;
type Essential =
  'place' | 'fishId' | 'fishOrder' | 'level' | 'gainCoins' | 'isCaught' | 'coins' | 'jewels' | 'props';

/** What a hit has brought: the server's answer, with those whom it names. Weapons know less than bullets. */
export interface HitResult extends Pick<Answer, Essential>, Partial<Omit<Answer, Essential>> {
  fish: Fish;
  battery: CannonBattery;
  /** The warhead that did it. */
  propId?: number;
  /** Where the award is shown, and what the score has grown by. The award manager writes them. */
  position?: Point;
  scoreAdd?: number;
}
