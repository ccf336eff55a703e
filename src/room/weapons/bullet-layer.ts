import { Node, rectContains, Sprite, stage } from '#engine';
import { gx } from '#framework';
import { PoolLayer } from '#ui';
import type { Fish } from '../fish/fish.ts';
import { Bullet } from './bullet.ts';
import type { Cannon } from './cannon.ts';
import { NetLayer, PARKED } from './fishnet.ts';
import { TargetMarks } from './target-marks.ts';

/** Only this many of a seat's newest bullets bounce; older ones fly out. */
const BULLET_MAX_COUNT = 8;

/** The bullets of all seats. Features may replace `updateBullet` to change their movement. */
export class BulletLayer extends PoolLayer<Bullet> {
  nets!: NetLayer;
  marks!: TargetMarks;

  override onLoad() {
    this.nets = this.node.addChild(new Node('nets'), 1).addComponent(NetLayer);
    this.marks = this.node.addChild(new Node('marks'), 2).addComponent(TargetMarks);
  }

  override createObject() {
    const node = this.node.addChild(new Node('bullet'));
    return node.addComponent(Bullet, { sprite: node.addComponent(Sprite) });
  }

  override resetObject(bullet: Bullet) {
    bullet.node.setPosition(PARKED);
    bullet.reset();
  }

  override clearPool() {
    super.clearPool();
    this.nets.clearPool();
  }

  shotBullet(cannon: Cannon): Bullet {
    return this.produce()!.init(cannon);
  }

  /** Moves one bullet and checks for a hit. Index 0 is the newest of its seat. */
  updateBullet(bullet: Bullet, index: number, seconds: number) {
    const { locateFish } = bullet;
    if (locateFish) {
      bullet.updates(seconds, false);
      if (!this.isHitFish(bullet, locateFish)) bullet.follow(locateFish.position);
      return;
    }
    bullet.updates(seconds, index < BULLET_MAX_COUNT);
    if (rectContains(stage.screenBoundingBox, bullet.position)) {
      gx.FishManager?.forViewFish((fish) => this.isHitFish(bullet, fish));
    } else {
      this.reclaim(bullet);
    }
  }

  isHitFish(bullet: Bullet, fish: Fish): boolean {
    if (!fish.checkHit(bullet.position)) return false;
    fish.showHit();
    this.nets.produce()!.init(bullet);
    bullet.battery!.bulletHitFish(bullet, fish);
    this.reclaim(bullet);
    return true;
  }
}
