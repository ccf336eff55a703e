/*
 * Opens three account popups with sample content, through the same init methods that the game
 * uses.
 */
import { gx } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

export default {
  ChangeUserAddr: (pop) => pop.init(false),
  UserSignaturePop(pop) {
    pop.initData({ headImg: '3', nickName: '横扫七大洋的传奇捕鱼大王', userId: 100_238 });
    pop.initItem({ message: '风浪越大，鱼越贵。每晚八点，珊瑚浅海等你来战！' });
  },
  // The awards appear from the callback, after the account's binding state has been asked for.
  PhoneBindPop: (pop) => gx.account.getAccountIsBind(() => pop.showAwards()),
} satisfies Samples;
