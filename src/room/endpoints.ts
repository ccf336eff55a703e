/** A cannon level on the growth path. */
export interface GrowUpRow {
  grade: number;
  /** True once it is unlocked. */
  lock?: boolean;
  /** Granted on reaching it. */
  coin: number;
  /** Present when a box is granted too; the three fields after it describe that box. */
  boxAward?: string;
  awardIcon?: string;
  /** Caption, name and kind, joined by ",". */
  awardRule?: string;
  awardDesc?: string;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** The next few cannon levels above `battery`. */
    CannonGrowUp: { body: { battery: number }; reply: GrowUpRow[] | undefined };
    /** Whether a player without coins gets help: how much, or what they must use up first. */
    CanReliveCoins: { reply: { mark: number; canRevive: number } };
  }
}
