/*
 * Shows a room's shared pot as one or two tabs: the players' shares and, for some pots, the
 * firepower ranking. init picks the tabs from the pot's rank mark. Each tab is a ranking list that
 * asks the server for its rows through the common request builder and turns the reply into rows
 * plus the player's own line. The lists keep a reference to themselves, because their callbacks
 * change headings or buttons after loading.
 */
import { Component, having, type Size, Sprite, screen } from '#engine';
import { gx, Linker, Popup } from '#framework';
import {
  FeatureFrame,
  fromReply,
  Glory,
  HelpButton,
  itemAmount,
  parseAwards,
  type RankColumn,
  RankDay,
  type RankEntry,
  RankingList,
  type RankingView,
  rankColumns,
  Sway,
  TabbedPages,
  type TabPage,
  usualRankColumns,
} from '#ui';
import { PrizeAmount } from '../prize-amount.tsx';
import { FIREPOWER_PLACES, firepowerRows } from './firepower.ts';

const ROW_HEIGHT = 68;
const SHARE_TITLES = { [RankDay.today]: '当前可瓜分奖励', [RankDay.yesterday]: '已瓜分奖励' };
/**
 * setHeading finds the column by this first title, even after the heading has been changed for the
 * last period.
 */
const SHARE_COLUMN = SHARE_TITLES[RankDay.today];

/**
 * The room id is read anew for every request, so the lists follow the room that the player is in
 * at that moment.
 */
const request = (pageNum: number, pageCount: number, type: number) => ({
  pageCount,
  pageNum,
  roomId: gx.account.roomConfig.enterRoomId,
  type,
});

/**
 * Sits 56 left of and 32 below the list's top right corner: in a list 800 wide, x is 344.
 * SharePotPower looks the button up by the name "rule".
 */
const RuleButton = ({ width, height, ...rest }: Size & { click: () => void; active?: boolean }) => (
  <HelpButton name="rule" x={width / 2 - 56} y={height / 2 - 32} {...rest} />
);

/** Everybody's share of this period's pot, or of the last one. */
function SharePotPrize(size: Size) {
  let ranking: RankingView<RankEntry>;
  const columns: RankColumn<RankEntry>[] = [
    rankColumns.rank(),
    rankColumns.name(),
    {
      title: SHARE_COLUMN,
      share: 2,
      cell: ({ award }) => {
        // An award that isn't a string, or holds no prize, leaves the cell empty.
        const [prize] = typeof award === 'string' ? parseAwards(award) : [];
        return prize && <PrizeAmount prize={prize} style="plain" />;
      },
      // Reads the list's day when the line is drawn, so its words match the period on show.
      own: ({ score }) => `${SHARE_TITLES[ranking.day]}：${score}`,
    },
  ];
  return (
    <RankingList<RankEntry>
      {...size}
      ref={(it) => {
        ranking = it;
      }}
      days={['本期奖励', '上期奖励']}
      onDay={(period) => ranking.setHeading(SHARE_COLUMN, SHARE_TITLES[period])}
      pageSize={8}
      rowHeight={ROW_HEIGHT}
      columns={columns}
      load={(...page) =>
        fromReply(Linker('GetPoolAward', request(...page)), ({ rank, selfRank, selfAward }) => {
          // The own share is the amount of the first prize, or 0 if there is none.
          const [prize] = parseAwards(selfAward);
          return { rows: rank, own: { rank: selfRank, score: prize ? itemAmount(prize) : 0 } };
        })
      }
    >
      <RuleButton {...size} click={() => Popup('SharePotPrizeRulePop').show()} />
    </RankingList>
  );
}

/** Who has fired the most coins today, or yesterday. */
function SharePotPower(size: Size) {
  let ranking: RankingView<RankEntry>;
  // Kept outside the reply handler because the button's click reads it later.
  let ruleUrl = '';
  return (
    <RankingList<RankEntry>
      {...size}
      ref={(it) => {
        ranking = it;
      }}
      days={['当日排行', '昨日排行']}
      rowHeight={ROW_HEIGHT}
      columns={usualRankColumns('当前火力值')}
      load={(page, _, day) =>
        fromReply(Linker('GetPoolRank', request(page, FIREPOWER_PLACES, day)), (reply) => {
          ruleUrl = reply.rule ?? '';
          // The button starts hidden and shows only while the latest reply has a rule address.
          ranking.node.find('rule')!.active = ruleUrl !== '';
          const award = parseAwards(reply.selfAward).slice(0, 2);
          return { rows: firepowerRows(reply), own: { rank: reply.selfRank, score: reply.selfScore, award } };
        })
      }
    >
      <RuleButton
        {...size}
        active={false}
        click={() => Popup('WideRulePop').show((pop) => pop.init(ruleUrl))}
      />
    </RankingList>
  );
}

const SHARES: TabPage = { title: '获奖详情', page: (size) => <SharePotPrize {...size} /> };
const FIREPOWER: TabPage = { title: '火力排行', page: (size) => <SharePotPower {...size} /> };

/** The shares of a room's pot, and its firepower ranking. */
export class SharePotPop extends Component {
  readonly outsideClose = false;
  tabs!: TabbedPages;

  init(rankMark: number) {
    // Only a mark of exactly 1 adds the ranking; 0 or another number leaves the shares alone.
    this.tabs.setPages(rankMark === 1 ? [SHARES, FIREPOWER] : [SHARES]);
  }
}

export default screen(SharePotPop, (_, part) => (
  <FeatureFrame look="royal" title="全民瓜分" width={1080} height={660} y={-14}>
    <Glory size={290} x={-408} y={-150} />
    <Sprite
      picture="coins-4"
      width={190}
      height={190}
      x={-408}
      y={-150}
      also={having(Sway, { y: 6, seconds: 3 })}
    />
    <TabbedPages ref={part.tabs} vertical width={1016} height={562} y={-14} />
  </FeatureFrame>
));
