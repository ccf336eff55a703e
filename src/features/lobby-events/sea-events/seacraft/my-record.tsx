/*
 * Lists the player's past seasons, each as a row that folds out into its days. Rows and day panels
 * are siblings in one column, and their `zOrder` puts each panel right under its row. A press on a
 * fold button goes from the row to `toggleDetail` of the list, which closes the open row before it
 * opens another. A row requests its days when it is first opened and then keeps the panel, hidden
 * or shown, until the list is refreshed.
 */
import { build, Component, Label, Layout, type Node, ScrollView, screen } from '#engine';
import { dateOf, gx, Linker } from '#framework';
import { ask } from '#src/platform/ask.ts';
import {
  type Column,
  colors,
  EmptyNotice,
  FrameWell,
  forgetContent,
  IconButton,
  loadThrough,
  Panel,
  RankSign,
  RecordHeadings,
  RecordRow,
  rowWidthIn,
  text,
  UNRANKED,
} from '#ui';
import type { SeasonRecord } from './endpoints.ts';
import { TAB } from './tab.tsx';
import { titleCell } from './total-rank.tsx';
import { zoneName } from './zones.ts';

const ROW = { width: rowWidthIn(TAB.width), height: 76 };
const LINE_HEIGHT = 30;
const PANEL_PADDING = 12;
/** Under the columns of the season, the place, the competitiveness and the time. */
const DETAIL_XS = [-450, -260, -60, 350];

/**
 * Undefined if the player has no place in that season; the cells that use it must cope with that.
 */
const ownEntryOf = ({ userHistoryRanks }: SeasonRecord) =>
  userHistoryRanks?.find(({ userId }) => userId === gx.account.userId);

const COLUMNS: Column<SeasonRecord>[] = [
  { title: '赛季', cell: ({ issue }) => `第${issue}季` },
  {
    title: '排行',
    cell(season) {
      const own = ownEntryOf(season);
      // A season without an own entry shows the unranked text instead of a sign.
      return own ? <RankSign rank={own.idx} /> : UNRANKED;
    },
  },
  { title: '竞争力', cell: (season) => ownEntryOf(season)?.userFlow },
  { title: '头衔', share: 1.1, cell: (season) => titleCell(ownEntryOf(season)?.idx) },
  {
    title: '时间',
    cell: ({ startTime, endTime }) =>
      [startTime, endTime].map((time) => dateOf(time).format('M.d')).join('-'),
  },
  { title: '', share: 0.5, cell: () => undefined },
];

/** The player's past seasons. Each row folds out into its days. */
export class SeacraftMyRecord extends Component {
  rows!: Node;
  empty!: Node;
  /**
   * The open row, if there is one. It must be dropped whenever the rows are destroyed.
   */
  private showing?: SeacraftMyRecordItem;

  refreshContent() {
    // The old rows go before the request, so they are not on screen while the new ones load.
    this.clear();
    this.empty.active = false;
    forgetContent(this);
    loadThrough(
      this,
      (done: (seasons: SeasonRecord[]) => void, failed) =>
        ask(
          Linker('GetSeacraftMyRecord').for(this).showLoading(true),
          (seasons = []) => done(seasons),
          failed,
        ),
      (seasons) => this.showSeasons(seasons),
    );
  }

  private showSeasons(seasons: SeasonRecord[]) {
    const { createTime } = gx.account;
    // Leaves out seasons that were over by the time the account was created.
    const listed = seasons.filter(({ endTime }) => dateOf(endTime).getTime() > createTime);
    // Cleared again right before filling, so that a second reply replaces the rows instead of
    // doubling them.
    this.clear();
    this.empty.active = !listed.length;
    for (const [index, season] of listed.entries()) {
      // Rows take the even orders 0, 2, 4 and leave the odd ones for the day panels: the row at 2
      // has its days at 3.
      this.rows.addChild(build(<SeacraftMyRecordItem season={season} tab={this} {...ROW} />), 2 * index);
    }
  }

  private clear() {
    this.showing = undefined;
    this.rows.destroyChildren();
  }

