/*
 * Fills the prize list with sample records, so that it can be shown without a request. The rows
 * cover the waiting, audit and sent states, and the two sent ones differ in their prize type.
 */
import type { Samples } from '#src/dev/samples.ts';
import { PRIZE_TYPES, RECEIVE_STATUS } from '#src/platform/prize-types.ts';

const { WAIT, AUDITING, SEND } = RECEIVE_STATUS;
const prizes = [
  ['拍照手机', PRIZE_TYPES.goods, WAIT],
  ['30元话费', PRIZE_TYPES.phoneCredit, AUDITING],
  ['50元京东卡', PRIZE_TYPES.shoppingCard, SEND],
  ['1元红包', PRIZE_TYPES.cash, SEND],
] as const;

export default {
  // The index serves as the id, from 0 to 3.
  RecordAward: (pop) =>
    pop.list.show(
      prizes.map(([awardsName, awardsType, receiveStatus], id) => ({
        id,
        activityId: 0,
        createTime: '2025-03-08 12:00:00',
        receiverMobile: receiveStatus === WAIT ? undefined : '13800138000',
        receiveRemark: '卡号：20250308120000，请在一年内使用',
        awardsName,
        awardsType,
        receiveStatus,
      })),
    ),
} satisfies Samples;
