import { build, Component, type Element, type Node, type NodeProps, redraw, screen } from '#engine';
import { readList, trycatch } from '#framework';
import { RetryButton } from '../kit/load-content.tsx';
import { EmptyNotice } from '../kit/notes.tsx';
import { spacing } from '../theme.ts';
import { FreeListView } from './free-list-view.ts';
import { type Loadable, toPending } from './pending.ts';

/** Servers leave out a list that is empty. */
export type Page<Entry> = readonly Entry[] | undefined;

/** Where a list's entries come from. */
export interface ListSource<Entry> {
  /** Returns a page (1-based): an array, or `fromReply(Linker(…), (reply) => reply.list)`. */
  load?: (page: number, count: number) => Loadable<Page<Entry>>;
  /** The number of entries per request. Without it, the first page is the whole list. */
  pageSize?: number;
  /** Pages that start beyond this many entries are not requested. */
  limit?: number;
  /** False for a list that waits for `restart`. Otherwise it loads in its first frame, after its screen's `init`. */
  autoLoad?: boolean;
  /** The text shown when there are no entries. */
  empty?: string;
}

/** Controls a `PagedList`, and the list inside a `RecordList`. */
export class PagedListView<Entry> extends Component {
  source: ListSource<Entry> = {};
  /** The scroll view with the rows. */
  view!: FreeListView;
  private notice?: Node;
  /** The number of the latest request. Responses to earlier ones are ignored. */
  private lastRequest = 0;

  override start() {
    const { load, autoLoad = true } = this.source;
    if (load && autoLoad && !this.lastRequest) this.restart();
  }

  /** The entries of all pages that have arrived. */
  get entries(): readonly Entry[] {
    return this.view.itemData;
  }

  /** Empties the list and loads it from the first page, as for another tab. */
  restart() {
    this.showNotice();
    this.view.clear();
    this.loadFirst(this.pageSize);
  }

  /** Reloads the list, e.g. after a claim. Rows and scroll position stay until the response arrives. */
  reload() {
    this.loadFirst(Math.max(this.pageSize, this.entries.length));
  }

  /** Shows these entries instead of those from `load`. The scroll position stays. */
  show(entries: readonly Entry[]) {
    this.source = { ...this.source, load: () => entries, pageSize: undefined };
    this.reload();
  }

  /** Builds the visible rows again, after their entries were changed in place. */
  redraw() {
    this.view.updateAllItem();
  }

  /** Called by the scroll view when it needs a page. */
  loadPage(page: number, count: number, ok: (entries: Entry[]) => void, fail: () => void) {
    const { load = () => [], pageSize, limit = Number.POSITIVE_INFINITY } = this.source;
    const request = ++this.lastRequest;
    if (page > 1 && (!pageSize || (page - 1) * count >= limit)) return ok([]);
    toPending(load(page, count)).send((read) => {
      if (request !== this.lastRequest || !this.isValid) return;
      // A list that is loaded again keeps its entries if the reply leaves it out.
      const none = page === 1 && this.entries.length ? undefined : [];
      const entries = read && trycatch(() => read()?.slice() ?? none);
      // A page whose entries are all damaged counts as failed.
      if (readList(entries)) ok(entries!);
      else fail();
    });
  }

  private get pageSize() {
    return this.source.pageSize ?? Number.POSITIVE_INFINITY;
  }

  private loadFirst(count: number) {
    const { empty = '暂无记录' } = this.source;
    const showIfEmpty = (notice: Element) => () => this.showNotice(this.entries.length ? undefined : notice);
    this.view.loadHead(
      count,
      showIfEmpty(<EmptyNotice name="empty" notice={empty} />),
      showIfEmpty(<RetryButton click={() => this.restart()} />),
    );
  }

  private showNotice(notice?: Element) {
    this.notice?.destroy();
    this.notice = notice && this.node.addChild(build(notice));
  }
}

interface PagedListProps<Entry> extends NodeProps, ListSource<Entry> {
  width: number;
  height: number;
  /** Draws an entry around the origin. Rows are built as they scroll into view, so keep their state in the entry. */
  row: (entry: Entry, index: number) => Element;
  rowHeight?: number;
  gap?: number;
  ref?: (it: PagedListView<Entry>) => void;
}

/**
 * A list of any length, from an array or paged from a server. It ignores stale responses, requests a failed page again
 * when the player scrolls on, and offers a retry when the first page fails.
 *
 * ```tsx
 * <PagedList
 *   width={640}
 *   height={400}
 *   pageSize={10}
 *   load={(page, count) => fromReply(Linker('GetRankList', { page, count }), (reply) => reply.rank)}
 *   row={(player) => <PlayerRow player={player} />}
 * />
 * ```
 */
export function PagedList<Entry>(props: PagedListProps<Entry>) {
  const { load, pageSize, limit, autoLoad, empty, row, rowHeight = 84, gap = spacing.small, ...rest } = props;
  const { width, height, ref, children, ...place } = rest;
  let view: FreeListView;
  return (
    <PagedListView
      {...place}
      width={width}
      height={height}
      source={{ load, pageSize, limit, autoLoad, empty }}
      ref={(list) => {
        list.view = view;
        view.loadPage = (...call) => list.loadPage(...call);
        ref?.(list as PagedListView<Entry>);
      }}
    >
      <FreeListView
        width={width}
        height={height}
        itemSpace={gap}
        itemTemplate={screen('slot', () => <node width={width} height={rowHeight} />)}
        updateItem={(slot: Node, entry: Entry, index) => {
          // An entry that can't be drawn leaves its own row empty, not the rest of the list.
          trycatch(
            () => redraw(slot, row(entry, index)),
            () => slot.destroyChildren(),
          );
        }}
        ref={(it) => {
          view = it;
        }}
      />
      {children}
    </PagedListView>
  );
}
