import { Button, Component, defineEvent, Label, Layout, redraw } from '#engine';
import { Toast } from '#framework';
import { ListRow, TOUCH_SIZE, text } from '#ui';
import { MAX_ROWS } from '../records.ts';

/** Sent by the list when a row has been selected. */
export const SELECT_CHANGE = defineEvent('select-change');

const ROW = { width: 156, height: TOUCH_SIZE };
const GAP = 4;

export const LIST_SIZE = { width: 2 * (ROW.width + GAP), height: (MAX_ROWS / 2) * (ROW.height + GAP) };

const EditPathSelectItem = (row: { index: number; name: string; marked: boolean; click: () => void }) => (
  <Button name={`row${row.index}`} {...ROW} click={row.click}>
    <ListRow {...ROW} marked={row.marked} />
    <Label {...text.gold} string={String(row.index + 1)} x={-56} />
    <Label {...text.count} name="label" size={17} string={row.name} x={14} fit={108} />
  </Button>
);

/** The variants of a fish, or the streams of a shoal. At most one row is selected. */
export class EditPathSelect<Row extends { name: string }> extends Component {
  readonly rows: Row[] = [];
  selected: Row | undefined;

  override onFilled() {
    this.node.addComponent(Layout, { type: 'grid', gapX: GAP, gapY: GAP, alignX: 'left', alignY: 'top' });
  }

  /** Returns whether another row can be added, and shows a message if not. */
  checkRoom() {
    if (this.rows.length >= MAX_ROWS) Toast(`最多 ${MAX_ROWS} 条路径`).show();
    return this.rows.length < MAX_ROWS;
  }

  /** The selected row; without one, asks the author to select one. */
  requireSelected() {
    if (!this.selected) Toast('请先选择一条路径').show();
    return this.selected;
  }

  addItem(row: Row, select = false) {
    this.rows.push(row);
    if (select) this.onSelectItem(row);
    else this.showRows();
  }

  onSelectItem(row: Row) {
    this.selected = row;
    this.showRows();
    this.node.emits(SELECT_CHANGE);
  }

  /** Changes the selected row's data, and announces the selection again. */
  changeItem(row: Row, changes: Partial<Row>) {
    const { name } = row;
    Object.assign(row, changes);
    // Rebuild only when needed: a click on another row may have caused this change, and rebuilding would lose it.
    if (row.name !== name) this.showRows();
    this.node.emits(SELECT_CHANGE);
  }

  onDeleteItem(row: Row) {
    this.rows.splice(this.rows.indexOf(row), 1);
    if (row === this.selected) this.selected = undefined;
    this.showRows();
  }

  private showRows() {
    redraw(
      this.node,
      this.rows.map((row, index) => (
        <EditPathSelectItem
          index={index}
          name={row.name}
          marked={row === this.selected}
          click={() => this.onSelectItem(row)}
        />
      )),
    );
  }
}