  /** At most one row is open. */
  toggleDetail(row: SeacraftMyRecordItem) {
    // If the pressed row is the open one, this closes it and `showing` becomes undefined, so the
    // last step does nothing.
    this.showing?.setOpen(false);
    this.showing = row === this.showing ? undefined : row;
    this.showing?.setOpen(true);
  }
}

class SeacraftMyRecordItem extends Component {
  season!: SeasonRecord;
  tab!: SeacraftMyRecord;
  private isOpen = false;
  /**
   * True while the request runs and after it succeeds, so opening the row again sends no second
   * one.
   */
  private isRequested = false;
  private panel?: Node;

  override onLoad() {
    const toggle = () => this.tab.toggleDetail(this);
    this.node.addChild(build(<RecordRow columns={COLUMNS} entry={this.season} {...ROW} />));
    this.node.addChild(
      build(
        <node name="fold" x={ROW.width / 2 - 56}>
          <IconButton name="detail" icon="season-fold" round width={64} height={64} click={toggle} />
        </node>,
      ),
    );
  }

  setOpen(isOpen: boolean) {
    this.isOpen = isOpen;
    this.node.find('fold')!.scaleY = isOpen ? -1 : 1;
    // There is no panel until the days have arrived; their reply then looks at `isOpen` itself.
    if (this.panel) this.panel.active = isOpen;
    if (isOpen && !this.isRequested) this.requestDays();
  }

  private requestDays() {
    this.isRequested = true;
    Linker('GetSeacraftRecordDetail', { activityId: this.season.activityId })
      .for(this)
      .request(
        (days = '') => {
          // The row may have been closed while the request ran. Its panel is then added hidden,
          // ready for the next opening.
          const panel = <SeacraftRecordDetailItem days={days} active={this.isOpen} />;
          // Added to the list's column and not to the row, so that it takes up space there and
          // pushes the later rows down.
          this.panel = this.tab.rows.addChild(build(panel), this.node.zOrder + 1);
        },
        () => {
          // After a failure the next opening asks again.
          this.isRequested = false;
        },
      );
  }
}

function SeacraftRecordDetailItem({ days, ...rest }: { days: string; active: boolean }) {
  // An empty text splits into one empty part, which the filter removes, so the notice is shown
  // instead of a line.
  const lines = days
    .split('#')
    .filter(Boolean)
    .map((day) => {
      // The date moves to the end to match the columns. Place 3 with a score of 1520.8 gives
      // "NO.3" and "1520".
      const [rankType, date = '', place, score] = day.split(',');
      return [zoneName(Number(rankType)), `NO.${place}`, String(Math.floor(Number(score))), date];
    });
  // Three days need 3 * 30 + 12 = 102, with the lines at 30, 0 and -30. Without days the height is
  // 42, which leaves room for the notice.
  const height = Math.max(1, lines.length) * LINE_HEIGHT + PANEL_PADDING;
  const style = { ...text.body, size: 22, color: colors.text };
  return (
    <FrameWell name="days" width={ROW.width} height={height} {...rest}>
      {lines.map((line, index) => (
        <node y={((lines.length - 1) / 2 - index) * LINE_HEIGHT}>
          {line.map((words, column) => (
            <Label {...style} string={words} x={DETAIL_XS[column]} />
          ))}
        </node>
      ))}
      {!lines.length && <Label {...style} string="本赛季暂未冲上日榜，再接再厉哦！" />}
    </FrameWell>
  );
}

export const MyRecordTab = screen(SeacraftMyRecord, (_, part) => (
  <Panel picture="well" {...TAB}>
    <RecordHeadings columns={COLUMNS} width={ROW.width} y={TAB.height / 2 - 26} />
    <ScrollView width={ROW.width} height={TAB.height - 54} y={-20}>
      <Layout nodeRef={part.rows} type="column" gapY={4} width={ROW.width} grows />
    </ScrollView>
    <EmptyNotice nodeRef={part.empty} notice="暂无记录" active={false} />
  </Panel>
));
