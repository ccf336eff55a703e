import type { MailRecord } from '#src/features/lobby/mail/endpoints.ts';
import type { Items } from '../kit/player.ts';

/** The first mail in every mailbox. */
export const welcomeMail = {
  title: '欢迎来到渔场',
  content:
    '亲爱的船长：\n欢迎出海！随信附上一份小礼物，祝您满载而归。\n排行榜奖励、好友的礼物和留言也会寄到这里。',
  attachment: { coin: 2000, locate: 2, freeze: 2 } satisfies Items,
};

/** Devices remember a read notice by its id, so a new text needs a new id. */
export const notices: MailRecord[] = [
  {
    id: 1,
    title: '新手指南',
    content:
      '点击海面即可开炮，捕获的鱼按<color=#ff5400>鱼的倍数 × 炮倍</color>奖励金币。\n用钻石解锁更高的炮倍，就能进入更多渔场。\n金币用完时，每天可以领取几次救济金。',
    createTime: '2024-01-01 10:00:00',
  },
  {
    id: 2,
    title: '聊天须知',
    content:
      '请文明聊天。多次发送含有敏感字的内容会被<color=#ff5400>暂时禁言</color>。\n在聊天中点击其他玩家的头像，可以给对方留言。',
    createTime: '2024-03-01 10:00:00',
  },
  {
    id: 3,
    title: '本服说明',
    content:
      '这是本地服务器，<color=#ff5400>不涉及真实资金</color>。\n充值不会扣款；兑换和提现只生成记录，不会发放话费、现金或实物。',
    createTime: '2023-12-01 10:00:00',
  },
];
