import type { Node, Point } from '#engine';
import type { PropCount } from '#platform';
import type { GodPlayer, RoomPlayer } from './messages/players.ts';
import type { CannonBattery } from './seats/battery.ts';
import type { HitResult } from './seats/hit-result.ts';

/** What somebody has won beside the coins that fish pay. */
interface Prize {
  battery: CannonBattery;
  gainCoins: number;
}

/**
 * Members of the registry that are asked for already and still to be written. Whoever writes one takes its lines from here
 * and declares the real thing beside it.
 */
declare module '#src/framework/gx.ts' {
  interface Registry {
    /** Announces what comes into the room. */
    EffectManager?: {
      onShoalComing(): void;
      /** Takes what the boss is worth. */
      onBossComing(value: number): void;
      onVipEnter(player: RoomPlayer): void;
      onGodEnter(player: GodPlayer): void;
      /** Calls back when the warhead strikes. */
      playWarhead(propId: number, target: Point, done: () => void): void;
    };

    /** Shows what players win. All callbacks run once, be there anything to see or not. */
    AwardManager?: {
      readonly node: Node;
      readonly textsLayer: {
        floatLabel(from: Point, amount: number): void;
        floatLabelBig(from: Point, amount: number): void;
      };
      readonly localCoinsLayer: {
        flyMatrixCoins(from: Point, to: Point, columns: number, rows: number, isOthers: boolean): void;
      };
      onBulletHitFish(hit: HitResult): void;
      playBoomCoins(at: Point): void;
      playBigRichPop(prize: Prize): void;
      playBigRichRatePop(prize: Prize & { awardRate: number; poolRate: number }): void;
      playAwardMermaidsPop(prize: Prize & { imageNum: number }, done: () => void): void;
      playFortunatePop(prize: { battery: CannonBattery; gainPearl: number }, done: () => void): void;
      /** Lets a weapon fly from its fish to the seat, and arms it there. */
      playDrillBulletAnim(drop: Pick<HitResult, 'fish' | 'battery'>): void;
      playBombBulletAnim(drop: Pick<HitResult, 'fish' | 'battery'>): void;
      /** Celebrates a new player level with what it has brought. */
      onLevelUpgrade(props: PropCount[]): void;
    };
  }
}
