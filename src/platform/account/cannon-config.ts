import { gx, Linker, type OnFailure, type ResultOf, usableRows } from '#framework';
import { ask } from '../ask.ts';
import { EVENT_CANNON_UPGRADE } from './events.ts';
import { CannonUpgradeMsg } from './messages.ts';

/** A cannon level, with the cost and the reward of unlocking it. */
export interface CannonLevelRow {
  /** The level itself. */
  grade: number;
  diamond: number;
  coin: number;
  /** True once it is unlocked. */
  lock?: boolean;
  /** Describes the level's box: multiple, name, kind and number, separated by commas. */
  boxRule?: string;
  boxIcon?: string;
  boxDescr?: string;
}

/**
 * Reads a level's `boxRule`, of which the last fields may be missing. `kind` is 1 for a gift box, 2 for a warhead and 3
 * for a cannon skin; `opened` numbers the picture of the open box, from 1.
 */
export function parseBoxRule(rule = '') {
  const [caption = '', name = '', kind, opened] = rule.split(',').map((field) => field.trim());
  return { caption, name, kind: Number(kind) || 0, opened: Number(opened) || 1 };
}

/** The rewards for unlocking a level. */
export type Gains = Partial<Pick<ResultOf<typeof CannonUpgradeMsg>, 'boxAward' | 'props'>>;

/** The payload of `EVENT_CANNON_UPGRADE`. */
export interface CannonUpgrade extends CannonLevelRow {
  isAutoUnlock: boolean;
  upGradeData: Gains;
  /** The row of the previous level, if there is one. */
  nowCannonLvConfig?: CannonLevelRow;
}

const TENS = [10, 100, 1000, 10_000].flatMap((unit) => [1, 2, 3, 4, 5, 6, 7, 8, 9].map((n) => n * unit));
const LEVELS = [5, ...TENS, 100_000];
const PEARL_LEVELS = [10_000, 20_000];

/** The timeout for the room server's response, in seconds. */
const TIMEOUT = 10;

/** The levels of the cannon: how they are set and unlocked. */
export class UserCannonConfig {
  private rows: CannonLevelRow[] = [];
  /** Whether the rows are those of the pearl room. */
  private arePearlRows = false;
  /** The skin of the player's own cannon. */
  skinId = 0;
  /** The server's limit for automatic unlocking, which this client doesn't do. */
  autoUpLimit?: number;

  /** The pearl room has a cannon with levels of its own. */
  private get isPearl() {
    return gx.AccountManager?.roomConfig.isPearl() ?? false;
  }

  /** The levels that can be unlocked here, lowest first. Empty until loaded, and after entering or leaving the pearl room. */
  get data(): CannonLevelRow[] {
    return this.arePearlRows === this.isPearl ? this.rows : [];
  }

  set data(rows: CannonLevelRow[]) {
    this.rows = rows;
    this.arePearlRows = this.isPearl;
  }

  refreshData(done?: () => void, failed?: OnFailure, showsMessage = true) {
    const { isPearl } = this;
    const take = (reply: CannonLevelRow[]) => {
      const rows = usableRows(reply);
      if (rows && isPearl === this.isPearl) this.data = rows.sort((a, b) => a.grade - b.grade);
      (rows ? done : failed)?.('');
    };
    const link = Linker(isPearl ? 'PearlCannonConfig' : 'CannonUpgradeConfig').showMessage(showsMessage);
    ask(link, take, failed);
    if (this.autoUpLimit !== undefined) return;
    Linker('CannonAutoConfig')
      .showMessage(false)
      .request((reply) => {
        this.autoUpLimit = reply?.autoUpLimit;
      }, 'ignore');
  }

  /** All levels that a cannon can be set to. The player's own may be one that `LEVELS` lacks. */
  get CANNON_LEVEL_VALUE(): readonly number[] {
    const { cannonLevel } = gx.account;
    if (this.isPearl) return PEARL_LEVELS;
    if (LEVELS.includes(cannonLevel)) return LEVELS;
    return [...LEVELS, cannonLevel].sort((a, b) => a - b);
  }

  /** The room that limits the levels. The pearl room does not. */
  private get limits() {
    return this.isPearl ? undefined : gx.account.roomConfig.getEnterRoomConfig();
  }

