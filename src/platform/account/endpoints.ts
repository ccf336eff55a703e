import type { ItemCount } from '#ui';
import type { ActivityEntry, DailyChargeStatus } from './account-manager.ts';
import type { UserStatus } from './account-status.ts';
import type { SkinRow } from './battery-config.ts';
import type { CannonLevelRow, Gains } from './cannon-config.ts';
import type { Slices, UserConfig } from './configuration.ts';
import type { CrystalFish, CrystalInfo, CrystalOffer } from './crystal-config.ts';
import type { Lottery, LotteryReward } from './pay-turntable-config.ts';
import type { PokerOffer, Suit } from './poker-config.ts';
import type { PropRow } from './props-config.ts';
import type { RoomRow, RoomTable } from './room-config.ts';
import type { SwitchStates } from './switch-config.ts';
import type { SproutLog, Task, TaskLog } from './task-config.ts';
import type { ThreeDayGift } from './three-day-config.ts';
import type { VipClaims, VipRow } from './vip-config.ts';

export interface PiggyBankInfo {
  /** The coins saved yesterday, which can be taken out today. */
  yesterdayMoney: number;
  /** The coins saved today, which can be taken out tomorrow. */
  todayMoney: number;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetUserStatusNew: { reply: UserStatus };
    GetActivityList: { reply: ActivityEntry[] | undefined };
    GetPiggyBank: { reply: PiggyBankInfo };
    GetDailyChargeStatus: { reply: DailyChargeStatus };
    GetDailyChargeAward: { body: { type: number }; reply: Pick<Gains, 'props'> };
    GetBatteryList: { reply: { cannon: SkinRow[] } };
    UseSkinCannon: { body: { skinCannonId: number }; reply: { skinCannonId: number } };
    GetAccountIsBindPhone: { reply: { isBind?: boolean; changeDiamond?: number; changeMoney?: number } };

    CannonUpgradeConfig: { reply: CannonLevelRow[] };
    CannonAutoConfig: { reply: { autoUpLimit: number } | undefined };
    CannonUpgradeLevel: { reply: Gains };
    /** The cannon levels of the pearl room, which has its own. */
    PearlCannonConfig: { reply: CannonLevelRow[] };
    CannonUpgradePearlLevel: { reply: Gains };

    GetUserConfig: { reply: UserConfig };
    GetBaseConfig: { reply: Slices['base'] };
    GetPropConfig: { reply: Slices['prop'] };
    GetTaskConfig: { reply: Slices['task'] };
    GetStaticTask: { reply: Slices['task'] };

    GetCrystalInfo: { reply: CrystalInfo };
    GetCrystalConfig: { reply: CrystalOffer[] };
    GetCrystalHandbook: { reply: CrystalFish[] };

    GetPayTurntableUserInfo: { reply: Lottery };
    GetPayTurntableList: { reply: { drawRewardConfigs: LotteryReward[] } };

    GetPhChargeProgress: { reply: { fragmentNum: number; isFirst?: boolean; isSumFirst?: boolean } };

    /** The reply is `undefined` for a player without cards. */
    GetPokerUserInfo: { reply: { [Key in Suit]?: number } | undefined };
    GetPokerExchangeConfig: { reply: PokerOffer[] };

    GetPropsList: { reply: { prop: PropRow[] } };
    UpdateUserProp: { reply: { userProp?: ItemCount[] } | undefined };

    GetRoomConfig: { reply: { roomConfig: RoomRow[] } };
    /** The tables of a multi-table room, and its server's URL. */
    GetSelectRoomConfig: { reply: { ws?: string; room?: RoomTable[] } | undefined };

    GetSwitchState: { reply: SwitchStates };

    GetTaskLog: { reply: TaskLog };
    GetSproNewTask: { reply: SproutLog };
    /** After a newbie task, `taskResponse` is the next one. */
    GetTaskAward: { body: { taskId: number }; reply: { taskResponse?: Task } | undefined };

    GetThreeDaySignConfig: { reply: { threeDaySignConfig: ThreeDayGift[] } };

    GetVipConfig: { reply: VipClaims & { config: VipRow[] } };

    /** Saves all of the player's preferences, as JSON text. */
    UserPreference: { body: { content: string } };
  }
}
