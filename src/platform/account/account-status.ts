import { Emitter } from '#engine';
import { gx, serverClock, Tracker } from '#framework';
import type { ItemCount } from '#ui';
import { BatteryConfig, type OwnedSkin } from './battery-config.ts';
import { UserCannonConfig } from './cannon-config.ts';
import { UserCrystalConfig } from './crystal-config.ts';
import {
  EVENT_CANNONLEVEL_CHANGE,
  EVENT_COINS_CHANGE,
  EVENT_JEWELS_CHANGE,
  EVENT_PEARLS_CHANGE,
  EVENT_PROPS_CHANGE,
  EVENT_REFRESH_ACCOUNT,
  EVENT_USERINFO_CHANGE,
  EVENT_VIPLEVEL_CHANGE,
} from './events.ts';
import { type LotteryStatus, UserPayTurntableConfig } from './pay-turntable-config.ts';
import { UserPhoneConfig } from './phone-config.ts';
import { UserPokerConfig } from './poker-config.ts';
import { Preferences } from './preferences.ts';
import { COIN, JEWEL, PEARL, UserPropsConfig } from './props-config.ts';
import { UserRoomConfig } from './room-config.ts';
import { type SwitchStates, UserSwitchConfig } from './switch-config.ts';
import { UserTaskConfig } from './task-config.ts';
import { UserThreeDayConfig } from './three-day-config.ts';
import { UserVipConfig } from './vip-config.ts';

/** The player's status as the game server sends it. */
export interface UserStatus extends Partial<LotteryStatus> {
  userId: number;
  username: string;
  /** An avatar's URL, or the number of a built-in avatar. */
  headImg: string;
  /** 1 if the avatar has the noble frame. */
  nobleHead?: number;
  /** 1 for a visitor, who has no registered account. */
  visitor?: number;
  /** In milliseconds since 1970. */
  createTime?: number;

  coin: number;
  diamond: number;
  userProp?: ItemCount[];
  stone?: { red?: number; golden?: number; purple?: number };
  userSkinCannon?: OwnedSkin[];
  /** The cannon's skin. */
  skinCannonId: number;

  level: number;
  exp: number;
  /** The experience needed for the next level. */
  upgradeExp: number;
  /** The highest unlocked cannon level. */
  batteryGrade: number;
  vipLevel: number;
  /** A temporary VIP level. */
  timeLimitVipLevel?: number;
  /** The total of all payments. */
  recharge: number;
  /** The amount that counts towards the VIP level, in tenths of a yuan. */
  vipExp: number;

  /** The player's preferences, as JSON text. */
  clientData?: string;
  /** 1 for on, by the switch's number. */
  functonSwitch?: SwitchStates;
  /** The URL of the lobby's chat. */
  chat?: string;
  /** Whether the tutorial is on, and the player's current step. */
  guideSwitch?: boolean | number;
  guideStep?: number;

  /** The day of a new player's three-day package, from 1, and whether its gift was taken. */
  threeDaySign?: number;
  threeDaySignStatus?: boolean;
  toDayUserIsSign?: boolean;
  isNewSevenSign?: number | string;
  isShowNewUserRedEnvelope?: boolean;
  /** Such as "1.1.4". */
  userTaskVersion?: string;
  titleAwardActivityId?: number;
  richActivityId?: number;
  /** In milliseconds since 1970. */
  bountyEndTime?: number;
  /** The North Sea's activity, while it runs. */
  evilId?: number;
  userSendRedTickterSumTime?: number;
}

/** Whether a status has the totals without which the player can't play. */
export const isUsableStatus = (status: Partial<UserStatus> | undefined) =>
  [status?.coin, status?.diamond, status?.batteryGrade].every((total) => total !== undefined);

/** New coins, diamonds or levels. */
interface PropertyChange {
  propertys?: { propertyType: number; value: number }[];
  /** The awards of a new player level. */
  propInfos?: ItemCount[];
}

const TOP_PLAYER_LEVEL = 30;
const TOP_CANNON_LEVEL = 100_000;
/** How long the first-charge offer lasts from the account's creation. */
const FIRST_CHARGE_SECONDS = 7 * 24 * 60 * 60;

