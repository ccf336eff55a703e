import { Component, type Timer } from '#engine';
import { gx, Popup } from '#framework';
import { type CannonUpgrade, EVENT_CANNON_UPGRADE } from '#platform';
import { ErrorCodeMsg } from '../messages/entry.ts';
import type { CannonControl } from './control.ts';

/** The possible error codes of an unlock request: too few diamonds, not in a room, no level left. */
const REFUSALS = [7, 9, 10];
/** Seconds after which an unanswered request counts as lost. */
const REQUEST_TIMEOUT = 30;

/** Unlocks cannon levels for diamonds. */
export class CannonUnlock extends Component {
  seat!: CannonControl;
  /**
   * The request names no level, so a second one would buy a second level. It stays pending until it is answered,
   * refused or lost, or the connection is restored.
   */
  isRequesting = false;
  private timeout?: Timer;
  readonly end = () => {
    this.isRequesting = false;
    this.timeout?.cancel();
  };

  override onLoad() {
    this.listen(gx.account, EVENT_CANNON_UPGRADE, ({ detail }) => {
      this.end();
      this.follow(detail);
    });
    gx.WSLinkManager?.on(ErrorCodeMsg, ({ code }) => REFUSALS.includes(code) && this.end(), this);
  }

  /** Buys the next level, unless a request is pending. */
  buy() {
    if (this.isRequesting) return;
    this.isRequesting = true;
    this.timeout = this.after(REQUEST_TIMEOUT, this.end);
    gx.account.cannonConfig.upgradeCannonLevel();
  }

  /** Unlocks the next level at once, or shows how many diamonds are missing. */
  ask() {
    if (this.isRequesting) return;
    const { cannonConfig, roomConfig, jewels } = gx.account;
    if (roomConfig.isPearl()) {
      Popup('PearlCannonLayer').show();
      return;
    }
    const next = cannonConfig.getNextLockConfig();
    if (!next) {
      this.fetchLevels();
    } else if (next.diamond <= jewels) {
      this.buy();
    } else {
      Popup('ToastDialogPop')
        .outsideClose(true)
        .show(
          (dialog) =>
            dialog
              .setTitle(`只剩${next.diamond - jewels}钻石就可以解锁升级哦！`)
              .setEnsureBtnTxt('继续游戏')
              .setInfoTip(true),
          () => {
            if (this.isValid && this.seat.state.type === 'LOCKED') this.seat.onSubLevel();
          },
        );
    }
  }

  private fetchLevels() {
    const { cannonConfig } = gx.account;
    if (cannonConfig.data.length) return;
    this.isRequesting = true;
    const retry = this.whileValid(() => {
      this.end();
      this.ask();
    });
    cannonConfig.refreshData(retry, this.end);
  }

  /**
   * Switches to a newly unlocked level, unless the player has chosen to play well below it or the room doesn't allow
   * it.
   */
  private follow({ isAutoUnlock }: CannonUpgrade) {
    const { cannonConfig, cannonLevel, roomConfig } = gx.account;
    const highest = roomConfig.getEnterRoomConfig()?.enterMaxBatteryLv ?? cannonLevel;
    if (cannonLevel <= highest && cannonConfig.isUpCannonLv(isAutoUnlock))
      this.seat.sendCannonLevelMsg(cannonLevel);
  }
}
