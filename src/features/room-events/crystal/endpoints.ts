/** The prize of some places in the hunter ranking. */
export interface HunterTier {
  id: number;
  rankIndexStart: number;
  rankIndexEnd: number;
  /** A lower score wins nothing. */
  scoreMin: number;
  /** As in "2:5000,3:10". */
  award: string;
}

declare module '#src/platform/account/configuration.ts' {
  interface UserConfig {
    RankScoreAwards?: HunterTier[];
  }
}
