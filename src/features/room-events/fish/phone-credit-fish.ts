/*
 * Turns a caught phone-credit fish into flying pieces. For the player's own catch a pop-up rolls
 * the number first, and its callback then sends the pieces to the exchange button. For another
 * seat they fly at once from the fish to that seat's cannon.
 */
import type { Point } from '#engine';
import { gx, Prefaber, Sound } from '#framework';
import { PHONE_CREDIT } from '#platform';
import { RECEIVE } from '#src/room/scene/control-manager.ts';
import type { HitResult } from '#src/room/seats/hit-result.ts';
import { ORDER, SpecialFish } from './special-fish.ts';

/** Pays pieces of phone credit. It vanishes when caught, and the player rolls for their number. */
export class PhoneCreditFish extends SpecialFish {
  protected override drawOrder = ORDER.middle;

  /** Its picture contains text, so it is never mirrored. */
  override moving(point: Point) {
    super.moving(point);
    this.anim.setScale(1, 1);
  }

  override showDie(hit?: HitResult) {
    // Skips the inherited death animation: the fish finishes at once below, while the pop-up lives
    // on under the award manager's node.
    Sound.playSound(this.info.name);
    // Each piece is one entry in props, so three equal ids mean three pieces.
    const pieces = hit?.props.filter((id) => id === PHONE_CREDIT).length;
    if (hit && pieces) {
      const cannon = hit.battery.getCannonPosition();
      if (hit.battery.isOwn) this.playPhoneBillPop(pieces, () => flyToExchangeButton(cannon));
      else gx.AwardManager?.playHuaFeiPieces(this.position, cannon);
    }
    this.onFinish();
  }

  playPhoneBillPop(pieces: number, done: () => void) {
    Prefaber('AnimPhoneBillAward')
      .attachTo(gx.scene.AwardManager.node)
      .load((pop) => pop.init(pieces, done), done);
  }
}

/**
 * Falls back to the cannon when the menu or its button position is missing.
 */
function flyToExchangeButton(fallback: Point) {
  const menu = gx.ControlManager?.menuLayer;
  const target = menu?.getExchangeButtonPosition?.() ?? fallback;
  gx.AwardManager?.playHuaFeiPieces({ x: 0, y: 0 }, target, () =>
    gx.ControlManager?.node.find('MenuLayer')?.emits(RECEIVE),
  );
}
