import type { Items } from '../kit/player.ts';

export const rain = {
  /** A rain starts at every multiple of this on the clock. */
  everyMinutes: 10,
  /** No rain starts in the first minutes of a new account, so as not to overwhelm the player. */
  quietMinutes: 5,
  seconds: 18,
  packets: 50,
  /** What a packet holds, and its weight in the draw. Cash is counted in fen. */
  contents: [
    [{}, 30],
    [{ coin: 88 }, 35],
    [{ coin: 188 }, 18],
    [{ coin: 888 }, 4],
    [{ redPacket: 1 }, 6],
    [{ redPacket: 8 }, 1],
    [{ jewel: 1 }, 4],
    [{ locate: 1 }, 2],
  ] satisfies [Items, number][],
};
