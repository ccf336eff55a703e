import { type FishKind, fishKinds } from '#src/room/fish/kinds.ts';
import type { Items } from '../kit/player.ts';

/** What magic crystals buy, by the offer's number. */
export const crystalOffers: Record<number, { crystals: number; items: Items }> = {
  1: { crystals: 100, items: { coin: 100_000, warheadChuJi: 1 } },
  2: { crystals: 300, items: { coin: 300_000, warhead1: 1 } },
  3: { crystals: 500, items: { coin: 500_000, cardHF: 20 } },
  4: { crystals: 1000, items: { coin: 950_000, warhead2: 1 } },
  5: { crystals: 3000, items: { coin: 3_000_000, warhead3: 1 } },
};

/** The chance of an offer's prize besides the coins. An exchange token makes it certain. */
export const crystalPrizeChance = 0.3;

/** How often a day crystals may be exchanged, by VIP level from 0 on. */
export const crystalExchanges = [1, 2, 3, 4, 5, 6, 8, 10, 12];

const handbookEntry = (kind: FishKind, text: string) => ({
  description: `${fishKinds[kind].name}：${text}`,
  rate: fishKinds[kind].value / 5,
});

/** The fish of the crystal room. */
export const crystalFish = [
  handbookEntry('fish_lvmojing', '最常见，也最好抓。'),
  handbookEntry('fish_lanmojing', '成群结队地游过。'),
  handbookEntry('fish_hongmojing', '喜欢躲在鱼群后面。'),
  handbookEntry('fish_randcrystal', '捕获之前，谁也不知道有多少。'),
  handbookEntry('fish_zimojing', '魔晶洞窟的首领。'),
];
