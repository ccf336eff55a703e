/*
 * Fills popups and views with made-up content so that they can be opened on their own during
 * development. Entries are keyed by screen name and receive that screen's instance, and
 * `satisfies` checks the table without widening it.
 */
import { Linker } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

export default {
  GameShareEnterPwdPop: (pop) => pop.initType(true),
  GameSharePicturePop: (pop) => pop.initPicture(),
  ShareRecuitRule: (pop) =>
    Linker('GetGameRecruitConfig').request(({ rulesImg = '' } = {}) => pop.initRule(rulesImg), 'ignore'),
  GameShareAwardInfoPop(pop) {
    // The second record has no award, so both kinds of row are seen.
    pop.list.show([
      { createTime: '2025-03-08 20:15:42', invitationUserId: 100_238, award: '2:20000,1:5' },
      { createTime: '2025-03-07 09:03:10', invitationUserId: 100_197 },
    ]);
    pop.showHeadings(true);
  },
  ShareRecruitInfo({ list }) {
    list.show([
      { nikeName: '横扫七大洋的传奇捕鱼大王', redpacket: 12.8, masterCanHasRedPacket: true, vipLevel: 3 },
      { nikeName: '月光海豚', redpacket: 1, masterCanHasRedPacket: true, vipLevel: 0 },
      { nikeName: '东海老舵手', redpacket: 100, masterCanHasRedPacket: false, vipLevel: 5 },
    ]);
  },
} satisfies Samples;
