/*
 * Fills mail components with made-up data, under the name of each component.
 */
import type { Samples } from '#src/dev/samples.ts';
import { MailType } from './mail-rules.ts';
import { UserMailConfig } from './user-mail-config.ts';

const mail = {
  id: 1,
  title: '战力榜奖励',
  content: '恭喜您在昨日的战力榜中获得<color=#ff5400>第3名</color>！奖励已随信附上，请查收。',
  createTime: '2025-03-08 00:00:05',
  attachment: '2:50000,1:20,3:55,62:150',
};

export default {
  // This mailbox is new and not loaded, so its lists are empty and `mail` is in none of them.
  MailRewardPop: (pop) =>
    pop.init(mail, { mailbox: new UserMailConfig(), folder: { type: MailType.system }, delete() {} }),
  MailDeleteConfirmPop: (pop) => pop.init('确认删除所有已读邮件？'),
  LeaveMessagePop: (pop) => pop.initData({ roleId: 900_001 }),
  NoticeContent: (notices) => notices.initData([mail]),
} satisfies Samples;
