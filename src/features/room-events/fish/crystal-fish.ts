import type { Point } from '#engine';
import { gx, Prefaber } from '#framework';
import type { HitResult } from '#src/room/seats/hit-result.ts';
import { floatCount, ORDER, SpecialFish, showLater } from './special-fish.ts';

/** The height over the cannon at which a number of crystals appears: above the points of the same catch. */
const OVER_POINTS = 205;

/** Pays crystals, the crystal room's currency. */
export class CrystalFish extends SpecialFish {
  protected override drawOrder = ORDER.low;

  /** Weapons' catches carry no crystal fields. */
  override collect({ crystalTotal }: HitResult) {
    if (crystalTotal !== undefined) gx.account.crystalConfig.amount = crystalTotal;
  }

  override showDie(hit?: HitResult) {
    super.showDie(hit);
    gx.AwardManager?.playBoomCrystal(this.position, 'MoJingYu_BaoJiang');
    if (hit?.crystalAdd) this.showCrystals(hit, hit.crystalAdd);
  }

  protected showCrystals(hit: HitResult, count: number) {
    showLater(hit.battery, 0.6, () => {
      floatCount(hit.battery, count, OVER_POINTS);
      gx.scene.AwardManager.coinsLayer.onGainCrystal(hit);
    });
  }
}

/** The purple crystal. It is also announced to players who enter after it has spawned. */
export class CrystalBoss extends CrystalFish {
  protected override drawOrder = ORDER.top;

  override onBegin(ahead: Point) {
    super.onBegin(ahead);
    gx.EffectManager?.onCrystalBossComing();
  }
}

/** Pays a random number of crystals, which a card at the seat shows. */
export class RandomCrystalFish extends CrystalFish {
  protected override drawOrder = ORDER.top;

  protected override showCrystals(hit: HitResult, count: number) {
    const { battery } = hit;
    gx.AwardManager?.coinsLayer.onGainCrystal(hit);
    showLater(battery, 0.3, () => {
      const { x, y } = battery.getAwardAnimPosition();
      Prefaber('CannonCrystalCoin')
        .attachTo(gx.scene.AwardManager.node, { x, y: y + (battery.rotation ? 100 : -110) })
        .load((card) => card.show(count));
    });
  }
}
