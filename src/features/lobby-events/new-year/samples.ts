/*
 * Fills the event's popups for the development samples, with the activity and the first word taken
 * from the account's configuration.
 */
import { gx, Linker } from '#framework';
import type { Samples } from '#src/dev/samples.ts';
import type { NewYearInfo } from './endpoints.ts';

const config = () => gx.account.initConfig.wordTagInitConfig!;
const withInfo = (use: (info: NewYearInfo) => void) =>
  Linker('GetNewYearInfo', { activityId: config().activityId }).request(use, 'ignore');

export default {
  SpringFestiveAnim(card) {
    card.initSpringText({ propId: config().words[0]!, propNum: 4 });
    // Plays the clip without initAnimView, so the word neither shrinks nor flies off at the end.
    card.clips.play('SpringFestiveAnim2');
  },
  NewYearRulePop: (pop) => withInfo(({ rule }) => pop.init(rule)),
  ReceiveSpringWordPop: (pop) =>
    withInfo((info) => {
      const wordTag = config().words[0]!;
      Linker('GetNewWordConfig', { tagId: wordTag }).request((ways) => {
        // Has to come before initItem, which adds no rows without the info.
        pop.init(info, { wordTag, wordName: '', wordNum: 2 });
        pop.initItem(ways);
        pop.onMoveAnim('down');
      }, 'ignore');
    }),
} satisfies Samples;