/** The player's profile and balances as last reported by the servers. Every change emits an event. */
export class AccountStatus extends Emitter {
  /** `GameManager` reads and writes them. */
  readonly preferences = new Preferences();
  readonly vipConfig = new UserVipConfig();
  readonly roomConfig = new UserRoomConfig();
  readonly propsConfig = new UserPropsConfig();
  readonly switchConfig = new UserSwitchConfig();
  readonly threeDayConfig = new UserThreeDayConfig();
  readonly taskConfig = new UserTaskConfig();
  readonly batteryConfig = new BatteryConfig();
  readonly phoneConfig = new UserPhoneConfig();
  readonly cannonConfig = new UserCannonConfig();
  readonly payTurntableConfig = new UserPayTurntableConfig();
  readonly chargeHandler = gx.ChargeHandler && new gx.ChargeHandler();
  readonly crystalConfig = new UserCrystalConfig();
  readonly pokerConfig = new UserPokerConfig();
  readonly arenaRankConfig = gx.UserArenaRankConfig && new gx.UserArenaRankConfig();
  readonly userStoneConfig = gx.UserStoneConfig && new gx.UserStoneConfig();

  /** The latest status response, complete. */
  statusData: Partial<UserStatus> = {};
  userId = 0;
  isVisitor = false;
  playerLevel = 0;
  playerExps = 0;
  upgradeExps = 0;
  recharge = 0;
  vipExp = 0;
  createTime = 0;
  /** In seconds. 0 ends the offer. */
  firstChargeEndTime = 0;
  threeDaySign = 0;
  isThreeDaySign = false;
  isTodaySigned = false;
  isNewSevenSign = 0;
  /** Whether the player is a newcomer, with a task list of their own. */
  isSprout = false;
  /** 114 for "1.1.4". */
  userTaskVersion = 0;
  titleAwardActivityId = 0;
  richManActivityId = 0;
  /** In seconds. */
  bountyEndTime = 0;
  /** Packets of the red-packet rain. */
  redpacketNum = 0;
  /** The cannon's highest level in the pearl room. */
  bmhyCannonLevel = TOP_CANNON_LEVEL;
  _nobleHead = false;
  /** Excludes a temporary VIP level. */
  _vipLevel?: number;

  /** How often a server has sent the total of each item, by id. `PendingCredit` reads it. */
  readonly totalsReceived = new Map<number, number>();

  private coinCount = 0;
  private jewelCount = 0;
  private unlockedLevel = 0;
  private timeLimitVipLevel = 0;
  private name = '';
  private head = '';
  private chatUrl = '';

  get coins() {
    return this.coinCount;
  }

  set coins(count: number) {
    if (count === this.coinCount) return;
    this.coinCount = count;
    this.emits(EVENT_COINS_CHANGE);
  }

  get jewels() {
    return this.jewelCount;
  }

  set jewels(count: number) {
    if (count === this.jewelCount) return;
    this.jewelCount = count;
    this.emits(EVENT_JEWELS_CHANGE);
  }

  get pearls() {
    return this.propsConfig.getPropById(PEARL).propNum;
  }

  set pearls(count: number) {
    this.propsConfig.getPropById(PEARL).propNum = count;
    this.emits(EVENT_PEARLS_CHANGE);
  }

  /** The balance that shots are paid from. */
  get cannonCoins() {
    return this.roomConfig.isPearl() ? this.pearls : this.coins;
  }

  /**
   * The highest cannon level that the player has unlocked, which rooms and features require. For the cannon in a room,
   * use `cannonLevel`.
   */
  get ownCannonLevel() {
    return this.unlockedLevel;
  }

  set ownCannonLevel(level: number) {
    if (level === this.unlockedLevel) return;
    this.unlockedLevel = level;
    Tracker.onCannonLevelChange(level);
    this.emits(EVENT_CANNONLEVEL_CHANGE);
  }

  /** The highest level at which the player can fire here: the pearl room has a cannon of its own. */
  get cannonLevel() {
    return this.roomConfig.isPearl() ? this.bmhyCannonLevel : this.ownCannonLevel;
  }

  set cannonLevel(level: number) {
    if (!this.roomConfig.isPearl()) {
      this.ownCannonLevel = level;
    } else if (level !== this.ownCannonLevel) {
      // A message that only repeats the player's own level doesn't concern the pearl room's cannon.
      this.bmhyCannonLevel = level;
      this.emits(EVENT_CANNONLEVEL_CHANGE);
    }
  }

  get isCannonLevelFull() {
    return this.ownCannonLevel === TOP_CANNON_LEVEL;
  }

  get isPlayerLevelFull() {
    return this.playerLevel === TOP_PLAYER_LEVEL;
  }

  get vipLevel() {
    return Math.max(this._vipLevel ?? 0, this.timeLimitVipLevel);
  }

  set vipLevel(level: number) {
    if (level === this._vipLevel) return;
    const isFirst = this._vipLevel === undefined;
    this._vipLevel = level;
    if (!isFirst) {
      this.vipConfig.refreshData();
      gx.ChannelManager.reportUserVipLevel();
    }
    this.emits(EVENT_VIPLEVEL_CHANGE);
  }

