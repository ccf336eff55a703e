/*
 * Shows the daily rankings of the stone event, with a breakdown of the player's own lucky points
 * and a popup for the reward rules. `StoneRankPage` builds the layout and wires its callbacks to
 * `TreasuresRankList`, which holds the chosen kind and day and picks the request for each page. A
 * change of tab or day restarts the list: `onRestart` first resets what belongs to the previous
 * list, and `loadPage` then fills it again. The first page of a reply also brings the data behind
 * the two side buttons.
 */
import { CLICK, Component, easings, Label, type Node, type NodeProps, Sprite, scaleTo } from '#engine';
import { cutName, Linker, newBuryingPoint, Popup, Prefaber } from '#framework';
import type { PointsRankReply } from '#src/room/rankings/endpoints.ts';
import {
  FeatureFrame,
  fromReply,
  IconButton,
  type RankColumn,
  RankDay,
  RankingList,
  type RankingView,
  type RankPage,
  rankColumns,
  readRankReply,
  TabBar,
  text,
} from '#ui';
import type { LuckyRankReply, StoneRankEntry } from './endpoints.ts';
import { STONES } from './stone-config.ts';

/**
 * The kinds are the tab's index plus one, so they must follow the order of the tabs.
 */
const TOTAL = 1;
const LUCKY = 2;
const NAME_WIDTH = 10;

/** Truncates a name to a width of 10, where a Chinese character counts as two. Appends "..." at that width or more. */
export const shortName = (name: string) => cutName(name, NAME_WIDTH);

/**
 * Brings a reply about total points into the form of the list. A missing `rank` gives an empty
 * list, a row without an index gets rank 0, and only the first award of a row is kept.
 */
const readTotalReply = ({ rank = [], idx, integral, award }: PointsRankReply): RankPage<StoneRankEntry> => ({
  rows: rank.map((row) => ({
    rank: row.index ?? 0,
    userId: row.userId,
    userName: row.nickName,
    score: row.integral,
    addScore: row.addScore,
    award: row.propInfos?.slice(0, 1),
  })),
  own: { rank: idx, score: integral, award },
});

/** The daily rankings of stone points and of lucky points. */
export class TreasuresRankList extends Component {
  /**
   * Set by the `ref` in `StoneRankPage`, not by this class.
   */
  ranking!: RankingView<StoneRankEntry>;
  private kind = TOTAL;
  private day: RankDay = RankDay.today;
  private ruleUrl = '';
  private luck?: LuckyRankReply;

  override start() {
    Prefaber('RoomGiftButton')
      .attachTo(this.node.find('gift')!)
      .load((button) => {
        button.initForPop();
        this.listen(button.node, CLICK, () =>
          newBuryingPoint('A_VELQUIN0119000170', { tab: this.kind === TOTAL ? '积分总榜' : '幸运分榜' }),
        );
      });
  }

  loadPage(page: number, count: number, day: RankDay) {
    if (this.kind === LUCKY) {
      return fromReply(Linker('GetBoxLuckRank', { pageIdx: page, pageNum: count, type: day }), (reply) => {
        // The breakdown comes with the first page only. Without it `luck` stays undefined, and
        // `showLuckDesView` does nothing.
        if (page === 1 && reply.selfLuckyIntegral) this.luck = reply;
        return readRankReply(reply);
      });
    }
    const isToday = day === RankDay.today;
    return fromReply(
      Linker(isToday ? 'GetBoxTodayRank' : 'GetBoxYesterdayRank', { page, count }),
      (reply) => {
        // Only today's first page decides about the rule button. Yesterday's list leaves the
        // button and its address as they are.
        if (isToday && page === 1) {
          this.ruleUrl = reply.rule ?? '';
          this.node.find('ruleButton')!.active = this.ruleUrl !== '';
        }
        return readTotalReply(reply);
      },
    );
  }

  /**
   * The kind must be set before the restart, because both `onRestart` and `loadPage` read it.
   */
  onChangeTabClick(kind: number) {
    this.kind = kind;
    this.ranking.restart();
  }

