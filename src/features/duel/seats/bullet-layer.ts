import { rectContains, stage } from '#engine';
import type { Bullet } from '#src/room/weapons/bullet.ts';
import { BulletLayer } from '#src/room/weapons/bullet-layer.ts';
import type { BaseButton } from '../table/bet-buttons.tsx';

/** Bullets that are bets: each flies straight to its button. */
export class DuelBulletLayer extends BulletLayer {
  readonly targets = new WeakMap<Bullet, BaseButton>();

  override updateBullet(bullet: Bullet, _index: number, seconds: number) {
    const button = this.targets.get(bullet);
    if (!button) return;
    bullet.updates(seconds, false);
    // In a very long frame it can skip its button.
    const hasMissed = !rectContains(stage.screenBoundingBox, bullet.position);
    if (!hasMissed && !button.node.contains(bullet.node.toWorld())) return;
    button.onItemSelected();
    this.reclaim(bullet);
  }
}
