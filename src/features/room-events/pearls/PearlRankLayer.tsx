import { Component, screen } from '#engine';
import { Linker } from '#framework';
import { fromReply, RankDay, RankingList, usualRankColumns } from '#ui';

/** A ranking for the pearl room. No screen opens it at present, and it has no endpoint of its own. */
export class PearlRankLayer extends Component {
  loadPage(pageIdx: number, pageNum: number) {
    return fromReply(Linker('GetPirateRank', { pageIdx, pageNum, type: RankDay.today }), (reply) => {
      const rows = reply.rankAwardResponses?.map((row) => ({ ...row, rank: row.rank ?? 0 }));
      return { rows: rows?.sort((a, b) => a.rank - b.rank) };
    });
  }
}

export default screen(PearlRankLayer, (layer) => (
  <node>
    <RankingList
      width={860}
      height={520}
      footer={false}
      pageSize={6}
      columns={usualRankColumns()}
      load={(page, count) => layer.loadPage(page, count)}
    />
  </node>
));
