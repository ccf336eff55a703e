/*
 * Prepares the invitation views for display; the rules are requested first, and a missing image
 * becomes an empty string.
 */
import { Linker } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

export default {
  GameShareEnterPwdPop: (pop) => pop.initType(true),
  GameSharePicturePop: (pop) => pop.initPicture(),
  ShareRecuitRule: (pop) =>
    Linker('GetGameRecruitConfig').request(({ rulesImg = '' }) => pop.initRule(rulesImg)),
  ShareRecruitInfo(node) {
    node.y = 0;
    node.children[0]!.scale = 1;
  },
} satisfies Samples;
