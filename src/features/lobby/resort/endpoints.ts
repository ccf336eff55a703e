/** A small game on a web page of its own. */
export interface ResortGame {
  /** The address of its picture. */
  icon: string;
  /** The game's name, for when its picture doesn't include it. */
  name?: string;
  address: string;
  enterMinCoin?: number;
  /** Pairs such as "min_score:300", joined by ",". */
  extraParam?: string;
  /** Anything but 0 for a vertical page. */
  displayMode: number;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetResortList: { reply: ResortGame[] };
  }
}