  get userName() {
    return this.name;
  }

  set userName(name: string) {
    this.name = name;
    this.emits(EVENT_USERINFO_CHANGE);
  }

  /** An avatar's URL, or the number of a built-in avatar. */
  get userHead() {
    return this.head;
  }

  set userHead(head: string) {
    this.head = head;
    this.emits(EVENT_USERINFO_CHANGE);
  }

  get websocketChatUrl() {
    return this.switchConfig.findStateByName('chat') ? this.chatUrl : undefined;
  }

  /** The server time, in seconds. */
  get serverTimestamp() {
    return serverClock.timestamp;
  }

  get showFirstChargeBtn() {
    return this.recharge === 0 && this.firstChargeEndTime > this.serverTimestamp;
  }

  get preference() {
    return this.preferences.values;
  }

  /** Records that a server has just sent the totals of these items. */
  noteTotals(...propIds: number[]) {
    for (const id of propIds) this.totalsReceived.set(id, (this.totalsReceived.get(id) ?? 0) + 1);
  }

  onRefreshAccount(status: UserStatus) {
    this.noteTotals(COIN, JEWEL);
    this.statusData = status;
    this.coins = status.coin;
    this.jewels = status.diamond;
    this.ownCannonLevel = status.batteryGrade;
    this.bmhyCannonLevel = TOP_CANNON_LEVEL;
    this.playerLevel = status.level;
    this.playerExps = status.exp;
    this.upgradeExps = status.upgradeExp;
    this.userId = status.userId;
    this.name = status.username;
    this.head = status.headImg;
    this.vipLevel = status.vipLevel;
    this.recharge = status.recharge;
    this.vipExp = status.vipExp;
    this.timeLimitVipLevel = status.timeLimitVipLevel ?? 0;
    this._nobleHead = status.nobleHead === 1;
    this.preferences.load(status.clientData);
    this.isVisitor = status.visitor === 1;
    this.threeDaySign = status.threeDaySign ?? 0;
    this.isThreeDaySign = Boolean(status.threeDaySignStatus);
    this.isTodaySigned = Boolean(status.toDayUserIsSign);
    this.chatUrl = status.chat ?? '';
    this.isSprout = Boolean(status.isShowNewUserRedEnvelope);
    this.userTaskVersion = Number(status.userTaskVersion?.replace(/\D/g, '') ?? 0);
    this.isNewSevenSign = Number.parseInt(String(status.isNewSevenSign), 10) || 0;
    this.titleAwardActivityId = status.titleAwardActivityId ?? 0;
    this.createTime = status.createTime ?? 0;
    this.bountyEndTime = (status.bountyEndTime ?? 0) / 1000;
    this.richManActivityId = status.richActivityId ?? 0;
    this.firstChargeEndTime = this.createTime / 1000 + FIRST_CHARGE_SECONDS;

    if (status.stone) this.userStoneConfig?.updateStoneNumHttp(status.stone);
    if (this.propsConfig.data && status.userProp) this.onPropsChange(status.userProp);
    this.onRefreshBattery(status.userSkinCannon);
    this.setEquipBattery(status.skinCannonId);
    if (status.lottery) this.payTurntableConfig.initConfigData({ lottery: status.lottery });
    this.switchConfig.initConfigData(status.functonSwitch);
    this.emits(EVENT_REFRESH_ACCOUNT);
  }

  /** Applies new totals of coins, diamonds and levels. */
  onPropertyChange({ propertys = [], propInfos = [] }: PropertyChange) {
    for (const { propertyType, value } of propertys) {
      // A truncated frame lacks the last total.
      if (value === undefined) continue;
      switch (propertyType) {
        case 1:
          this.noteTotals(COIN);
          this.coins = value;
          break;
        case 2:
          this.noteTotals(JEWEL);
          this.jewels = value;
          break;
        case 3:
          this.playerLevel = value;
          gx.AwardManager?.onLevelUpgrade(propInfos);
          break;
        case 4:
        case 9:
          this.cannonLevel = value;
      }
    }
  }

  /** Applies new item totals. */
  onPropsChange(props: ItemCount[]) {
    this.noteTotals(...props.map(({ propId }) => propId));
    this.propsConfig.onPropsChange(props);
    this.emits(EVENT_PROPS_CHANGE);
    if (props.some(({ propId }) => propId === PEARL)) this.emits(EVENT_PEARLS_CHANGE);
  }

  onRefreshBattery(skins: OwnedSkin[] = []) {
    this.batteryConfig.onRefreshBattery(skins);
  }

  setEquipBattery(skinId: number) {
    this.batteryConfig.setEquipBattery(skinId);
  }
}
