/*
 * Lists the pirate ranking page by page for a chosen day. RankingList asks loadPage for each page,
 * which turns the reply into rows for the list and, on the way, keeps the rule text that the help
 * button opens.
 */
import { CLICK, Component, type Node, screen } from '#engine';
import { Linker, newBuryingPoint, Popup } from '#framework';
import RoomGiftButton from '#src/room/menus/RoomGiftButton.tsx';
import { fromReply, HelpButton, RankDay, type RankEntry, RankingList, rankColumns, readRankReply } from '#ui';

type Row = RankEntry & { addScore?: number };

const columns = [
  rankColumns.rank(),
  rankColumns.name('昵称', 14),
  rankColumns.score(),
  rankColumns.figure<Row>('积分加成', ({ addScore }) => addScore || ''),
  rankColumns.award(),
];

/** The pirate points of today and yesterday. */
export class RankInfoLayer extends Component {
  ruleButton!: Node;
  private rule = '';

  /**
   * Pages count from 1. The rule is taken from the first page only, so a later page without one
   * neither clears the text nor hides its button.
   */
  loadPage(pageIdx: number, pageNum: number, type: RankDay) {
    return fromReply(Linker('GetPirateRank', { pageIdx, pageNum, type }), (reply) => {
      if (pageIdx === 1) {
        this.rule = reply.rule ?? '';
        this.ruleButton.active = this.rule !== '';
      }
      // Rows are copied with a missing rank set to 0, which gives the sort a number to compare and
      // puts such rows first.
      const rows = reply.rankAwardResponses?.map((row): Row => ({ ...row, rank: row.rank ?? 0 }));
      return readRankReply({ ...reply, rankAwardResponses: rows?.sort((a, b) => a.rank - b.rank) });
    });
  }

  onRuleClick() {
    newBuryingPoint('A_VELQUIN0120001076');
    Popup('WideRulePop').show((pop) => pop.init(this.rule));
  }
}

export const RankInfoPage = screen(RankInfoLayer, (layer, part) => (
  <node>
    <RankingList<Row>
      width={960}
      height={500}
      rowHeight={70}
      days
      jump
      pageSize={7}
      columns={columns}
      load={(page, count, day) => layer.loadPage(page, count, day)}
      onDay={(day) => day === RankDay.yesterday && newBuryingPoint('A_VELQUIN0120001075')}
    />
    <HelpButton
      nodeRef={part.ruleButton}
      name="rule"
      x={345}
      y={218}
      active={false}
      click={() => layer.onRuleClick()}
    />
    <RoomGiftButton
      x={432}
      y={224}
      scale={0.85}
      ref={(button) => {
        button.initForPop();
        button.node.on(CLICK, () => newBuryingPoint('A_VELQUIN0120000171'));
      }}
    />
  </node>
));
