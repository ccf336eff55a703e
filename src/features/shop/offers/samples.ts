/*
 * Gives popups of the offers sample content for development, keyed by popup name; each entry calls
 * the popup's own method with fixed values, such as a countdown text or a room.
 */
import { ROOM } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

/**
 * Of the awards below, only 免费影分身 relies on the default type 2.
 */
const award = (awardsName: string, awardsImage: string, awardsNum: number, awardsType = 2) => ({
  awardsName,
  awardsImage,
  awardsNum,
  awardsType,
});

export default {
  CalabashPop: (pop) =>
    pop.initData([
      {
        bizId: 'calabash-5',
        name: '5级葫芦礼包',
        level: 5,
        price: 128,
        cornerDesc: 358,
        awardsList: [
          award('金币', 'coin', 2_560_000, 1),
          award('钻石', 'jewel', 420, 0),
          award('免费影分身', 'clone', 15),
          award('话费', 'cardHF', 20, 10),
        ],
      },
    ]),
  ChanceGiftPop: (pop) => pop.updateCountdown('28:45'),
  GameChargePop: (pop) => pop.init(ROOM.stone),
  UpToOneHundredPop: (pop) => pop.init('room4'),
  NewerMultiGiftPop: (pop) => pop.init(),
  NewerMultiFailPop: (pop) => pop.init({ bizId: 'multiplier-gift-1', name: '', price: 6, maxMulti: 5 }),
} satisfies Samples;
