/*
 * Shows a ranking that fetches its own rows: the list calls `load` with a page index and a page
 * number, and `readRankReply` converts the reply to `GetRichManRank`. The class holds no state of
 * its own.
 */
import { Component, screen } from '#engine';
import { Linker } from '#framework';
import { FeatureFrame, fromReply, RankingList, rankColumns, readRankReply } from '#ui';
import { prizeColumn } from '../prize-column.tsx';

const PAGE_SIZE = 7;

/** The event's points ranking. */
export class RichManRankPop extends Component {
  readonly outsideClose = false;
}

export default screen(RichManRankPop, () => (
  <FeatureFrame look="royal" title="积分排行" width={940} height={640}>
    <RankingList
      width={860}
      height={540}
      y={-14}
      pageSize={PAGE_SIZE}
      columns={[rankColumns.rank(), rankColumns.name(), rankColumns.score(), prizeColumn]}
      load={(pageIdx, pageNum) =>
        fromReply(Linker('GetRichManRank', { pageIdx, pageNum, type: 1 }), readRankReply)
      }
    />
  </FeatureFrame>
));
