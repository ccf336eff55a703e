/*
 * Supplies sample arguments for four popups; the piggy bank rules and the fund request theirs
 * before init is called.
 */
import { Linker } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

export default {
  VipTips: (pop) => pop.init(2, 'clone'),
  VipCardPop: (pop) => pop.init('month'),
  PiggyBankRulePop: (pop) => Linker('GetMoneyLimit').request((limits) => pop.init(limits), 'ignore'),
  SuperFundPop: (pop) => Linker('GetSuperFundInfo').request((info = {}) => pop.init(info), 'ignore'),
} satisfies Samples;
