/** One of today's matches. During a play it is the scene manager's `roomData`. */
export interface MatchEntry {
  matchId: number;
  /** 1 is the daily match, 2 the grand match, 3 the warhead storm. */
  matchType: number;
  roomId: number;
  /** Times of the server's day, such as "08:30". */
  matchStartTime: string;
  matchSignEndTime: string;
  matchEndTime: string;
  /** A kind and a value: "1,100" requires cannon level 100. */
  signConditon?: string;
  /** 1 while the player has an unfinished play, to which they may return without paying. */
  signMark?: number;
  batteryRate?: string;
}

export interface ArenaConfig {
  batteryRate: string;
  matchList: MatchEntry[];
}

/** Ranks that share a prize. An award is an item id and an amount, joined by ":". */
export interface RankBand {
  startRank: number;
  endRank: number;
  userName?: string;
  /** The score; absent while nobody holds the rank. */
  integral?: number;
  award: string;
}

export interface WeekChampion {
  userName: string;
  integral: number;
  award: string;
}

export interface ArenaRank {
  ranks: RankBand[];
  selfRank?: number;
  integral?: number;
  award?: string;
  /** Only in the grand match. */
  selfWeekRank?: number;
  weekIntegral?: number;
  weekChampion?: WeekChampion;
  /** Only in a previous ranking, in seconds since 1970. */
  dailyRankDate?: number;
  weekRankStartDate?: number;
  weekRankDate?: number;
}

/** What decides the price of the player's next play. */
export interface PlayTerms {
  joinCount: number;
  freeCount: number;
  /** Below 0: unlimited. */
  matchCount: number;
  /** The fee, in coins despite its name. */
  needDiamond: number;
  /** How many more tickets may be used today. */
  residueTicket?: number;
  /** The next play's score bonus, in percent. */
  repeatChallengeRate?: number;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetArenaRoomInfo: { reply: ArenaConfig };
    GetArenaRank: { body: { matchId: number }; reply: { info: ArenaRank & PlayTerms } };
    GetArenaBeforeRank: { body: { matchId: number }; reply: { info: ArenaRank } };
  }
}

declare module '#src/platform/rooms/scene-manager.ts' {
  interface RoomData extends Partial<Pick<MatchEntry, 'matchId' | 'matchSignEndTime' | 'matchEndTime'>> {}
}
