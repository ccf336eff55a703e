import { gx } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

/** In a room, the crystal menu has loaded the balances before a popup opens. */
const loadBalances = () => gx.account.crystalConfig.refreshCrystalInfo();

export default {
  CrystalExchangeListPop: loadBalances,
  CrystalExchangePop(pop) {
    loadBalances();
    pop.init(1);
  },
} satisfies Samples;
