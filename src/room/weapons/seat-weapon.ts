import { Component, type Node, pictures, type Screen, type Timer } from '#engine';
import { gx, Sound, Toast } from '#framework';
import type { CannonBattery } from '../seats/battery.ts';
import type { CannonDrillCoin } from './drill/CannonDrillCoin.tsx';
import type { CannonDrillTips } from './drill/CannonDrillTips.tsx';
import type { WeaponTrigger } from './weapon-trigger.ts';

/** Seconds from arming until the tip shows. */
const TIP_DELAY = 0.2;
/** The last seconds of the player's own countdown play a sound. */
const URGENT_SECONDS = 5;
/** Seconds after which an overdue server message counts as lost, and the weapon ends without it. */
const MESSAGE_TIMEOUT = 12;

/** The appearance of a weapon while it waits on a seat. */
interface WeaponLook {
  skinId: number;
  cannonScale: number;
  tips: Screen<CannonDrillTips>;
  /** The pictures of its shot. They are loaded during the countdown. */
  pictures: readonly string[];
}

/**
 * A one-shot weapon that a fish has dropped to a seat. It counts down, is fired when the server echoes the shot, and
 * restores the seat when it is destroyed, in whatever state. `Shot` is that echo.
 */
export abstract class SeatWeapon<Shot = never> extends Component {
  /** Set before it loads. */
  battery!: CannonBattery;
  /** Seconds until it fires by itself. */
  keepTime = 0;
  totalGainCoins = 0;
  /** The player's controls. Only the local player's weapon has them. */
  trigger?: WeaponTrigger;
  protected abstract readonly look: WeaponLook;
  protected bulletDrill?: Node | undefined;
  private cannonDrillTips?: CannonDrillTips | undefined;
  private coinPanel?: CannonDrillCoin | undefined;
  private isFired = false;
  private countdown?: Timer | undefined;
  private deadline?: Timer;

  override onLoad() {
    this.battery.cannonDrill = this;
    this.battery.locate?.cleanButton();
    for (const picture of this.look.pictures) pictures.load(picture, () => {});
  }

  /** Whether the seat is drawn at the top of the screen. */
  protected get isUpCannon() {
    return this.battery.rotation !== 0;
  }

  // Countdown

  /** Arms it. Another player's shot can arrive before the delivery has ended here; then there is nothing to arm. */
  init({ overTime }: { overTime: number }): this {
    if (this.isFired) return this;
    this.keepTime = overTime;
    this.trigger?.arm();
    this.after(TIP_DELAY, () => this.showTips());
    this.countdown?.cancel();
    this.countdown = this.every(1, () => this.countDown());
    this.expectMessageIn(overTime);
    return this;
  }

  wearSkin() {
    if (this.isFired) return;
    const { cannon } = this.battery;
    cannon.rotateAngle(0);
    cannon.wearPropSkin(this.look.skinId);
    cannon.node.scale = this.look.cannonScale;
    Sound.playSound('sWeaponArmed');
  }

  private showTips() {
    if (this.isFired) return;
    if (!this.cannonDrillTips) {
      const tips = this.showAtSeat(this.look.tips, 40, -15);
      tips.init(this.isUpCannon, this.battery.isOwn);
      if (this.trigger?.isFirstUse) tips.setGuideView();
      else tips.closeGuideView();
      this.cannonDrillTips = tips;
    }
    this.cannonDrillTips.setTime(this.keepTime);
  }

  private countDown() {
    this.keepTime--;
    this.cannonDrillTips?.setTime(Math.max(this.keepTime, 0));
    if (this.keepTime > 0) {
      if (this.trigger && this.keepTime <= URGENT_SECONDS) Sound.playSound('sWeaponTick');
      return;
    }
    this.stopCountdown();
    this.trigger?.fire();
  }

  stopCountdown() {
    this.countdown?.cancel();
    this.countdown = undefined;
  }

  /** A message that is lost with the connection must not leave the seat without its cannon. */
  protected expectMessageIn(seconds: number) {
    this.deadline?.cancel();
    this.deadline = this.after(seconds + MESSAGE_TIMEOUT, () => this.destroy());
  }

  // Firing

  /** Called when the server echoes the shot. */
  onFire(shot: Shot) {
    this.isFired = true;
    this.stopCountdown();
    this.trigger?.disarm();
    this.cleanView();
    this.initDrillFireView(shot);
    if (!this.trigger) this.rotateCannon(shot);
    this.fireDirllBullet(shot);
    this.battery.cannon.node.active = false;
  }

  /**
   * `onFire` calls these three in order. It skips `rotateCannon` for the player's own cannon, which is already aimed.
   */
  protected initDrillFireView(_shot: Shot) {}
  protected abstract rotateCannon(shot: Shot): void;
  protected abstract fireDirllBullet(shot: Shot): void;

  protected showCoinPanel(panel: Screen<CannonDrillCoin>, topOffset: number, bottomOffset: number) {
    this.coinPanel = this.showAtSeat(panel, topOffset, bottomOffset);
  }

  /** Shows what it has won so far. */
  setDrillFireView({
    gainCoins,
    totalGainCoins = this.totalGainCoins + gainCoins,
  }: {
    gainCoins: number;
    totalGainCoins?: number;
  }) {
    this.totalGainCoins = totalGainCoins;
    this.coinPanel?.countTo(totalGainCoins);
  }

  private showAtSeat<Script extends Component>(
    view: Screen<Script>,
    topOffset: number,
    bottomOffset: number,
  ) {
    const { x, y } = this.battery.getAwardAnimPosition();
    const node = view.create().setPosition(x, y + (this.isUpCannon ? topOffset : bottomOffset));
    return gx.scene.AwardManager.node.addChild(node).getScript<Script>()!;
  }

  // Ending

  onTimeoutMsg() {
    if (this.battery.isOwn) Toast('道具已超时！').show();
    this.destroy();
  }

  /** Removes the tip, the panel and the projectile. */
  cleanView() {
    for (const node of [this.cannonDrillTips?.node, this.coinPanel?.node, this.bulletDrill]) node?.destroy();
    this.cannonDrillTips = this.coinPanel = this.bulletDrill = undefined;
  }

  override onDestroy() {
    const { battery } = this;
    this.cleanView();
    battery.cannonDrill = undefined;
    if (!battery.isValid) {
      // If the connection is lost, the server pays only when the time is up, and can't tell a player who has left.
      if (this.trigger) gx.account.refreshUntilAnswered((this.keepTime + MESSAGE_TIMEOUT) * 1000);
      return;
    }
    this.trigger?.release();
    const { cannon } = battery;
    cannon.propSkin = undefined;
    cannon.node.scale = 1;
    cannon.setSkin();
    battery.setCannonState(true);
  }
}
