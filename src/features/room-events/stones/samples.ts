/*
 * Opens the treasure popups with invented data, so that they can be looked at without playing for
 * them.
 */
import type { Samples } from '#src/dev/samples.ts';
import { PagedListView } from '#ui';
import type { TreasureKey } from './endpoints.ts';

/**
 * Five keys of one issue, with vouchers 10027 down to 10023 and each of the statuses 0, 1 and 2.
 */
const keys = [0, 0, 2, 1, 1].map(
  (voucherStatus, index): TreasureKey => ({
    voucherStatus,
    issue: 128,
    voucher: 10_027 - index,
    createTime: '2025-12-28 20:45:00',
  }),
);

export default {
  TreasuresMyKeyPop: (pop) => pop.nextFrame(() => pop.node.getComponentsBelow(PagedListView)[0]!.show(keys)),
  TreasuresPop: (pop) => pop.init(1_768_800),
  TreasuresRulePop: (pop) => pop.init(1),
  TreasuresAwardPop: (pop) =>
    pop.init({
      userId: 900_001,
      userName: '深海船长纵横四海八荒无人',
      awardDesc: '2:2000000',
      voucherNum: 10_027,
      issueNum: 12,
      rewardsPoolNumber: 0,
    }),
} satisfies Samples;
