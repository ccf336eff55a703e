import { loop } from '#engine';
import { gx, newBuryingPoint, Popup, Sound, Toast } from '#framework';
import { CannonBrokenMsg } from '../messages/cannons.ts';
import { offerRelief, requestRelief } from '../relief.ts';
import type { Cannon } from '../weapons/cannon.ts';
import type { CannonControl } from './control.ts';
import { CannonState, seatStates } from './states.ts';

/** Seconds to read the notice before the cannon's level is lowered. */
const SECONDS_TO_READ = 1;
/** Seconds after which an unanswered request may be sent again. */
const TIMEOUT = 5;

class OwnState extends CannonState {
  declare battery: CannonControl;

  protected get canPay() {
    return this.battery.coins >= this.battery.costs;
  }
}

class Enabled extends OwnState {
  override fire(cannon: Cannon) {
    // Nothing is spent while the player looks away.
    if (loop.isCatchingUp) return undefined;
    if (!this.canPay) {
      this.battery.setState('SUBING');
      return undefined;
    }
    Sound.playSound('sShot');
    const { fakeShooting } = this.battery;
    if (!fakeShooting) this.battery.sendCannonFireMsg(cannon.rotation);
    const bullet = cannon.shoot();
    bullet.isBlank = fakeShooting;
    return bullet;
  }

  override onLevelChange() {
    this.battery.checkSetCannonLocked();
  }
}

/** The state in which the coins don't cover a shot. It lowers the cannon level, or offers more coins. */
export class ShortOfCoins extends OwnState {
  override start() {
    const { battery, affordableLevel: level } = this;
    if (level === undefined) {
      this.onNoAffordableLevel();
      return;
    }
    this.after(SECONDS_TO_READ, () => battery.sendCannonLevelMsg(level));
    Toast('自动切换武器...').setPosition(battery.getAwardAnimPosition()).show();
    this.after(TIMEOUT, () => battery.setState('ENABLE'));
  }

  protected onNoAffordableLevel() {
    const { cannonConfig, roomConfig } = gx.account;
    if (this.battery.coins < cannonConfig.lowestLevel) {
      gx.WSLinkManager?.send(CannonBrokenMsg);
      this.after(TIMEOUT, () => this.battery.setState('ENABLE'));
    } else {
      // Only the running prop makes the shots too expensive.
      if (roomConfig.isPearl()) Popup('PearlExchangePop').show();
      else gx.PopupManager.showShopPop();
    }
  }

  /**
   * The highest affordable level below the current one. The levels wrap around, so the search ends where they rise
   * again.
   */
  private get affordableLevel(): number | undefined {
    const { coins, costRate, level } = this.battery;
    let above = level;
    for (;;) {
      const next = gx.account.cannonConfig.getNextLevel(above, -1);
      if (next >= above) return undefined;
      if (next * costRate <= coins) return next;
      above = next;
    }
  }

  override onCoinsChange() {
    if (this.canPay) this.battery.setState('ENABLE');
  }

  override onLevelChange() {
    this.battery.setState('ENABLE');
  }

  override onPropFinish() {
    this.battery.setState('ENABLE');
  }
}

/** The coins don't cover any level. */
class Broken extends OwnState {
  /** True from the relief request until all popups it opened have closed. */
  private isRequesting = false;

  override start() {
    const { battery } = this;
    // The server's message may have arrived late, after the player gained coins.
    this.onCoinsChange();
    if (!this.isValid) return;
    newBuryingPoint('A_VELQUIN0115000954');
    battery.menu?.stopAutoState();
    battery.enableLevelButtons(false);
    battery.assets.showBroken(true);
    battery.propButtons?.onBroken();
    if (gx.account.roomConfig.isPearl()) Popup('PearlExchangePop').show();
    else this.startRelief();
  }

  override onDisable() {
    this.battery.enableLevelButtons(true);
    this.battery.assets.showBroken(false);
  }

  override fire() {
    this.battery.spendTouch();
    if (!this.battery.locate && !gx.account.roomConfig.isPearl()) this.startRelief();
    return undefined;
  }

  override onCoinsChange() {
    const { coins, costRate } = this.battery;
    if (this.canPay) this.battery.setState('ENABLE');
    else if (coins >= costRate * gx.account.cannonConfig.lowestLevel) this.battery.setState('SUBING');
  }

  private startRelief() {
    if (this.isRequesting) return;
    this.isRequesting = true;
    requestRelief(this, (coins) => {
      this.isRequesting = false;
      if (coins !== undefined) offerRelief(coins, () => this.flyCoins());
    });
  }

  private flyCoins() {
    gx.AwardManager?.coinsLayer.flyRangeCoins({ x: 0, y: 0 }, this.battery.getCannonPosition(), 20, 50);
  }
}

/** The selected level is not unlocked yet. */
class Locked extends OwnState {
  override start() {
    this.battery.menu?.stopAutoState();
    this.show(true);
  }

  override onDisable() {
    this.show(false);
  }

  private show(isLocked: boolean) {
    const { menu, status } = this.battery;
    if (menu) menu.iconLock.active = isLocked;
    status?.playLocked(isLocked);
  }

  override fire() {
    this.battery.spendTouch();
    if (!this.battery.locate) this.battery.showUnlockPop();
    return undefined;
  }

  override onLevelChange() {
    if (gx.account.cannonLevel >= this.battery.level) this.battery.setState('ENABLE');
  }
}

/** The states of the player's own seat. */
export const ownStates = {
  ...seatStates,
  ENABLE: Enabled,
  SUBING: ShortOfCoins,
  BROKEN: Broken,
  LOCKED: Locked,
};
