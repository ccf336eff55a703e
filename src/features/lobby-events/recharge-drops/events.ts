import { defineEvent } from '#engine';

/** Sent on the bus when a payment has dropped medium scratch cards, with the yuan paid towards the next one. */
export const FRESH_SUPER_INFO = defineEvent<{ addNum: number; restGress: number }>('fresh_super_info');

/** Sent on the bus after a payment, with the yuan paid towards the next rich-man coin and the coins owned. */
export const CHARGE_PROGRESS_CHANGE = defineEvent<{ curProgress: number; userCoin: number }>(
  'CHARGE_PROGRESS_CHANGE',
);
