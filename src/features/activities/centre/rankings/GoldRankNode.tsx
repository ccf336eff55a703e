/*
 * Shows the paged ranking of one activity. `initUI` draws the heading and restarts the list, which
 * asks `loadPage` for its pages, and each reply is turned into rows plus the player's own entry.
 * The columns draw both: the rows through the shared cells, the own entry through the `own`
 * functions given here.
 */
import { Label, screen } from '#engine';
import { ActivityLinker } from '#framework';
import {
  AwardRow,
  fromReply,
  type RankColumn,
  RankingList,
  type RankingView,
  rankColumns,
  rankText,
  text,
} from '#ui';
import { ActivityPage, BELOW_BANNER, Hero, Icon, PageFrame, Slogan } from '../activity-page.tsx';
import type { ActivityRank } from '../endpoints.ts';

const PAGE_SIZE = 50;

/** The ranking of the coins fired during the activity. */
export class GoldRankNode extends ActivityPage {
  ranking!: RankingView<ActivityRank>;

  initUI() {
    this.showHeading();
    // The list has `autoLoad` off, so its first request waits for this call, when the activity's
    // id and type are in place for `loadPage` to read.
    this.ranking.restart();
  }

  loadPage(pageNum: number, pageCount: number) {
    const { activityId, activityType } = this;
    const link = ActivityLinker(4, { activityId, activityType, pageCount, pageNum }).showLoading(true);
    return fromReply(link, ({ rankAwardResponses, selfRank, selfAmount, award }) => ({
      rows: rankAwardResponses,
      own: { rank: selfRank, score: selfAmount, award },
    }));
  }
}

/**
 * The own entry reads across the columns: the rank column holds only its caption, and the rank
 * itself stands in the name column. Changing the order of these two would part the caption from
 * its value.
 */
const COLUMNS: RankColumn<ActivityRank>[] = [
  { ...rankColumns.rank('名次'), own: () => '我的排名:' },
  { ...rankColumns.name(), share: 1, own: ({ rank }) => rankText(rank) },
  { ...rankColumns.score('流水'), share: 1.5, own: ({ score }) => `开炮总金币:${score ?? 0}` },
  {
    ...rankColumns.award(),
    // The caption is anchored at its right edge, 72 to the left of the cell's centre, so a longer
    // text grows away from the awards.
    own: ({ award }) => (
      <node>
        <Label {...text.count} size={24} string="奖励:" anchorX={1} x={-72} />
        {award ? (
          <AwardRow awards={award} size={60} gap={8} width={136} />
        ) : (
          <Label {...text.count} size={24} string="暂无奖励" />
        )}
      </node>
    ),
  },
];

const art = [
  <Slogan string="开炮越多，名次越高，奖励越丰厚" />,
  <Hero size={120} x={220}>
    <Icon picture="coins-4" size={88} x={-88} y={-10} />
    <Icon picture="coins-2" size={80} x={84} y={-12} />
    <Icon picture="icon-rank" size={104} />
  </Hero>,
];

export default screen(GoldRankNode, (page, part) => (
  <PageFrame {...{ page, part, art }} color={0xc9481c}>
    <RankingList
      {...BELOW_BANNER}
      ref={part.ranking}
      autoLoad={false}
      pageSize={PAGE_SIZE}
      rowHeight={72}
      columns={COLUMNS}
      load={(pageNum, count) => page.loadPage(pageNum, count)}
    />
  </PageFrame>
));
