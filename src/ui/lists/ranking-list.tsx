import { build, Component, Label, type Node } from '#engine';
import { gx, sliceName } from '#framework';
import type { AmountStyle } from '../amounts.ts';
import { AwardRow, type Awards } from '../kit/award-row.tsx';
import { RankSign } from '../kit/cells.tsx';
import { TabBar } from '../kit/tabs.tsx';
import { spacing, TOUCH_SIZE, text } from '../theme.ts';
import ListViewButtons, { type ListViewButtons as JumpButton } from './ListViewButtons.tsx';
import type { Page, PagedListView } from './paged-list.tsx';
import { type Loadable, toPending } from './pending.ts';
import {
  type Cell,
  type Column,
  RecordList,
  type RecordListProps,
  RecordRow,
  rowWidthIn,
} from './record-list.tsx';

/** A ranking row as most endpoints send it. Rows of other endpoints are mapped to this. */
export interface RankEntry {
  rank: number;
  /** 0 marks a vacant place. */
  userId?: number;
  userName?: string;
  score?: number;
  award?: Awards;
}

/** The player's own standing. Without a rank of 1 or more they are not ranked. */
type OwnRank = Partial<Pick<RankEntry, 'rank' | 'score' | 'award'>>;

export interface RankPage<Entry> {
  rows: Page<Entry>;
  /** Read from the first page. Without it the footer is hidden. */
  own?: OwnRank;
  /** The player's place for the jump button, on a page without `own`. */
  ownRank?: number;
}

export interface RankColumn<Entry> extends Column<Entry> {
  /** What the footer shows in this column. */
  own?: (own: OwnRank, at: { width: number }) => Cell;
}

/** The values that the servers use. */
export const RankDay = { today: 1, yesterday: 2 } as const;
export type RankDay = (typeof RankDay)[keyof typeof RankDay];

const ROW_HEIGHT = 76;
const AWARD_SIZE = 64;
const VACANT_COLOR = 0xffff33;
export const UNRANKED = '未上榜';

/** The player's place as a text. Servers send 0, less or nothing for a player without one. */
export const rankText = (rank?: number | string) => (Number(rank) > 0 ? String(rank) : UNRANKED);

const isVacant = ({ userId }: RankEntry) => userId === 0;

const awardRow = (awards: Awards | undefined, width: number, prefix: string, amountStyle: AmountStyle) =>
  awards?.length ? (
    <AwardRow {...{ awards, width, prefix, amountStyle }} size={AWARD_SIZE} gap={spacing.small} y={1} />
  ) : undefined;

/** The common ranking columns. They can be mixed with custom `RankColumn`s. */
export const rankColumns = {
  rank: (title = '排名'): RankColumn<Pick<RankEntry, 'rank'>> => ({
    title,
    share: 0.7,
    cell: ({ rank }) => <RankSign rank={rank} />,
    own: ({ rank = 0 }) => (rank > 0 ? <RankSign rank={rank} /> : UNRANKED),
  }),

  name: (title = '昵称', nameWidth = 9): RankColumn<RankEntry> => ({
    title,
    share: 1.3,
    cell: (entry) =>
      isVacant(entry) ? (
        <Label {...text.count} size={24} string="虚位以待" color={VACANT_COLOR} />
      ) : (
        sliceName(entry.userName, nameWidth)
      ),
    own: () => '我的排名',
  }),

  score: (title = '积分'): RankColumn<RankEntry> => ({
    title,
    cell: (entry) => (isVacant(entry) ? '--' : (entry.score ?? 0)),
    own: ({ score }) => score ?? 0,
  }),

  /** An additional value column, such as a bonus. */
  figure: <Entry extends RankEntry>(title: string, read: (entry: Entry) => Cell): RankColumn<Entry> => ({
    title,
    cell: (entry) => (isVacant(entry) ? '--' : read(entry)),
  }),

  award: (title = '奖励', prefix = 'X', style: AmountStyle = 'wan'): RankColumn<RankEntry> => ({
    title,
    share: 1.3,
    cell: ({ award }, { width }) => awardRow(award, width, prefix, style),
    own: ({ award }, { width }) => awardRow(award, width, prefix, style) ?? '暂无奖励',
  }),
};

/** Rank, name, score and award. */
export const usualRankColumns = (scoreTitle?: string) => [
  rankColumns.rank(),
  rankColumns.name(),
  rankColumns.score(scoreTitle),
  rankColumns.award(),
];

/** What most ranking endpoints respond with. */
export interface RankReply<Entry = RankEntry> {
  rankAwardResponses?: Entry[];
  selfRank?: number;
  selfScore?: number;
  selfAward?: string;
}

/** Reads a `RankReply`: `fromReply(Linker(…), readRankReply)`. */
export const readRankReply = <Entry,>(reply: RankReply<Entry>): RankPage<Entry> => ({
  rows: reply.rankAwardResponses,
  own: { rank: reply.selfRank, score: reply.selfScore, award: reply.selfAward },
});

/** Controls a `RankingList`. */
export class RankingView<Entry> extends Component {
  list!: PagedListView<Entry>;
  /** The selected day. */
  day: RankDay = RankDay.today;
  columns: readonly RankColumn<Entry>[] = [];
  footer!: Node;
  dayTabs?: TabBar;
  jump?: JumpButton;
  onDay?: (day: RankDay) => void;

