export interface DrawPrize {
  id: number;
  /** In the unit that players see. */
  count: number;
}

/** Award fish caught, and pool points. */
export interface DrawCondition {
  kill: number;
  score: number;
}

/** A level of the draw, with the condition that unlocks it. */
export interface DrawLevel extends DrawCondition {
  type: number;
  desc?: string;
  props: DrawPrize[];
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** Lowest first. */
    GetFreeDrawLists: { reply: DrawLevel[] };
    GetDrawCondition: { reply: DrawCondition };
    GetDrawReward: { body: { type: number }; reply: { award: DrawPrize } };
  }
}
