/*
 * Ranks players by the coins they fired and shows the player's own standing beside the list, for
 * the current or the last period. The ranking list drives the requests: it calls `load` for a
 * page, and the reply supplies its rows and, for page 1, the head. One reply holds both periods,
 * so the selected tab only decides which half is read. Changing the tab restarts the list, which
 * brings the head up to date as well.
 */
import { Component, Label, RichText, Sprite, screen } from '#engine';
import { ActivityLinker, gx, Popup } from '#framework';
import { ACTIVITY } from '#platform';
import {
  colors,
  FeatureFrame,
  fromReply,
  Glory,
  Panel,
  type RankEntry,
  RankingList,
  type RankingView,
  rankColumns,
  rankText,
  Sparkles,
  TabBar,
  text,
} from '#ui';
import { RuleButton } from '../../rule-button.tsx';
import { type Standing, StandingCard } from '../standing-card.tsx';
import type { RebateStandings } from './endpoints.ts';

const PAGE_SIZE = 10;
const EXPLANATION =
  '开炮消耗的金币将按比例返还，<b><color=#e0180a>玩的越多，返的越多!</color></b>奖励在活动结束后通过邮件发放';

/** The sea rebate: who fired how many coins, and what they get back. */
export class RebateRankPop extends Component {
  readonly outsideClose = false;
  tabs!: TabBar;
  period!: Label;
  own!: Standing;
  ranking!: RankingView<RankEntry>;

  load(pageNum: number, pageCount: number) {
    // Id 0 goes out when the account knows no such activity.
    const activityId = gx.account.getActivityIdByType(ACTIVITY.seaRebate) ?? 0;
    return fromReply(ActivityLinker(ACTIVITY.seaRebate, { pageCount, pageNum, activityId }), (reply) => {
      // Tab 0 is falsy and reads the reply itself; tab 1 reads `previous`, which may be absent.
      const standings = this.tabs.selected ? reply.previous : reply;
      // Later pages leave the head alone, as it belongs to the period and not to a page.
      if (pageNum === 1) this.showHead(standings);
      return { rows: standings?.rank };
    });
  }

  /**
   * The default `{}` covers an absent last period: the period label goes blank, the score shows 0
   * and the award is empty.
   */
  private showHead({ date, selfRank, selfScore = 0, selfAward = '' }: Partial<RebateStandings> = {}) {
    this.period.string = date ? `活动时间：${date}` : '';
    this.own.show({ '我的排名：': rankText(selfRank), '开炮总金币：': selfScore }, selfAward);
  }

  onRuleClick() {
    Popup('RebateRankRulePop').show();
  }
}

export default screen(RebateRankPop, (pop, part) => (
  <FeatureFrame look="ember" title="深海返利" width={1200} height={664} y={-16}>
    <node x={-428} y={124}>
      <Glory size={340} opacity={190} />
      <Sprite picture="lobby-sea-rebate" width={210} height={210} y={30} />
      <Sprite picture="coins-4" width={150} height={150} x={-64} y={-70} />
      <Sprite picture="coins-3" width={130} height={130} x={70} y={-78} />
      <Sparkles width={240} height={260} />
    </node>
    <StandingCard ref={part.own} height={190} x={-428} y={-144} maxAwards={2} />
    <TabBar
      ref={part.tabs}
      tabs={['本期排行', '上期排行']}
      width={360}
      x={-96}
      y={236}
      change={() => pop.ranking.restart()}
    />
    <Label {...text.count} ref={part.period} anchorX={1} x={562} y={236} fit={460} />
    <RankingList<RankEntry>
      ref={part.ranking}
      width={846}
      height={436}
      x={146}
      y={-22}
      footer={false}
      pageSize={PAGE_SIZE}
      load={(page, count) => pop.load(page, count)}
      columns={[
        rankColumns.rank('名次'),
        rankColumns.name(),
        rankColumns.score('流水'),
        rankColumns.award('奖励', 'X', 'wanTwoDecimals'),
      ]}
    />
    <Panel picture="paper" width={1136} height={54} y={-273}>
      <RichText {...text.paper} string={EXPLANATION} color={colors.brown} />
    </Panel>
    <RuleButton click={() => pop.onRuleClick()} />
  </FeatureFrame>
));
