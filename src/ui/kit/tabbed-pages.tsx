import { build, Component, type Element, type Node, type Size } from '#engine';
import { spacing, TOUCH_SIZE } from '../theme.ts';
import { TabBar } from './tabs.tsx';

export interface TabPage {
  title: string;
  /** The badge types that light the tab's red dot. */
  badges?: string[];
  /** Draws the page around the origin, in the space that the tabs leave. */
  page: (size: Size) => Element;
}

/**
 * Tabs with a page each. A page is built when its tab is chosen and destroyed when another one is, so its lists, timers and
 * `.for(this)` requests end with it: a late response never reaches the next tab.
 *
 * ```tsx
 * <TabbedPages
 *   width={900}
 *   height={500}
 *   pages={[
 *     { title: '任务', badges: ['task'], page: (size) => <TaskPage {...size} /> },
 *     { title: '记录', page: (size) => <RecordList {...size} columns={columns} load={load} /> },
 *   ]}
 * />
 * ```
 */
export class TabbedPages extends Component {
  pages: TabPage[] = [];
  /** Puts the tabs in a column on the left instead of a row on top. */
  vertical = false;
  tabWidth = 200;
  /** Runs whenever a page has been built, the first one too. */
  change?: (index: number, page: Node) => void;
  /** The root of the current page. */
  page?: Node;
  private chosen = 0;
  private bar?: Node;

  get selected() {
    return this.chosen;
  }

  set selected(index: number) {
    if (index === this.chosen && this.page) return;
    this.chosen = index;
    if (!this.bar) return;
    this.rebuild();
    this.bar.getComponent(TabBar)!.selected = index;
  }

  /** The first page is built in the first frame, so that the screen's `init` can still select another. */
  override start() {
    if (!this.bar) this.setPages(this.pages, this.chosen);
  }

  /** Replaces the tabs, e.g. with ones from a server. */
  setPages(pages: TabPage[], selected = 0) {
    const { vertical, tabWidth } = this;
    const { width, height } = this.node;
    const place = vertical
      ? { width: tabWidth, height, x: (tabWidth - width) / 2 }
      : { width: Math.min(width, pages.length * tabWidth), y: (height - TOUCH_SIZE) / 2 };
    this.pages = pages;
    this.chosen = selected;
    this.bar?.destroy();
    this.bar = this.node.addChild(
      build(
        <TabBar
          {...place}
          vertical={vertical}
          tabs={pages.map(({ title }) => title)}
          badges={pages.map(({ badges }) => badges)}
          selected={selected}
          change={(index) => {
            this.selected = index;
          }}
        />,
      ),
    );
    this.rebuild();
  }

  /** Rebuilds the current page. */
  rebuild() {
    this.page?.destroy();
    this.page = undefined;
    const tab = this.pages[this.chosen];
    if (!tab) return;
    const left = this.vertical ? this.tabWidth + spacing.small : 0;
    const top = this.vertical ? 0 : TOUCH_SIZE + spacing.small;
    const page = build(tab.page({ width: this.node.width - left, height: this.node.height - top }));
    page.x += left / 2;
    page.y -= top / 2;
    this.page = this.node.addChild(page);
    this.change?.(this.chosen, page);
  }
}