  /** Loads the ranking from its first page, for another day if one is given. The day tabs follow. */
  restart(day = this.day) {
    this.day = day;
    if (this.dayTabs) this.dayTabs.selected = day - 1;
    this.jump?.resetStatus();
    if (this.jump) this.jump.node.active = false;
    this.footer.destroyChildren();
    this.onDay?.(day);
    this.list.restart();
  }

  /** Changes a column's heading. The column is identified by its original title. */
  setHeading(title: string, heading: string) {
    this.list.node.parent!.find(`headings/${title}`, Label)!.string = heading;
  }

  /** Fills the footer and sets the jump button's target. */
  showFirstPage({ rows = [], own, ownRank = 0 }: RankPage<Entry>) {
    const { footer, jump, list } = this;
    footer.destroyChildren();
    if (own) {
      const columns = this.columns.map(({ title, share, own: cell = () => '' }) => ({ title, share, cell }));
      const { width, height } = footer;
      footer.addChild(build(<RecordRow name="own" marked {...{ columns, width, height }} entry={own} />));
    }
    if (!jump) return;
    const rank = own?.rank ?? ownRank;
    const inView = Math.floor(list.node.height / list.view.ITEM_HEIGHT);
    jump.scroller = list.view;
    jump.node.active = rows.length > inView && (rank < 1 || rank > inView);
    jump.initView(rank, inView);
  }
}

interface RankingListProps<Entry> extends Omit<RecordListProps<Entry>, 'load' | 'columns' | 'ref'> {
  load: (page: number, count: number, day: RankDay) => Loadable<RankPage<Entry> | undefined>;
  columns: readonly RankColumn<Entry>[];
  /** Adds tabs for today and yesterday at the top left. Pass two texts to rename them. */
  days?: boolean | [today: string, yesterday: string];
  /** Runs on every `restart`, including those caused by a day tab. */
  onDay?: (day: RankDay) => void;
  /** Adds the button that jumps to the player's own row. */
  jump?: boolean;
  /** False removes the footer with the player's own rank. */
  footer?: boolean;
  ref?: (it: RankingView<Entry>) => void;
}

/**
 * A ranking: column headings, paged rows, and the player's own rank below.
 *
 * ```tsx
 * <RankingList
 *   width={860}
 *   height={520}
 *   days
 *   pageSize={10}
 *   columns={usualRankColumns('积分')}
 *   load={(pageIdx, pageNum, type) =>
 *     fromReply(Linker('GetFishRankDetail', { rankId, pageIdx, pageNum, type }), readRankReply)
 *   }
 * />
 * ```
 */
export function RankingList<Entry extends Pick<RankEntry, 'userId' | 'rank'>>(
  props: RankingListProps<Entry>,
) {
  const { load, columns, days, onDay, jump, footer = true, ref, children, ...rest } = props;
  const {
    pageSize,
    limit,
    autoLoad,
    empty = '暂无排行',
    rowHeight = ROW_HEIGHT,
    marked,
    onRow,
    ...place
  } = rest;
  const { width, height } = place;
  const above = days ? TOUCH_SIZE + spacing.small : 0;
  const below = footer ? rowHeight + spacing.small : 0;
  const parts: Partial<RankingView<Entry>> = { columns, onDay };
  let ranking: RankingView<Entry>;

  const loadRows = (page: number, count: number) =>
    toPending(load(page, count, ranking.day)).map((loaded) => {
      if (page === 1 && loaded) ranking.showFirstPage(loaded);
      // After midnight a reload may find nobody ranked yet.
      return loaded && (loaded.rows ?? []);
    });
  const chooseDay = (index: number) => {
    const day = index ? RankDay.yesterday : RankDay.today;
    if (day !== ranking.day) ranking.restart(day);
  };

  return (
    <RankingView
      {...place}
      ref={(it) => {
        ranking = Object.assign(it as RankingView<Entry>, parts);
        ref?.(ranking);
      }}
    >
      {days && (
        <TabBar
          ref={(dayTabs) => Object.assign(parts, { dayTabs })}
          tabs={days === true ? ['今日排行', '昨日排行'] : days}
          change={chooseDay}
          width={360}
          x={(360 - width) / 2}
          y={(height - TOUCH_SIZE) / 2}
        />
      )}
      <RecordList
        {...{ pageSize, limit, autoLoad, empty, rowHeight, columns, onRow, width }}
        ref={(list) => Object.assign(parts, { list })}
        load={loadRows}
        marked={marked ?? (({ userId }) => Boolean(userId) && userId === gx.AccountManager?.userId)}
        height={height - above - below}
        y={(below - above) / 2}
      />
      <node
        ref={(footer) => Object.assign(parts, { footer })}
        active={footer}
        width={rowWidthIn(width)}
        height={rowHeight}
        y={(rowHeight - height) / 2}
      />
      {jump && (
        <ListViewButtons
          ref={(jump) => Object.assign(parts, { jump })}
          active={false}
          x={width / 2 - 24}
          y={below + 48 - height / 2}
        />
      )}
      {children}
    </RankingView>
  );
}
