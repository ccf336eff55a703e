/*
 * Opens two shop popups with sample data during development.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  ExchangeShopPop: (pop) => pop.setFirstSate(),
  CrystalExchangeTip: (pop) => pop.init({ id: 7, normalExchange: '3,50', crystalNum: 150 }),
} satisfies Samples;
