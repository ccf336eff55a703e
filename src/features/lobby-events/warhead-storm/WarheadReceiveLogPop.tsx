/*
 * Shows a two-tab popup that lists gift counts for one day at a time. The current tab and day are
 * the only state: a tab click or an arrow click changes them and restarts the list. The list then
 * calls back for its rows, which are requested with that state, and the same reply also supplies
 * the date shown above them.
 */
import { Component, Label, type Node, screen } from '#engine';
import { dateOf, Linker } from '#framework';
import {
  FittedPicture,
  fromReply,
  type ItemCount,
  PageArrow,
  type PagedListView,
  PopupFrame,
  propById,
  RecordList,
  text,
} from '#ui';

const DAYS = 3;
/**
 * Indexed by tab, so the order must match the titles given to the popup frame: given first,
 * received second.
 */
const LOGS = ['WarheadGiveLog', 'WarheadReceiveLog'] as const;

/** The warheads that the player has given and received on each of the last days. */
export class WarheadReceiveLogPop extends Component {
  list!: PagedListView<ItemCount>;
  date!: Label;
  left!: Node;
  right!: Node;
  private tab = 0;
  private day = 1;

  onTab(index: number) {
    // Returns to day 1 by passing the difference to `turn`: from day 3 that is -2. On day 1 it
    // passes 0, which still restarts the list for the new tab.
    this.tab = index;
    this.turn(1 - this.day);
  }

  /**
   * Does not check the range itself. Hiding the left arrow on day 1 and the right one on day 3 is
   * what keeps the day between 1 and `DAYS`.
   */
  turn(days: number) {
    this.day += days;
    this.left.active = this.day > 1;
    this.right.active = this.day < DAYS;
    this.list.restart();
  }

  /**
   * Reads the tab and day when the list asks for rows, so both must be set before `restart`.
   */
  load() {
    return fromReply(Linker(LOGS[this.tab]!, { type: this.day }), ({ date, resultList }) => {
      this.date.string = `统计日期:${dateOf(date).format('yyyy年MM月dd日')}`;
      return resultList;
    });
  }
}

export default screen(WarheadReceiveLogPop, (pop, part) => (
  <PopupFrame
    title="礼物记录"
    tabs={['赠品统计', '收礼统计']}
    onTab={(index) => pop.onTab(index)}
    width={760}
    height={640}
  >
    <PageArrow
      side={-1}
      nodeRef={part.left}
      round
      size={64}
      x={-230}
      y={164}
      active={false}
      click={() => pop.turn(-1)}
    />
    <Label {...text.heading} ref={part.date} y={164} />
    <PageArrow side={1} nodeRef={part.right} round size={64} x={230} y={164} click={() => pop.turn(1)} />
    <RecordList<ItemCount>
      ref={part.list}
      width={670}
      height={360}
      y={-56}
      load={() => pop.load()}
      columns={[
        { title: '', cell: (gift) => <FittedPicture picture={propById(gift.propId).icon} size={56} /> },
        { title: '礼物名称', share: 2, cell: (gift) => propById(gift.propId).name },
        { title: '礼物数量', share: 2, cell: (gift) => gift.propNum },
      ]}
    />
    <Label {...text.hint} string="仅显示所选日期的记录，记录保留3天，点击箭头切换日期" y={-264} />
  </PopupFrame>
));
