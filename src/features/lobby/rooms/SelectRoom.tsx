/*
 * Lists a room's tables with their taken seats and enters the one that is tapped. init builds a
 * row for each table, and a tap on a row goes to choose. A table with a free seat closes the popup
 * and enters the room; a full one shows a message and later fetches the list again, which brings
 * the reply back to init.
 */
import { build, Component, Label, Layout, type Node, ScrollView, Sprite, screen } from '#engine';
import { CCGlobal, closePopup, gx, Linker, Toast } from '#framework';
import type { RoomTable } from '#platform';
import { colors, ListRow, Panel, PopupFrame, text } from '#ui';

/**
 * Decides both when a table is full and how many seats a row draws. The count label spells out its
 * own 4, so the two must agree.
 */
const SEATS = 4;
/** Seconds until a list with a full table is fetched again. */
const REFRESH_TIME = 2.3;

/** The tables of a room that has several. Tapping one enters it. */
export class SelectRoom extends Component {
  content!: Node;

  /**
   * Also runs for each refreshed list, so the old rows have to go first or the new ones would pile
   * up below them. Without tables the list is left empty.
   */
  init(tables: RoomTable[] = []) {
    this.content.destroyChildren();
    for (const [place, table] of tables.entries()) {
      this.content.addChild(
        build(<TableRow table={table} number={place + 1} click={() => this.choose(table)} />),
      );
    }
  }

  /**
   * Judges by the head count from the last fetched list, which may have changed on the server
   * since.
   */
  private choose({ user, roomConfigId, id }: RoomTable) {
    if (user < SEATS) {
      closePopup(this);
      gx.SceneManager.enterGameRoom(roomConfigId, id);
      return;
    }
    Toast('当前房间已满哦').show();
    this.after(REFRESH_TIME, () =>
      Linker('GetSelectRoomConfig')
        .for(this)
        .request(({ ws, room } = {}) => {
          // The new tables belong to the server whose URL is in the same reply.
          if (ws) CCGlobal.websocketUrl = ws;
          // A reply without tables leaves the present rows in place.
          if (room) this.init(room);
        }, 'ignore'),
    );
  }
}

interface TableRowProps {
  table: RoomTable;
  number: number;
  click: () => void;
}

/**
 * With three players, seats 0 to 2 show head-1 to head-3, the fourth stays empty and the label
 * reads "(3/4)" in the colour for a free table.
 */
const TableRow = ({ table: { user }, number, click }: TableRowProps) => (
  <ListRow width={560} height={84} click={click}>
    <Label {...text.heading} string={String(number)} x={-230} />
    <Layout gapX={6} width={260} height={56} x={-40}>
      {Array.from({ length: SEATS }, (_, seat) => (
        <Panel picture="well" width={56} height={56}>
          {seat < user && <Sprite picture={`head-${seat + 1}`} width={44} height={44} />}
        </Panel>
      ))}
    </Layout>
    <Label
      {...text.count}
      size={24}
      color={user < SEATS ? colors.good : colors.bad}
      string={`(${user}/4)`}
      x={200}
    />
  </ListRow>
);

export default screen(SelectRoom, (_, part) => (
  <PopupFrame title="选择房间" width={660} height={600}>
    <Label {...text.hint} string="房间人数" x={200} y={214} />
    <Panel picture="well" width={584} height={412} y={-12} />
    <ScrollView width={580} height={392} y={-12}>
      <Layout nodeRef={part.content} type="column" width={580} gapY={8} grows />
    </ScrollView>
    <Label {...text.hint} string="—— 点击房间进入 ——" y={-244} />
  </PopupFrame>
));
