import type { Node } from '#engine';
import { SCROLLING } from '#engine';
import { ListView } from './list-view.ts';

// biome-ignore lint/suspicious/noExplicitAny: the owner names the types of his entries and rows in the functions that he gives.
type Any = any;

/**
 * A long list that the servers send a page at a time: the next page is asked for when the player comes near the end. The
 * owner says where the pages come from and how a row shows an entry:
 *
 * ```ts
 * this.list.loadPage = (page, pageSize, ok, fail) =>
 *   Linker('GetRankList', { page, pageSize }).request(({ list }) => ok(list), fail);
 * this.list.updateItem = (row: PlayerRow, player: Player) => row.show(player);
 * this.list.refreshView();
 * ```
 */
export class FreeListView extends ListView {
  /** The entries that are here, of all pages. */
  itemData: Any[] = [];
  /** Whether there are no more to fetch; so it is before the list has begun. */
  isDataEnd = true;
  private PAGE_ITEMS = 30;
  /** The last page that is here, and how many entries the pages of this list have. */
  private currPage = 0;
  private pageSize = 0;
  /** The pending page request. A response to an earlier one is ignored. */
  private question?: object;
  private readonly items = new WeakMap<Node, Any>();

  override onLoad() {
    super.onLoad();
    this.listen(this.node, SCROLLING, () => this.loadWhatIsNear());
  }

  /** Fetches a page, counted from 1, and answers in one of the two ways. The owner replaces this. */
  loadPage(_page: number, _count: number, _ok: (entries: Any[]) => void, _fail: () => void) {}

  /** Fills a new row, and says what `updateItem` is to be given for it: the row's script, unless this is replaced. */
  initItem(row: Node, entry: Any, index: number): Any {
    const item = row.getScript() ?? row;
    this.updateItem(item, entry, index);
    return item;
  }

  /** Fills a row for another entry. The owner replaces this. */
  updateItem(_item: Any, _entry: Any, _index: number) {}

  override updateItemEvent(row: Node, index: number) {
    const entry = this.itemData[index];
    const item = this.items.get(row);
    if (item) this.updateItem(item, entry, index);
    else this.items.set(row, this.initItem(row, entry, index));
  }

  /** Sets how many entries are asked for at a time. */
  setPageItems(count: number) {
    this.PAGE_ITEMS = count;
  }

  /** Holds the rows. */
  get container() {
    return this.content;
  }

  /** Begins the list anew. It is empty if the first page can't be had. */
  refreshView() {
    this.scrollToTop();
    this.loadHead(this.PAGE_ITEMS, undefined, () => this.begin([], this.PAGE_ITEMS));
  }

  /** Reloads the first entries as one page, keeping the scroll position. */
  loadHead(count: number, ready?: () => void, failed: () => void = () => {}) {
    this.ask(
      1,
      count,
      (entries) => {
        this.begin(entries, count);
        ready?.();
      },
      failed,
    );
  }

  private begin(entries: Any[], pageSize: number) {
    this.currPage = 1;
    this.pageSize = pageSize;
    this.itemData = [...entries];
    this.isDataEnd = entries.length < pageSize;
    this.setTotalCount(entries.length);
    this.updateAllItem();
    this.loadWhatIsNear();
  }

  private loadWhatIsNear() {
    const { offset, node, content, ITEM_HEIGHT } = this;
    const isNearEnd = offset.y + node.height + ITEM_HEIGHT > content.height;
    if (!isNearEnd || this.question || this.isDataEnd) return;
    // After a failure, the same page is asked for when the player scrolls on.
    this.ask(this.currPage + 1, this.pageSize, (entries) => {
      this.currPage++;
      this.itemData.push(...entries);
      this.isDataEnd = entries.length === 0;
      this.setTotalCount(this.itemData.length);
      this.loadWhatIsNear();
    });
  }

  private ask(page: number, count: number, take: (entries: Any[]) => void, failed = () => {}) {
    const question = {};
    this.question = question;
    const isWanted = () => {
      if (this.question !== question || !this.isValid) return false;
      this.question = undefined;
      return true;
    };
    this.loadPage(
      page,
      count,
      (entries) => isWanted() && take(entries),
      () => isWanted() && failed(),
    );
  }
}
