/*
 * Holds the task pages behind tabs and lets them share one task list. `onLoad` finds out which
 * pages are offered, `setFirstPage` picks one of them, and `start` shows it, so they must run in
 * this order. Every page change and refresh ends in `reload`, which fetches the task data and lets
 * the current page fill itself and the list.
 */
import { bus, Component, screen } from '#engine';
import { gx, newBuryingPoint } from '#framework';
import { DRAW_NEW_USER_TICKET_SUCCESS, EVENT_REFRESH_ACCOUNT, isOn } from '#platform';
import { forgetContent, loadThrough, notifyBadge, PopupFrame, TabBar } from '#ui';
import { REFRESH_CONTENT } from '../events.ts';
import { SproutTasks, type SproutView } from '../ladder/sprout-view.tsx';
import { TaskList, type TaskRows } from '../task-list.tsx';
import { DailyTasks, type DailyView } from './daily-view.tsx';
import { LIST, SIDE } from './layout.ts';

const PAGES = {
  DailyView: { title: '每日任务', badges: ['daily', 'active'], event: 'A_VELQUIN0114000067' },
  SproutView: {
    title: '赚金任务',
    badges: ['upstar', 'doyen', 'master', 'king', 'sproutAward'],
    event: 'A_VELQUIN0114000069',
  },
};

type Page = keyof typeof PAGES;

/** The player's tasks: the daily ones, and the ladder for newcomers. */
export class NewTaskPop extends Component {
  readonly outsideClose = false;
  tabs!: TabBar;
  list!: TaskRows;
  /**
   * The order is that of the tabs, so a tab's index is also an index into this array.
   */
  private readonly offered: Page[] = [];
  private page: Page = 'DailyView';
  /**
   * A page is created when it is first shown and then kept, so switching back only activates it
   * again.
   */
  private readonly views: { DailyView?: DailyView; SproutView?: SproutView } = {};

  override onLoad() {
    const { isSprout } = gx.account;
    if (isOn('task_day')) this.offered.push('DailyView');
    if (isSprout && isOn('sproutTask')) this.offered.push('SproutView');
  }

  /** If the requested page is unavailable, the other one shows; if both are, the daily page does. */
  setFirstPage(page: Page) {
    this.page = this.offered.includes(page) ? page : (this.offered[0] ?? 'DailyView');
  }

  override start() {
    const { offered, tabs } = this;
    tabs.badges = offered.map((page) => PAGES[page].badges);
    // With no page on offer there are no tabs and the index is -1, while the daily page still
    // shows.
    tabs.setTabs(
      offered.map((page) => PAGES[page].title),
      offered.indexOf(this.page),
    );
    this.showPage(this.page);
    // A page sends this event from its own node once its claims are done. It is stopped here
    // because this popup handles it.
    this.listen(this.node, REFRESH_CONTENT, (event) => {
      event.stop();
      this.reload();
    });
    this.listen(gx.account, EVENT_REFRESH_ACCOUNT, () => this.reload());
    this.listen(bus, DRAW_NEW_USER_TICKET_SUCCESS, () => this.reload());
    notifyBadge('totalTask', false);
  }

  override onDestroy() {
    notifyBadge('totalTask', false);
  }

  onTitleClick(index: number) {
    const page = this.offered[index]!;
    this.showPage(page);
    // Reported here and not in `showPage`, which `start` also calls without any click.
    newBuryingPoint(PAGES[page].event);
  }

  private showPage(page: Page) {
    const { views, node } = this;
    this.page = page;
    if (page === 'DailyView') views.DailyView ??= node.addChildByClone(DailyTasks);
    else views.SproutView ??= node.addChildByClone(SproutTasks);
    for (const [name, view] of Object.entries(views)) view.node.active = name === page;
    // Clears the list, so that the other page's rows don't show under this page's header during the request.
    this.list.show([], true);
    forgetContent(this);
    this.reload();
  }

  /**
   * The page is looked up when the data arrives, not when the request starts. If the player
   * switches tabs in between, the page now showing gets filled.
   */
  private reload() {
    loadThrough(
      this,
      (done, failed) => gx.account.taskConfig.refreshData(done, failed),
      () => this.views[this.page]?.fill(this.list),
    );
  }
}

export default screen(NewTaskPop, (pop, part) => (
  <PopupFrame title="任务" width={1170} height={640}>
    <TabBar
      ref={part.tabs}
      vertical
      width={SIDE.width + 8}
      height={136}
      x={SIDE.x}
      y={194}
      change={(index) => pop.onTitleClick(index)}
    />
    <TaskList ref={part.list} {...LIST} />
  </PopupFrame>
));
