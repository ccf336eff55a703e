import type { Node } from '#engine';
import { SCROLLING } from '#engine';
import { ListView } from './list-view.ts';

// biome-ignore lint/suspicious/noExplicitAny: the owner names the types of entries and rows in the functions that it gives.
type Any = any;

/**
 * A long list that the servers send a page at a time: the next page is requested when the player comes near the end.
 * Screens use `PagedList`, which is built on this and is typed.
 *
 * `loadPage` must call back however its request ends, or the list waits for that page for ever. A request can end with
 * neither of its callbacks, so `fail` hangs on `finally`:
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
  /** The entries that are here, of all pages. */
  itemData: Any[] = [];
  /** Whether there are no more to fetch; so it is before the list has begun. */
  isDataEnd = true;
  private PAGE_ITEMS = 30;
  /** The last page that is here, and how many entries the pages of this list have. */
  private currPage = 0;
  private pageSize = 0;
  /** The page that is on its way. The response to an earlier request comes too late. */
  private request?: object;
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

  /** Removes all entries, and drops the page that is on its way. */
  clear() {
    this.request = undefined;
    this.begin([], this.PAGE_ITEMS);
    this.scrollToTop();
  }

  /** Loads the first entries again as one page, and keeps the scroll position. */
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
    if (!isNearEnd || this.request || this.isDataEnd) return;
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

/** The list reuses its rows already, so it also serves where a pooled one is asked for. */
export { FreeListView as FreeListViewPool };
