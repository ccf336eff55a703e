/*
 * Shows past duel rounds in three tabs, one of outcomes and one for each side's weapons, all built
 * from a single reply. Loading stores that reply and then rebuilds the tabs, because the page
 * builders read it from the component instead of receiving it. A page built before then has an
 * empty node in place of its list and a dash for each missed count.
 */
import { Component, Label, type Size, screen } from '#engine';
import { Linker } from '#framework';
import { ask } from '#src/platform/ask.ts';
import { type Column, loadThrough, PopupFrame, RecordList, TabbedPages } from '#ui';
import { type Side, WEAPON_IDS, winnerTypeOf } from '../constants.ts';
import type { DuelHistory, DuelRoundRecord } from '../endpoints.ts';
import { BetPicture, captionText, getDuleConfigById, OutcomeMark } from '../looks.tsx';

/** A round's number begins with its date, which the lists leave out. */
const DATE_LENGTH = 9;
const WEAPONS_HEIGHT = 76;

const issueColumn: Column<DuelRoundRecord> = {
  title: '局数',
  // A number of 12 characters keeps its last three, and one of nine or fewer leaves the cell
  // empty.
  cell: ({ issue }) => String(issue).slice(DATE_LENGTH),
};

const flag = (side: Side, shows: boolean) => (shows ? <OutcomeMark type={side} scale={0.85} /> : undefined);

/** A tied round shows a flag in both sides' columns. */
const outcomeColumn = (side: Side, title: string): Column<DuelRoundRecord> => ({
  title,
  // An id without a winner type becomes '', which matches neither entry, so the cell stays blank.
  cell: ({ playConfigA }) => flag(side, [side, 'even'].includes(winnerTypeOf(playConfigA) ?? '')),
});

/** The outcomes of the last rounds, and the weapons that each side brought. */
export class AbyssHistoryPop extends Component {
  tabs!: TabbedPages;
  private history?: DuelHistory;

  override onLoad() {
    loadThrough(
      this,
      (done: (history?: DuelHistory) => void, failed) =>
        ask(Linker('GetAbyssHistoryInfo').for(this), done, failed),
      (history = {}) => {
        // An undefined reply has become {} by now, so list() builds a list without records instead
        // of its empty node.
        this.history = history;
        this.tabs.rebuild();
      },
    );
  }

  outcomePage(size: Size) {
    return this.list(size, [outcomeColumn('red', '人鱼'), outcomeColumn('blue', '娜迦')]);
  }

  /**
   * The strip of missed counts sits above the list. At a height of 550 it is centred at 237 and
   * the list, 474 tall, at -38, so the two meet at 199.
   */
  weaponPage(side: Side, { width, height }: Size) {
    const columns = WEAPON_IDS[side].map(
      (id): Column<DuelRoundRecord> => ({
        title: getDuleConfigById(id)?.playName ?? '',
        cell: (round) => flag(side, id === (side === 'red' ? round.playConfigB : round.playConfigC)),
      }),
    );
    // Four equal columns: the round number and three weapons. A width of 840 gives 200, which puts
    // the weapons at -100, 100 and 300 and leaves -300 to the round number. Another number of
    // weapons needs a new divisor and a new offset in x below.
    const pitch = (width - 40) / 4;
    return (
      <node>
        {WEAPON_IDS[side].map((id, index) => (
          <node x={(index - 0.5) * pitch} y={(height - WEAPONS_HEIGHT) / 2}>
            <BetPicture id={id} size={64} x={-44} />
            <Label
              {...captionText}
              string={`遗漏 ${this.history?.missedValue?.[id] ?? '-'}`}
              anchorX={0}
              x={-6}
              fit={100}
            />
          </node>
        ))}
        <node y={-WEAPONS_HEIGHT / 2}>{this.list({ width, height: height - WEAPONS_HEIGHT }, columns)}</node>
      </node>
    );
  }

  private list(size: Size, columns: Column<DuelRoundRecord>[]) {
    const { history } = this;
    if (!history) return <node />;
    return (
      <RecordList<DuelRoundRecord>
        {...size}
        rowHeight={60}
        load={() => history.abyssDuelGameConfigs}
        columns={[issueColumn, ...columns]}
      />
    );
  }
}

export default screen(AbyssHistoryPop, (pop, part) => (
  <PopupFrame title="对决记录" width={920} height={640} y={-14}>
    <TabbedPages
      ref={part.tabs}
      width={840}
      height={550}
      y={-10}
      pages={[
        { title: '胜负记录', page: (size) => pop.outcomePage(size) },
        { title: '红方出战', page: (size) => pop.weaponPage('red', size) },
        { title: '蓝方出战', page: (size) => pop.weaponPage('blue', size) },
      ]}
    />
  </PopupFrame>
));
