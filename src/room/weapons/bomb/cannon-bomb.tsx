/*
 * Takes a bomb from aiming to payout. On the player's own seat, `aimAt` keeps a point and
 * `sendFireMsg` sends it. A shot then turns the cannon and throws the bomb on any seat; its
 * arrival starts the blast, and the end of the shock wave leads to `checkHitFishes`. That method
 * is empty for other seats, while the own seat reports the fish in range along with `bombId`. The
 * winnings end the weapon's life in `onBulletHitFish`.
 */
import { build, forever, type Node, type Point, rotateBy, Sprite } from '#engine';
import { gx, type ResultOf } from '#framework';
import type { FishTarget } from '../../messages/records.ts';
import { BombBulletHitFishMsg, BombCannonFireMsg } from '../../messages/weapons.ts';
import type { CannonControl } from '../../seats/control.ts';
import { BLAST_PICTURES } from '../blast.tsx';
import { SeatWeapon } from '../seat-weapon.ts';
import { type OwnWeapon, WeaponTrigger } from '../weapon-trigger.ts';
import AnimBombBulletBoom, { blastRadius } from './AnimBombBulletBoom.tsx';
import CannonBombBullet from './CannonBombBullet.tsx';
import CannonBombCoin from './CannonBombCoin.tsx';
import CannonBombTips from './CannonBombTips.tsx';

type Shot = ResultOf<typeof BombCannonFireMsg>;

/** A bomb on any seat. It is thrown at a point, and the server pays for the fish around it. */
export class CannonBomb extends SeatWeapon<Shot> {
  bombId = 0;
  protected readonly look = {
    skinId: 9001,
    cannonScale: 1,
    tips: CannonBombTips,
    pictures: ['weapon-bomb', ...BLAST_PICTURES],
  };

  override init(drop: { overTime: number; bombId: number }) {
    this.bombId = drop.bombId;
    return super.init(drop);
  }

  /** A thrower at the top saw their own seat at the bottom, so their point is mirrored here. */
  private targetOf({ x, y }: Shot): Point {
    // Both axes change sign: a shot at (300, -200) lands at (-300, 200) for a cannon at the top.
    return this.isUpCannon ? { x: -x, y: -y } : { x, y };
  }

  protected rotateCannon(shot: Shot) {
    this.battery.cannon.rotateAt(this.targetOf(shot));
  }

  protected fireDirllBullet(shot: Shot) {
    const { bulletLayer, cannon } = this.battery;
    const target = this.targetOf(shot);
    const bomb = bulletLayer.node.addChildByClone(CannonBombBullet);
    bomb.init(cannon, target, () => {
      bomb.node.destroy();
      gx.FishManager?.playShake();
      // Blast calls this 0.5 s after the bomb lands, so about 1.3 s after the throw. Fish are
      // therefore tested where they are by then, not where they were at the throw.
      const report = this.whileValid(() => this.checkHitFishes(target));
      gx.scene.AwardManager.node.addChildByClone(AnimBombBulletBoom).play(target, report);
    });
    this.bulletDrill = bomb.node;
    this.expectMessageIn(0);
  }

  /** Only the client of the seat's player reports hits. */
  checkHitFishes(_target: Point) {}

  /** Handles the server's report of the bomb's winnings. */
  onBulletHitFish({ gainCoins }: { gainCoins: number }) {
    const { battery } = this;
    if (!battery.isOwn) {
      this.showCoinPanel(CannonBombCoin, 100, -90);
      this.setDrillFireView({ gainCoins });
    }
    this.expectMessageIn(0);
    // Other seats wait a second longer, as they also show the coin panel. A bomb that won nothing
    // skips the big win but is still destroyed.
    this.after(battery.isOwn ? 1 : 2, () => {
      if (gainCoins > 0) gx.AwardManager?.playBigWinPop({ battery, gainCoins });
      this.destroy();
    });
  }
}

/** The player's own bomb. */
export class CannonBombControl extends CannonBomb implements OwnWeapon {
  declare battery: CannonControl;
  readonly title = '炸弹';
  readonly guideKey = 'BombGuide';
  private firePosition: Point = { x: 0, y: 0 };
  private range?: Node;

  override onLoad() {
    super.onLoad();
    this.trigger = new WeaponTrigger(this);
    this.firePosition = { x: this.battery.getCannonPosition().x, y: 0 };
  }

  /** A circle around the target, as large as the blast. */
  createSight() {
    // The sprite needs the diameter: a screen box 720 high gives a radius of 360 and a size of
    // 720.
    const size = blastRadius() * 2;
    this.range = build(
      <Sprite name="sight" picture="blast-range" width={size} height={size} {...this.firePosition}>
        <Sprite picture="warhead-ring" width={70} height={70} />
      </Sprite>,
    );
    this.battery.bulletLayer.node.addChild(this.range).run(forever(rotateBy(16, 360)));
    return this.range;
  }

  aimAt(point: Point) {
    this.firePosition = point;
    this.range?.setPosition(point);
  }

  sendFireMsg() {
    const { x, y } = this.firePosition;
    // Whole units are sent, so (123.6, -40.2) becomes (124, -40). The throw uses the point in the
    // shot, not `firePosition`.
    gx.WSLinkManager?.send(BombCannonFireMsg, { x: Math.round(x), y: Math.round(y) });
  }

  override checkHitFishes(target: Point) {
    const fishIds: FishTarget[] = [];
    gx.FishManager?.forViewFish(({ position: { x, y }, data, order }) => {
      // The distance is measured to the fish's position, and a fish exactly on the radius is
      // missed.
      const isInRange = Math.hypot(x - target.x, y - target.y) < blastRadius();
      if (isInRange) fishIds.push({ fishId: data!.id, fishOrder: order });
    });
    // The report goes out even when no fish was in range, with an empty list.
    gx.WSLinkManager?.send(BombBulletHitFishMsg, { fishIds, bombId: this.bombId });
  }
}
