import { Component, Label, screen, world } from '#engine';
import { Avatar, FreeListView, ListRow, ListView, Panel, PopupFrame, RankSign, SeaBackdrop, text } from '#ui';
import ListViewButtons, { type ListViewButtons as JumpButton } from '../ui/lists/ListViewButtons.tsx';

const PLAYERS = 200;
const OWN_RANK = 42;

/** A row of the ranking. */
class RankRow extends Component {
  rankSign!: RankSign;
  userName!: Label;

  show(rank: number) {
    this.rankSign.rank = rank;
    this.userName.string = rank === OWN_RANK ? '我' : `船长${rank}号`;
  }
}

const RankRowScreen = screen(RankRow, (_, part) => (
  <ListRow width={516}>
    <RankSign ref={part.rankSign} x={-200} />
    <Avatar head={2} size={66} x={-120} />
    <Label {...text.heading} ref={part.userName} x={40} />
  </ListRow>
));

/** Two long lists: one comes a page at a time, and leads to the player's own row. */
class Lists extends Component {
  ranking!: FreeListView;
  jump!: JumpButton;
  friends!: ListView;

  override onLoad() {
    const { ranking, jump, friends } = this;
    jump.scroller = ranking;
    jump.initView(OWN_RANK, 4);
    ranking.loadPage = (page, count, ok) => {
      const first = (page - 1) * count + 1;
      const rows = Math.min(count, PLAYERS + 1 - first);
      world.after(300, () => ok(Array.from({ length: Math.max(0, rows) }, (_, index) => first + index)));
    };
    ranking.updateItem = (row: RankRow, rank: number) => row.show(rank);
    ranking.refreshView();
    friends.updateItemEvent = (row, index) => row.getScript<RankRow>()?.show(index + 1);
    friends.init(PLAYERS);
  }
}

export const lists = screen(Lists, (_, part) => (
  <node fill>
    <SeaBackdrop />
    <PopupFrame title="排行榜" width={620} height={600} x={-315}>
      <Panel picture="well" width={544} height={480} y={-10} />
      <FreeListView
        ref={part.ranking}
        itemTemplate={RankRowScreen}
        itemSpace={8}
        width={540}
        height={470}
        y={-10}
      />
      <ListViewButtons ref={part.jump} x={236} y={-210} />
    </PopupFrame>
    <PopupFrame title="好友" width={620} height={600} x={315}>
      <Panel picture="well" width={544} height={480} y={-10} />
      <ListView
        ref={part.friends}
        itemTemplate={RankRowScreen}
        itemSpace={8}
        width={540}
        height={470}
        y={-10}
      />
    </PopupFrame>
  </node>
));
