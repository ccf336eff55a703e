/*
 * Lists the player's items or cannon skins in a scrolling grid and leads from a cell to its
 * description and on to the gift popup. Building a tab reads the rows from the account, makes a
 * cell for each and fills up with blanks. Rows and cells share their index, and both the amounts
 * and the selection frame rely on that. Changed counts update the existing cells, while an
 * equipment event rebuilds the skins tab.
 */
import { build, Component, Layout, type Node, ScrollView, screen } from '#engine';
import { gx, Popup } from '#framework';
import { type BagSkin, EVENT_PROPS_CHANGE, EVENT_REFRESH_WQUIPMENT, type Prop } from '#platform';
import { ItemCell, Panel, PropItem, TabBar } from '#ui';
import { type BagPropDescPopItem, Description } from './bag-prop-desc.tsx';

const CELL = 92;
const GAP = 11;
/** The cells of one row, the rows of one screen, and the cells of one screen. */
const VIEW_WIDTH = 7;
const VIEW_HEIGHT = 5;
const VIEW_ITEMS = VIEW_WIDTH * VIEW_HEIGHT;
/**
 * Seven cells with a gap on both sides of each: 7 * (92 + 11) + 11 = 732.
 */
const GRID_WIDTH = VIEW_WIDTH * (CELL + GAP) + GAP;

const SKINS_TAB = 1;
const MIN_VIP_TO_GIVE = 2;
const OPACITY = { held: 255, noneHeld: 110, blank: 60 };

type Row = Prop | BagSkin;

/**
 * TypeScript infers a type guard from this test, so callers can use the row as a skin or an item
 * without a cast.
 */
const isSkin = (row: Row) => 'skinId' in row;

/** The grid of items and cannon skins. A tap on a cell slides its description in. */
export class BagPropInfo extends Component {
  tabs!: TabBar;
  scroller!: ScrollView;
  grid!: Node;
  description!: BagPropDescPopItem;
  /** Closes the page. */
  onLeave?: () => void;
  /** The current tab's rows, and their cells. */
  private rows: Row[] = [];
  private cells: PropItem[] = [];

  private get showsSkins() {
    return this.tabs.selected === SKINS_TAB;
  }

  override onLoad() {
    const account = gx.account;
    this.listen(account, EVENT_PROPS_CHANGE, () => this.refreshAmounts());
    this.listen(account, EVENT_REFRESH_WQUIPMENT, () => this.showsSkins && this.buildTab());
  }

  override start() {
    this.buildTab();
  }

  /**
   * Removes its own listeners before it emits, so the event reaches the others without rebuilding
   * the grid that is being destroyed.
   */
  override onDestroy() {
    gx.account.offOwner(this);
    gx.account.emits(EVENT_REFRESH_WQUIPMENT);
  }

  buildTab() {
    const { propsConfig, batteryConfig } = gx.account;
    // Has to come before the skins are read, since the equipped skin is expected at the front of
    // the list.
    if (this.showsSkins) batteryConfig.refreshEquipedBattery();
    // The filter returns a new array, so reversing it leaves the account's own list in order.
    this.rows = this.showsSkins
      ? batteryConfig.getBagBattery()
      : (propsConfig.data ?? []).filter(({ show }) => show === 1).reverse();
    this.grid.destroyChildren();
    this.cells = this.rows.map((row) => this.addCell(row));
    // Fills at least one screen and completes the last row: 2 rows give 35 cells, 33 of them
    // blank; 36 rows need six lines, so 42 cells with 6 blank.
    const count = Math.max(VIEW_ITEMS, Math.ceil(this.rows.length / VIEW_WIDTH) * VIEW_WIDTH);
    for (let index = this.rows.length; index < count; index++) {
      this.grid.addChild(
        build(<ItemCell name="blank" quality="common" size={CELL} opacity={OPACITY.blank} />),
      );
    }
    this.refreshAmounts();
    this.scroller.scrollToTop();
  }

  /**
   * An item goes into its cell as a prop, while a skin is set through the component once the cell
   * has been built.
   */
  private addCell(row: Row): PropItem {
    const content = isSkin(row)
      ? ({ name: `skin-${row.skinId}`, quality: 'epic' } as const)
      : { name: `prop-${row.propId}`, item: row };
    const node = this.grid.addChild(
      build(<ItemCell {...content} size={CELL} click={() => this.select(row)} />),
    );
    const cell = node.getComponent(PropItem)!;
    if (isSkin(row)) cell.initSkin(row);
    return cell;
  }

  /** The rows are the account's own records, so they always hold the current counts. */
  private refreshAmounts() {
    // Skins have no count. They are skipped inside the loop rather than filtered out beforehand,
    // so the index still matches the cells.
    for (const [index, row] of this.rows.entries()) {
      if (isSkin(row)) continue;
      const cell = this.cells[index]!;
      cell.refreshPropItemAmount(row);
      cell.node.find('picture')!.opacity = row.propNum > 0 ? OPACITY.held : OPACITY.noneHeld;
    }
  }

  private select(row: Row) {
    // A new choice during a slide would start a second movement on the same panel.
    if (this.description.isMoving) return;
    if (isSkin(row)) this.description.showSkin(row);
    else this.description.showProp(row);
    for (const [index, cell] of this.cells.entries()) {
      if (this.rows[index] === row) cell.setSelectedFrame();
      else cell.setUnselectedFrame();
    }
  }

  openGiftForm(prop: Prop) {
    const account = gx.account;
    // The shortage comes first: a player with no items and a low VIP level is told about the
    // items, not the level.
    const state =
      prop.propNum <= 0 ? 'amountTip' : account.vipLevel < MIN_VIP_TO_GIVE ? 'vipTip' : 'sendContent';
    Popup('SendWarheadPop').show(
      (pop) => {
        pop.initData(prop);
        pop.initView(state);
      },
      (result) => {
        // The popup is closed by now. After a sent gift neither result matches, and the bag stays
        // open.
        if (result === 'isEnterRoom') gx.SceneManager.enterGameRoom(account.roomConfig.defaultRoomId);
        if (result === 'isOpenShop') {
          // The page closes before the shop opens, so the shop does not end up on top of the bag.
          this.onLeave?.();
          gx.PopupManager.showAllPackage();
        }
      },
    );
  }
}

/**
 * The description is the last child, so it draws over the grid that it covers.
 */
export const Bag = screen(BagPropInfo, (bag, part) => (
  <node>
    <TabBar
      ref={part.tabs}
      tabs={['道具', '炮台']}
      change={() => bag.buildTab()}
      width={GRID_WIDTH}
      y={248}
    />
    <Panel picture="well" width={GRID_WIDTH + 8} height={492} y={-40} />
    <ScrollView ref={part.scroller} width={GRID_WIDTH} height={480} y={-40}>
      <Layout
        nodeRef={part.grid}
        type="grid"
        gapX={GAP}
        gapY={GAP}
        padding={{ top: 10, bottom: 10 }}
        width={GRID_WIDTH}
        grows
      />
    </ScrollView>
    <Description ref={part.description} onGive={(prop) => bag.openGiftForm(prop)} />
  </node>
));
