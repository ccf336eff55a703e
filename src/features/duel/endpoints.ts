/** A past round: the bet ids of its outcome (A), of the red weapon (B) and of the blue weapon (C). */
export interface DuelRoundRecord {
  issue: string;
  playConfigA: number;
  playConfigB: number;
  playConfigC: number;
}

export interface OwnDuelRecord extends DuelRoundRecord {
  id: number;
  startTime?: string;
}

export interface DuelHistory {
  abyssDuelGameConfigs?: DuelRoundRecord[];
  /** By bet id: for how many rounds it has not won. */
  missedValue?: number[];
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetAbyssHistoryInfo: { reply: DuelHistory | undefined };
    GetDuelSelfFigthHistory: { body: { count: number; page: number }; reply: OwnDuelRecord[] };
    /** The ids that the player has bet on in a round. */
    GetDuelSelfFigthDetail: { body: { issue: string }; reply: number[] };
  }
}
