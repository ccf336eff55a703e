/** Awards are texts such as "2:28000,1:10". "Running water" is prestige: the coins that were fired. */
export interface PrivilegeLevel {
  level: number;
  /** The total prestige that the level needs. */
  runningWater: number;
  upgradeAward?: string;
  weekAward?: string;
  /** The prestige of one week that earns the full weekly salary. */
  weekRunningWater: number;
  monthAward?: string;
  monthRunningWater: number;
}

/**
 * Each week or month is a text "prestige&flag". For a past period, flag 0 means that its salary can still be claimed.
 */
export interface PrivilegeRecord {
  level?: number;
  /** The total prestige. */
  flow?: number;
  week?: string;
  month?: string;
  beforeWeek?: string;
  beforeMonth?: string;
  /** The ids of the rooms whose shots count, joined by ","; empty for all. */
  room?: string;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetAccountPrivilegesConfig: { reply: { config: PrivilegeLevel[] } };
    GetAccountPrivilegesInfo: { reply: PrivilegeRecord };
    /** 1 for the week, 2 for the month. */
    GetAccountPrivilegesAward: { body: { type: number }; reply: object };
  }
}
