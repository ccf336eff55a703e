import type { Items } from '../kit/player.ts';

interface Level {
  /** The cost of unlocking the level, and its reward. */
  jewel: number;
  coin: number;
  /** Granted on unlocking the next level. */
  box?: Box;
}

export interface Box {
  /** 1: a gift box; 2: a warhead, which is aimed at once; 3: a cannon skin. */
  kind: 1 | 2 | 3;
  name: string;
  /** How many times the usual reward it holds. Empty for a warhead or a skin. */
  caption: string;
  picture: string;
  /** The number of its picture when it is open. */
  opened: number;
  items: Items;
  skinId?: number;
}

const box =
  (name: string, caption: string, picture: string, opened: number) =>
  (items: Items): Box => ({
    kind: 1,
    name,
    caption,
    picture,
    opened,
    items,
  });
const woodenBox = box('木宝箱', '2倍奖励', 'chest-wood', 1);
const silverBox = box('白银宝箱', '5倍奖励', 'chest-silver', 2);
const goldenBox = box('黄金宝箱', '10倍奖励', 'chest-gold', 3);
const warheadBox: Box = { ...box('初级弹头', '', 'warheadChuJi', 1)({ warheadChuJi: 1 }), kind: 2 };
/** The client always offers this skin for a box of kind 3. */
const skinBox: Box = { ...box('破浪先锋', '', 'cannonSkinCard', 1)({}), kind: 3, skinId: 5004 };

/** The cannon's levels, in their order. */
export const cannonLevels: Record<number, Level> = {
  5: { jewel: 0, coin: 0 },
  10: { jewel: 0, coin: 0 },
  20: { jewel: 5, coin: 2000 },
  30: { jewel: 8, coin: 2000 },
  40: { jewel: 10, coin: 3000, box: woodenBox({ freeze: 5, locate: 5 }) },
  50: { jewel: 15, coin: 5000 },
  60: { jewel: 20, coin: 5000, box: warheadBox },
  70: { jewel: 25, coin: 5000 },
  80: { jewel: 30, coin: 6000, box: skinBox },
  90: { jewel: 35, coin: 8000, box: woodenBox({ crazyFree: 2, cloneFree: 2 }) },
  100: { jewel: 40, coin: 20_000 },
  200: { jewel: 50, coin: 25_000 },
  300: { jewel: 60, coin: 30_000 },
  400: { jewel: 80, coin: 40_000, box: silverBox({ locate: 10, freeze: 10, crazyFree: 3 }) },
  500: { jewel: 100, coin: 50_000 },
  600: { jewel: 120, coin: 60_000 },
  700: { jewel: 140, coin: 70_000 },
  800: { jewel: 160, coin: 80_000 },
  900: { jewel: 180, coin: 90_000, box: silverBox({ locate: 20, freeze: 20, cloneFree: 5 }) },
  1000: { jewel: 200, coin: 100_000 },
  2000: { jewel: 250, coin: 120_000 },
  3000: { jewel: 300, coin: 150_000 },
  4000: { jewel: 350, coin: 170_000, box: silverBox({ warheadChuJi: 1, freeze: 20 }) },
  5000: { jewel: 400, coin: 200_000 },
  6000: { jewel: 450, coin: 220_000 },
  7000: { jewel: 500, coin: 250_000 },
  8000: { jewel: 550, coin: 270_000 },
  9000: { jewel: 600, coin: 300_000, box: goldenBox({ warhead1: 1, locate: 50, freeze: 50 }) },
  10000: { jewel: 800, coin: 400_000 },
  20000: { jewel: 1000, coin: 500_000 },
  30000: { jewel: 1200, coin: 600_000 },
  40000: { jewel: 1400, coin: 700_000, box: goldenBox({ warhead2: 1, crazyFree: 10 }) },
  50000: { jewel: 1600, coin: 800_000 },
  60000: { jewel: 1800, coin: 900_000 },
  70000: { jewel: 2000, coin: 1_000_000 },
  80000: { jewel: 2200, coin: 1_100_000 },
  90000: { jewel: 2500, coin: 1_200_000, box: goldenBox({ warhead3: 1, cloneFree: 10 }) },
  100000: { jewel: 3000, coin: 1_500_000 },
};

/** The pearl room has two levels of its own, open to everybody who may enter it. */
export const pearlLevels = [10_000, 20_000];

/** The lowest cannon level that may use warheads. */
export const warheadLevel = 10;
