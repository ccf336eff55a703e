import type { ActivityEntry } from './account-manager.ts';
import type { SkinRow } from './battery-config.ts';
import type { PropRow } from './props-config.ts';
import type { RoomRow } from './room-config.ts';
import type { TaskRow } from './task-config.ts';
import type { VipClaims, VipRow } from './vip-config.ts';

/** A way to exchange a hand of poker cards. */
export interface PokerConvert {
  id: number;
  patternGroupName: string;
  /** Hands, joined by "#". */
  patternGroupDetail: string;
}

/** The word-collecting event. */
interface WordTagConfig {
  activityId: number;
  /** Whether it is open. Every reply of its popup overwrites this. */
  wordTagStatus: boolean;
  /** In seconds. */
  endTime: number;
  /** The item ids of the words. */
  words: number[];
  /** The word that a payment gives. The condition is JSON with `rechargeMoneyMin` and `rechargeMoneyMax`. */
  rechargeCondition: { wordTag: number; wordCondition: string }[];
}

/**
 * The part of the game's configuration that is fetched at every login. Features add their own fields in their
 * `endpoints.ts` and read them from `initConfig` of the account.
 */
export interface UserConfig {
  /** The versions of the slices below, by name. */
  dataVersion: Partial<Record<string, number>>;
  vip?: VipClaims;
  activity?: ActivityEntry[];
  firstRechargeTips?: string;
  /** Cannon levels for the duel, joined by ",". */
  abyssScore?: string;
  /** Present while the word-collecting event runs. */
  wordTagInitConfig?: WordTagConfig;
}

/** One of the duel's nine bets. */
export interface DuelPlayConfig {
  id: number;
  /** 1 for an outcome, 2 for a weapon of the red side, 3 for one of the blue side. */
  playType: number;
  /** For an outcome: 1 red wins, 2 blue wins, 3 a draw. */
  playResult: number;
  /** The odds. */
  playScore: number;
  playName: string;
}

/** The configuration slices that are cached on the device until the server has a newer version. */
export interface Slices {
  base: {
    room: { roomConfig: RoomRow[] };
    cannon: SkinRow[];
    vip: { config: VipRow[] };
    pokerConvertEventConfig?: PokerConvert[];
    abyssDuelPlayConfigs?: DuelPlayConfig[];
  };
  prop: { prop: PropRow[] };
  task: { tasks: TaskRow[] };
}

export type BaseConfig = Slices['base'];
export type TaskConfig = Slices['task'];