  /** Runs whenever the list starts again, for another day or another kind. */
  onRestart(day: RankDay) {
    // Compared before `day` is overwritten, so a mere change of tab reports nothing.
    if (day !== this.day)
      newBuryingPoint(day === RankDay.today ? 'A_VELQUIN0119001068' : 'A_VELQUIN0119001069');
    this.day = day;
    // Otherwise yesterday's points would show as today's while the list loads.
    this.luck = undefined;
    this.node.find('luckButton')!.active = this.kind === LUCKY && day === RankDay.today;
    this.closeLuckPopView();
  }

  showRule() {
    Popup('WideRulePop').show((pop) => pop.init(this.ruleUrl));
  }

  showLuckDesView() {
    const { luck, luckView } = this;
    if (!luck) return;
    // One term for each stone in the order of `STONES`, with 0 for a missing one. Terms 0, 0 and
    // 30 with a `selfScore` of 30 read "0+0+30=30". The total is the server's and isn't added up
    // here.
    const terms = STONES.map(({ propId }) => luck.selfLuckyIntegral?.[propId] ?? 0);
    luckView.find('sum', Label)!.string = `${terms.join('+')}=${luck.selfScore ?? 0}`;
    luckView.active = true;
    // Starts from nothing each time, since the last opening has left the scale at 1.
    luckView.scale = 0;
    luckView.run(scaleTo(0.25, 1, easings.back.out));
  }

  /**
   * Also called by `onRestart`, so that an open breakdown doesn't outlive the list it belongs to.
   */
  closeLuckPopView() {
    this.luckView.active = false;
  }

  private get luckView(): Node {
    return this.node.find('luckView')!;
  }
}

const name = rankColumns.name();
const columns: RankColumn<StoneRankEntry>[] = [
  rankColumns.rank(),
  {
    ...name,
    // Rows with the user id 0 keep the standard name cell; all others get the shortened name.
    cell: (entry, at) => (entry.userId === 0 ? name.cell(entry, at) : shortName(entry.userName ?? '')),
  },
  rankColumns.score(),
  rankColumns.figure('积分加成', ({ addScore }) => addScore || ''),
  rankColumns.award(),
];

interface StoneRankPageProps extends NodeProps {
  width: number;
  height: number;
  /** The middle of the popup's side column, where the page's buttons stand. */
  sideX: number;
}

export function StoneRankPage({ sideX, ...rest }: StoneRankPageProps) {
  const { width, height } = rest;
  // Both are filled in by the refs below. The callbacks read `page` when they are called, so they
  // can be written before it exists.
  let page: TreasuresRankList;
  let ranking: RankingView<StoneRankEntry>;
  return (
    <TreasuresRankList
      {...rest}
      ref={(it) => {
        // Needs the inner list's `ref` to have run already; otherwise `ranking` would be passed on
        // as undefined.
        page = Object.assign(it, { ranking });
      }}
    >
      <RankingList<StoneRankEntry>
        {...{ width, height, columns }}
        ref={(it) => {
          ranking = it;
        }}
        days
        jump
        pageSize={10}
        rowHeight={68}
        load={(...request) => page.loadPage(...request)}
        onDay={(day) => page.onRestart(day)}
      />
      <TabBar
        tabs={['积分总榜', '幸运积分榜']}
        change={(index) => page.onChangeTabClick(index + 1)}
        width={400}
        x={width / 2 - 214}
        y={height / 2 - 32}
      />
      <node name="gift" x={sideX - 48} y={-116} />
      <IconButton
        name="luckButton"
        icon="draw-clover"
        caption="我的幸运"
        x={sideX + 48}
        y={-116}
        active={false}
        click={() => page.showLuckDesView()}
      />
      <IconButton
        name="ruleButton"
        icon="icon-rank"
        caption="奖励说明"
        x={sideX + 48}
        y={-226}
        active={false}
        click={() => page.showRule()}
      />
      <FeatureFrame
        name="luckView"
        look="jade"
        width={560}
        height={280}
        swallowsTouches
        active={false}
        onClose={() => page.closeLuckPopView()}
      >
        <Label {...text.heading} string="我的幸运积分:" size={30} y={80} />
        {STONES.map(({ picture }, index) => (
          <Sprite picture={picture} width={68} height={68} x={(index - 1) * 110} y={12} />
        ))}
        <Label {...text.gold} name="sum" size={40} y={-68} fit={480} />
      </FeatureFrame>
    </TreasuresRankList>
  );
}
