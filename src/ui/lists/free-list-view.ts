import { type Node, SCROLLING } from '#engine';
import { ListView } from './list-view.ts';

// biome-ignore lint/suspicious/noExplicitAny: the owner's callbacks declare the types of entries and rows.
type Any = any;

/**
 * A long list that the servers send a page at a time: the next page is requested when the player comes near the end.
 * Screens use `PagedList`, which is built on this and is typed.
 *
 * `loadPage` must call back however its request ends, or the list waits for that page for ever. A request can end with
 * neither of its callbacks, so call `fail` from `finally`:
 *
 * ```ts
 * this.list.loadPage = (page, count, ok, fail) =>
 *   Linker('GetRankList', { page, count })
 *     .finally((end) => end !== 'success' && fail())
 *     .request(({ rank }) => ok(rank));
 * this.list.updateItem = (row: PlayerRow, player: Player) => row.show(player);
 * this.list.refreshView();
 * ```
 */
export class FreeListView extends ListView {
  /** The entries of all loaded pages. */
  itemData: Any[] = [];
  /** Whether there are no more pages to load. Also true before the first load. */
  isDataEnd = true;
  private PAGE_ITEMS = 30;
  /** The last loaded page, and this list's page size. */
  private currPage = 0;
  private pageSize = 0;
  /** Identifies the request in flight. Responses to earlier requests are ignored. */
  private request?: object;
  private readonly items = new WeakMap<Node, Any>();

  override onLoad() {
    super.onLoad();
    this.listen(this.node, SCROLLING, () => this.loadWhatIsNear());
  }

  /** Loads a page (1-based) and calls one of the two callbacks. The owner replaces this. */
  loadPage(_page: number, _count: number, _ok: (entries: Any[]) => void, _fail: () => void) {}

  /** Fills a new row and returns the value that `updateItem` receives for it: by default the row's script. */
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

  /** Sets the page size. */
  setPageItems(count: number) {
    this.PAGE_ITEMS = count;
  }

  /** The parent node of the rows. */
  get container() {
    return this.content;
  }

  /** Reloads the list from the first page. If that fails, the list is empty. */
  refreshView() {
    this.scrollToTop();
    this.loadHead(this.PAGE_ITEMS, undefined, () => this.begin([], this.PAGE_ITEMS));
  }

  /** Removes all entries and ignores the pending page. */
  clear() {
    this.request = undefined;
    this.begin([], this.PAGE_ITEMS);
    this.scrollToTop();
  }

  /** Loads the first entries again as one page, and keeps the scroll position. */
  loadHead(count: number, ready?: () => void, failed: () => void = () => {}) {
    this.requestPage(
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
    if (!isNearEnd || this.request || this.isDataEnd) return;
    // After a failure, the same page is requested again when the player scrolls on.
    this.requestPage(this.currPage + 1, this.pageSize, (entries) => {
      this.currPage++;
      this.itemData.push(...entries);
      this.isDataEnd = entries.length === 0;
      this.setTotalCount(this.itemData.length);
      this.loadWhatIsNear();
    });
  }

  private requestPage(page: number, count: number, take: (entries: Any[]) => void, failed = () => {}) {
    const request = {};
    this.request = request;
    const isWanted = () => {
      if (this.request !== request || !this.isValid) return false;
      this.request = undefined;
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

/** This list already reuses its rows, so the pooled variant is the same class. */
export { FreeListView as FreeListViewPool };
