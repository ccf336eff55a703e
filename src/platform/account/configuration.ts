import type { SkinRow } from './battery-config.ts';
import type { PropRow } from './props-config.ts';
import type { RoomRow } from './room-config.ts';
import type { TaskRow } from './task-config.ts';
import type { VipRow } from './vip-config.ts';

/** A way to exchange a hand of poker cards. */
export interface PokerConvert {
  id: number;
  patternGroupName: string;
  /** Hands, joined by "#". */
  patternGroupDetail: string;
}

/** The first of the three slices in which the game's configuration comes. */
export interface BaseConfig {
  room: { roomConfig: RoomRow[] };
  cannon: SkinRow[];
  vip: { config: VipRow[] };
  pokerConvertEventConfig: PokerConvert[];
  abyssDuelPlayConfigs: { id: number }[];
}

export interface PropConfig {
  prop: PropRow[];
}

export interface TaskConfig {
  tasks: TaskRow[];
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetBaseConfig: { reply: BaseConfig };
    GetPropConfig: { reply: PropConfig };
    GetTaskConfig: { reply: TaskConfig };
  }
}
