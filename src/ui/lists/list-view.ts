import { clamp, Layout, type Node, SCROLLING, type Screen, ScrollView, SIZE_CHANGE } from '#engine';

/**
 * A virtualised list: it creates only the visible rows. Rows that scroll out of view are reused for the entries that
 * scroll in.
 *
 * ```tsx
 * <ListView ref={part.friends} itemTemplate={FriendRow} itemSpace={8} width={600} height={400} />
 *
 * this.friends.updateItemEvent = (row, index) => row.getScript<FriendRow>()?.show(friends[index]);
 * this.friends.init(friends.length);
 * ```
 */
export class ListView extends ScrollView {
  /** The screen that rows are created from. All rows have its height. */
  itemTemplate!: Screen;
  /** The gap above each row and below the last one. */
  itemSpace = 0;
  /** How many entries there are. `setTotalCount` changes it. */
  totalCount = 0;
  private rowHeight = 0;
  /** Each row with the entry that it shows. */
  private readonly rows: { node: Node; entry: number }[] = [];

  override onFilled() {
    if (this.itemTemplate) this.setItemNode(this.itemTemplate);
  }

  override onLoad() {
    super.onLoad();
    this.listen(this.node, SCROLLING, () => this.showRows());
    this.listen(this.node, SIZE_CHANGE, () => this.showRows());
  }

  /** Fills a row for an entry (0-based). The owner replaces this. */
  updateItemEvent(_row: Node, _entry: number) {}

  /** Replaces the row template. */
  setItemNode(template: Screen) {
    const row = template.create();
    this.itemTemplate = template;
    this.rowHeight = row.height;
    row.destroy();
    for (const { node } of this.rows.splice(0)) node.destroy();
  }

  /** How far apart the rows are. */
  get ITEM_HEIGHT() {
    return this.rowHeight + this.itemSpace;
  }

  /** Sets the number of entries and scrolls to the top. */
  init(count = this.totalCount) {
    if (!this.ITEM_HEIGHT) throw new Error('错误：ListView未设置itemHeight');
    if (this.content.getComponent(Layout)) throw new Error('错误：ListView的content中不能有Layout组件');
    this.scrollToTop();
    this.setTotalCount(count);
    this.updateAllItem();
  }

  /** Changes the number of entries without scrolling to the top. */
  setTotalCount(count: number) {
    this.totalCount = count;
    this.content.height = count && this.ITEM_HEIGHT * count + this.itemSpace;
    this.showRows();
  }

  /** Refills all rows. Call it after the entries have changed. */
  updateAllItem() {
    for (const row of this.rows) row.entry = -1;
    this.showRows();
  }

  private showRows() {
    const { rows, totalCount, ITEM_HEIGHT: step } = this;
    const count = Math.min(Math.ceil(this.node.height / step) + 1, totalCount);
    for (const { node } of rows.splice(count)) node.destroy();
    while (rows.length < count) {
      rows.push({ node: this.content.addChild(this.itemTemplate.create()), entry: -1 });
    }
    const first = clamp(Math.floor(this.offset.y / step), 0, totalCount - count);
    for (let entry = first; entry < first + count; entry++) {
      const row = rows[entry % count]!;
      if (row.entry === entry) continue;
      row.entry = entry;
      row.node.y = -this.itemSpace - this.rowHeight / 2 - step * entry;
      this.updateItemEvent(row.node, entry);
    }
  }
}
