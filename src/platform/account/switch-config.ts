import { gx, Linker, type OnFailure } from '#framework';
import { ask } from '../ask.ts';

/** Switch states from the server, by switch id: 1 is on, anything else is off. */
export type SwitchStates = Record<string, number>;

/** Switch names, by the server's ids. */
const names = {
  1: 'firstCharge',
  2: 'shop',
  3: 'vipGift',
  4: 'vipPrivilege',
  5: 'northSea',
  6: 'activity',
  7: 'userBag',
  8: 'change_name',
  9: 'celebrity',
  10: 'celebrity_PersonalityMessage',
  11: 'task',
  12: 'task_day',
  13: 'task_week',
  14: 'task_day_activity',
  15: 'task_week_activity',
  16: 'exchange',
  17: 'exchange_synthesis',
  18: 'exchange_exchange',
  19: 'sign',
  20: 'vipDraw',
  21: 'mail',
  22: 'mail_system',
  23: 'main_push',
  24: 'mail_leaveMsg',
  25: 'playNowButton',
  26: 'playerGuide',
  27: 'newbieTask',
  28: 'unLockCannon',
  29: 'freeDraw',
  30: 'tomorrowGift',
  31: 'sailPackage',
  32: 'revive',
  33: 'horseRaceLamp',
  34: 'threeDaySign',
  35: 'celebrity_warhead',
  38: 'crystal_exchange',
  42: 'PiggyBankRule',
  43: 'exchange_crystal',
  44: 'celebrity_rich',
  45: 'exchange_huafei',
  46: 'exchange_gold',
  47: 'fight',
  48: 'roomCharge',
  49: 'calabash',
  50: 'warhead',
  51: 'huafei_roomExchange',
  52: 'normal',
  57: 'payTurntable',
  61: 'crystal',
  64: 'seaGod',
  65: 'exchangeCode',
  66: 'sendWarHead',
  67: 'chat',
  68: 'rankList',
  69: 'sproutTask',
  70: 'dailyFightGuide',
  71: 'awardFightGuide',
  72: 'oneHFGuide',
  73: 'redPacket',
  74: 'redPacketRain',
  75: 'shareAtOnce',
  76: 'shareActivity',
  77: 'receiveMaster',
  78: 'guideNewPlayerGift',
  79: 'guideRoom2',
  80: 'guideGoldExchange',
  81: 'guideFightRoom',
  82: 'guideRoom3',
  83: 'guideRoom4',
  84: 'masterBind',
  85: 'shareDouble',
  86: 'dailyGift',
  87: 'myPositionGuide',
  92: 'pearlExchange',
  97: 'modelWarhead',
  98: 'resort',
  99: 'abyssDuel',
  100: 'seizeTreasure',
  101: 'pirateBox',
  102: 'pearlCannon',
  105: 'warheadReceiveLog',
  108: 'hunderdMission',
  109: 'newPlayerRedPack',
  110: 'weekCard',
  111: 'monthCard',
  112: 'chanceGift',
  113: 'accountPrivileges',
  115: 'vipSend',
  116: 'specialShop',
  117: 'exchangeLimit',
  118: 'quietSail',
  119: 'warheadStormGuideNew',
  120: 'warheadStormGuideOld',
  121: 'showHuaFei',
  122: 'showFishRate',
  124: 'entryLevelLimit',
  125: 'showResort',
  126: 'dailyFirstCharge',
  127: 'fireGuide',
  128: 'fireTaskGuide',
  129: 'roomPotGuide',
  130: 'GoldExchangeGuide',
  131: 'HuafeiExchangeGuide',
} as const;

export type SwitchName = (typeof names)[keyof typeof names];

/** All other switches are on by default. */
const OFF_BY_DEFAULT: SwitchName[] = ['vipDraw', 'oneHFGuide', 'quietSail'];

/** Whether a feature is switched on for the player. None is while nobody is logged in. */
export const isOn = (name: SwitchName) => gx.AccountManager?.switchConfig.findStateByName(name) ?? false;

/** Feature switches that the server sets for each player. A feature that is off is not shown, offered or requested. */
export class UserSwitchConfig {
  private readonly states = new Map<SwitchName, boolean>(
    Object.values(names).map((name) => [name, !OFF_BY_DEFAULT.includes(name)]),
  );

  findStateByName(name: SwitchName) {
    return this.states.get(name) ?? false;
  }

  /** Switches that the server doesn't mention stay as they are. */
  initConfigData(states: SwitchStates = {}) {
    for (const [id, state] of Object.entries(states)) {
      const name = (names as Record<string, SwitchName>)[id];
      if (name) this.states.set(name, state === 1);
    }
  }

  refreshData(done?: () => void, failed?: OnFailure) {
    const take = (states: SwitchStates) => {
      this.initConfigData(states);
      done?.();
    };
    ask(Linker('GetSwitchState').showMessage(false), take, failed);
  }
}