  /** The lowest level in the entered room. */
  get lowestLevel() {
    const [first = 0] = this.CANNON_LEVEL_VALUE;
    return Math.max(first, this.limits?.enterBatteryLv ?? 0);
  }

  private get highestLevel() {
    return this.limits?.enterMaxBatteryLv ?? Number.POSITIVE_INFINITY;
  }

  /**
   * The next level for the player's seat: up for a direction of 1, down for -1. Wraps around within the room's range.
   */
  getNextLevel(level: number, direction: number) {
    const { cannonLevel } = gx.account;
    if (this.isPearl) return this.step(level, direction, this.highestLevel);
    if (gx.SceneManager.roomData.type === 'award') return this.step(level, direction, cannonLevel);
    // The first locked level is included as a preview.
    const locked = this.CANNON_LEVEL_VALUE.find((other) => other > cannonLevel) ?? cannonLevel;
    return this.step(level, direction, Math.min(locked, this.highestLevel));
  }

  /** The same for robots, who have unlocked everything. */
  getRobotLevel(level: number, direction: number) {
    return this.step(level, direction, this.highestLevel);
  }

  private step(level: number, direction: number, highest: number) {
    const lowest = this.lowestLevel;
    const levels = this.CANNON_LEVEL_VALUE.filter((other) => other >= lowest && other <= highest);
    const next =
      direction > 0
        ? (levels.find((other) => other > level) ?? levels[0])
        : (levels.filter((other) => other < level).at(-1) ?? levels.at(-1));
    return next ?? level;
  }

  /** How many barrels a cannon of a level has. */
  getCannonCount(level = Number.POSITIVE_INFINITY) {
    if (level <= 25) return 1;
    return level <= 250 ? 2 : 3;
  }

  // Unlocking

  /** The next level to unlock; undefined when all are unlocked. */
  getNextLockConfig() {
    return this.data.find(({ lock }) => !lock);
  }

  getLevelConfig(level: number) {
    // Some tables begin a little above the lowest level.
    return this.data.find(({ grade }) => grade === level || (level === 5 && grade > 5 && grade < 10));
  }

  /** Unlocks the next level for diamonds. The account emits the result; `failed` runs on a refusal or a timeout. */
  upgradeCannonLevel(failed?: OnFailure, isAuto = false) {
    const { WSLinkManager: link } = gx;
    const succeed = (gains: Gains) => this.onUnlocked(gains, isAuto);
    if (!link) {
      ask(Linker(this.isPearl ? 'CannonUpgradePearlLevel' : 'CannonUpgradeLevel'), succeed, failed);
      return;
    }
    const timeout = link.after(TIMEOUT, () => failed?.('连接超时'));
    // An earlier attempt may still be waiting for its response.
    link.off(CannonUpgradeMsg, link);
    link.once(CannonUpgradeMsg, (gains) => {
      timeout.cancel();
      succeed(gains);
    });
    link.send(CannonUpgradeMsg);
  }

  /** The server has unlocked the next level: reloads the table and emits the upgrade. */
  onUnlocked(upGradeData: Gains, isAutoUnlock: boolean) {
    const row = this.getNextLockConfig()!;
    // The player has paid, so show the level as unlocked even if reloading the table fails.
    row.lock = true;
    const upgrade: CannonUpgrade = {
      ...row,
      isAutoUnlock,
      upGradeData,
      nowCannonLvConfig: this.getLevelConfig(this.levelBelowOwn),
    };
    const emitUpgrade = () => gx.AccountManager?.emits(EVENT_CANNON_UPGRADE, upgrade);
    this.refreshData(emitUpgrade, emitUpgrade);
  }

  private get levelBelowOwn() {
    const { cannonLevel } = gx.account;
    return this.CANNON_LEVEL_VALUE.filter((level) => level < cannonLevel).at(-1) ?? 0;
  }

  /** Whether the player's seat should switch to the new level: not if they have chosen to play well below it. */
  isUpCannonLv(isAuto: boolean) {
    const level = gx.ControlManager?.battery?.level ?? 0;
    return this.isPearl || isAuto || level >= this.levelBelowOwn || !LEVELS.includes(level);
  }
}
