/*
 * Shows the invited friends in a table with date, time, friend ID and award. RecordList calls the
 * component's load, which fetches the friends, switches the column headings and passes the rows
 * on. The columns then turn each row into cells.
 */
import { Component, type Node, screen } from '#engine';
import { Linker } from '#framework';
import { AwardRow, type Column, fromReply, type PagedListView, PopupFrame, RecordList } from '#ui';
import type { InvitedFriend } from './endpoints.ts';

/**
 * The time stamp is cut by position: "2025-03-08 12:00:00" gives "2025-03-08" from the first ten
 * characters and "12:00:00" from index 11, which skips the space.
 */
const GameShareAwardListItem: Column<InvitedFriend>[] = [
  { title: '日期', cell: ({ createTime }) => createTime.slice(0, 10) },
  { title: '时间', cell: ({ createTime }) => createTime.slice(11) },
  { title: '好友ID', cell: (friend) => friend.invitationUserId },
  {
    title: '奖励',
    share: 1.6,
    // A friend without an award counts as an empty list, for which the row has the text "无".
    cell: ({ award = '' }, { width }) => (
      <AwardRow awards={award} size={72} max={3} width={width} emptyText="无" />
    ),
  },
];

/** Lists the invited friends, and what each has brought. */
export class GameShareAwardInfoPop extends Component {
  readonly outsideClose = false;
  table!: Node;
  list!: PagedListView<InvitedFriend>;

  /**
   * The headings stay hidden until there are rows, so that they don't stand above the loading
   * state or the empty text.
   */
  override onLoad() {
    this.showHeadings(false);
  }

  showHeadings(shows: boolean) {
    this.table.find('headings')!.active = shows;
  }

  load() {
    return fromReply(Linker('GetGameShareinviteFriend').showLoading(true), ({ friend = [] }) => {
      this.showHeadings(friend.length > 0);
      return friend;
    });
  }
}

export default screen(GameShareAwardInfoPop, (pop, part) => (
  <PopupFrame title="奖励详情" width={900} height={580}>
    <RecordList
      columns={GameShareAwardListItem}
      nodeRef={part.table}
      ref={part.list}
      load={() => pop.load()}
      empty="暂时没有奖励详情哦！"
      rowHeight={88}
      width={830}
      height={480}
      y={-14}
    />
  </PopupFrame>
));
