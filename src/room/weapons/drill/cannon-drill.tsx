/*
 * Carries a drill from the server's echo of the shot to its final blast, on top of the countdown
 * and cleanup of `SeatWeapon`. The echo leads to the coin panel, the turn of the barrel and the
 * projectile; the end of the flight shows the prize and destroys the weapon, which restores the
 * seat. The control variant adds the local player's side: the trigger, the sight, and the messages
 * for the shot and its hits.
 */
import { build, delay, fadeTo, forever, type Point, Sprite, sequence } from '#engine';
import { gx, type ResultOf } from '#framework';
import type { FishTarget } from '../../messages/records.ts';
import { DrillBulletHitFishMsg, DrillCannonFireMsg } from '../../messages/weapons.ts';
import type { CannonControl } from '../../seats/control.ts';
import { BLAST_PICTURES } from '../blast.tsx';
import { SeatWeapon } from '../seat-weapon.ts';
import { type OwnWeapon, WeaponTrigger } from '../weapon-trigger.ts';
import AnimDirllBulletBoom from './AnimDirllBulletBoom.tsx';
import CannonDrillButtet, { DRILL_FRAMES } from './CannonDrillButtet.tsx';
import CannonDrillCoin from './CannonDrillCoin.tsx';
import CannonDrillTips from './CannonDrillTips.tsx';

type Shot = ResultOf<typeof DrillCannonFireMsg>;

/** A drill on any seat. It bounces around for the time that the server gives, and its total is shown at the end. */
export class CannonDrill extends SeatWeapon<Shot> {
  protected readonly look = {
    skinId: 4001,
    cannonScale: 1.2,
    tips: CannonDrillTips,
    pictures: [...DRILL_FRAMES, 'jet-flame', ...BLAST_PICTURES],
  };

  protected override initDrillFireView() {
    this.showCoinPanel(CannonDrillCoin, 80, -70);
  }

  protected rotateCannon({ rotation }: Shot) {
    this.battery.cannon.rotateAngle(rotation);
  }

  protected fireDirllBullet({ overTime }: Shot) {
    const { bulletLayer, cannon } = this.battery;
    const drill = bulletLayer.node.addChildByClone(CannonDrillButtet);
    drill.init(cannon, {
      overTime,
      onHit: (target) => this.sendHitFishMsg(target),
      onEnd: (point) => this.onFlightEnd(point),
    });
    // `cleanView` destroys this node, so the projectile also goes when the weapon ends early.
    this.bulletDrill = drill.node;
    // Replaces the deadline set on arming. With an `overTime` of 10, the weapon destroys itself
    // after 22 seconds if the flight hasn't ended it.
    this.expectMessageIn(overTime);
  }

  /** Only the client of the seat's player reports hits. */
  sendHitFishMsg(_target: FishTarget) {}

  private onFlightEnd(point: Point) {
    const awards = gx.scene.AwardManager;
    awards.node.addChildByClone(AnimDirllBulletBoom).play(point);
    gx.FishManager?.playShake();
    awards.wheelsLayer.playAwardJiGuangWheel({ battery: this.battery, gainCoins: this.totalGainCoins });
    this.destroy();
  }
}

const CHEVRONS = 14;

/** The player's own drill. */
export class CannonDrillControl extends CannonDrill implements OwnWeapon {
  declare battery: CannonControl;
  readonly title = '钻头';
  readonly guideKey = 'DirllGuide';

  /**
   * The trigger's constructor reads `battery` and the fields above at once, so it can't be made
   * before the weapon has its seat.
   */
  override onLoad() {
    super.onLoad();
    this.trigger = new WeaponTrigger(this);
  }

  /** A line of running lights that turns with the barrel. */
  createSight() {
    const sight = build(
      <node name="sight">
        {Array.from({ length: CHEVRONS }, (_, index) => (
          <Sprite picture="aim-chevron" width={52} height={32} y={170 + index * 56} opacity={170} />
        ))}
      </node>,
    );
    this.battery.cannon.node.addChild(sight, -1);
    for (const [index, chevron] of sight.children.entries()) {
      // Each light starts 0.06 seconds after the one before it, the last at 0.78, and repeats
      // every 0.6, so the flash travels outwards.
      chevron.run(sequence(delay(index * 0.06), forever(fadeTo(0.1, 255), fadeTo(0.5, 170))));
    }
    return sight;
  }

  /**
   * Only asks for the shot. The projectile appears when the server's echo reaches `onFire`.
   */
  sendFireMsg() {
    gx.WSLinkManager?.send(DrillCannonFireMsg, { rotation: this.battery.cannon.rotation });
  }

  override sendHitFishMsg(target: FishTarget) {
    gx.WSLinkManager?.send(DrillBulletHitFishMsg, target);
  }
}
