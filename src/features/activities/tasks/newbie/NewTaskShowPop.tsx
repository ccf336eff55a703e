/*
 * Shows the newbie tasks in a popup and keeps them current while it is open. `init` stores the
 * task to open and starts the first load; account refreshes and socket messages start further
 * ones, all through `reload`. After each load `fill` builds the list if needed, fills it and
 * scrolls to the open task. An offer below the list shows until the cannon level that brings all
 * awards, and the list is shorter meanwhile.
 */
import { build, bus, Component, Digits, Label, type Node, Sprite, screen } from '#engine';
import { closePopup, gx, Popup } from '#framework';
import { EVENT_REFRESH_ACCOUNT, FIRST_CHARGED, isOn, NEWBIE_CLICK } from '#platform';
import { TaskNewBieMsg } from '#src/room/messages/index.ts';
import { loadThrough, Panel, PopupFrame, PushButton } from '#ui';
import { REFRESH_TASK } from '../events.ts';
import { onPurple } from '../looks.tsx';
import { LIST_WIDTH, TaskList, type TaskRows } from '../task-list.tsx';

/** The cannon level that brings all newbie awards at once. */
const ALL_AWARDS_LEVEL = 100;
const OUT_OF_SIGHT = 10_000;
/**
 * The content spans y 250 down to -274. With the offer, the list is 524 - 102 = 422 high and ends
 * at -172, which leaves a gap of 6 above the offer's top edge at -178.
 */
const CONTENT = { top: 250, height: 524 };
const OFFER_HEIGHT = 96;

/** Lists all newbie tasks, of which only the current one is open. */
export class NewTaskShowPop extends Component {
  readonly outsideClose = false;
  offer!: Node;
  private list?: TaskRows;
  private openTaskId?: number;
  private openRow = 0;
  private isLoading = false;
  /**
   * Set when a reload is asked for during a request, so that one more follows it.
   */
  private isStale = false;

  override start() {
    for (const claimed of [REFRESH_TASK, NEWBIE_CLICK]) this.listen(bus, claimed, () => closePopup(this));
    this.listen(gx.account, EVENT_REFRESH_ACCOUNT, () => this.reload());
    gx.WSLinkManager?.on(TaskNewBieMsg, () => this.reload(), this);
  }

  init(openTaskId?: number) {
    this.openTaskId = openTaskId;
    this.reload();
  }

  /** Progress can come with every shot, so only one request is in flight and the rest are folded into the next. */
  private reload() {
    // Both sets and clears the flag: a call during a request marks it stale and stops, a call
    // while idle starts afresh. Three calls during one request lead to a single further request.
    this.isStale = this.isLoading;
    if (this.isLoading) return;
    loadThrough(
      this,
      (done, failed) => {
        this.isLoading = true;
        // Wraps success and failure alike, since a flag left on after a failure would block every
        // later reload.
        const endWith = (callback: () => void) =>
          this.whileValid(() => {
            // Must be cleared before the `reload` below, which would otherwise return at once.
            this.isLoading = false;
            callback();
            if (this.isStale) this.reload();
          });
        gx.account.taskConfig.refreshData(endWith(done), endWith(failed), false, 'newbie');
      },
      () => this.fill(),
    );
  }

  private fill() {
    const { ownCannonLevel, taskConfig } = gx.account;
    const hasOffer = ownCannonLevel < ALL_AWARDS_LEVEL;
    // The list's height depends on the offer, so a new list is built only when the offer appears
    // or goes.
    if (!this.list || hasOffer !== this.offer.active) this.buildList(hasOffer);
    const tasks = taskConfig.getDataByType('newbie');
    this.list?.show(tasks, true, (row, { taskId }) => row.setOpen(taskId === this.openTaskId));
    // A finished task sorts behind the unfinished ones, where its button would be out of view.
    const openRow = Math.max(
      0,
      tasks.findIndex(({ taskId }) => taskId === this.openTaskId),
    );
    // Scrolls only when the open task has changed its row, so that a refresh doesn't undo the
    // player's own scrolling.
    if (openRow !== this.openRow) this.list?.scrollToRow(openRow);
    this.openRow = openRow;
  }

  private buildList(hasOffer: boolean) {
    const height = CONTENT.height - (hasOffer ? OFFER_HEIGHT + 6 : 0);
    const keep = (list: TaskRows) => {
      this.list = list;
    };
    this.offer.active = hasOffer;
    this.list?.node.destroy();
    this.node.addChild(build(<TaskList ref={keep} height={height} y={CONTENT.top - height / 2} />));
  }

  /** Opens the offer that raises the cannon level fastest, and hides this popup meanwhile. */
  openLock() {
    const { recharge } = gx.account;
    const comeBack = this.whileValid(() => {
      this.node.y = 0;
    });
    this.node.y = OUT_OF_SIGHT;
    // The first-charge popup is for players who have paid nothing yet, while that feature is on;
    // the others get the shop.
    if (recharge === 0 && isOn('firstCharge')) {
      Popup('FirstChargePop')
        .finally(comeBack)
        .show(undefined, (result) => result === FIRST_CHARGED && this.isValid && closePopup(this));
    } else {
      Popup('ShopPop').finally(comeBack).show();
    }
  }
}

export default screen(NewTaskShowPop, (pop, part) => (
  <PopupFrame title="新手任务" width={930} height={620}>
    <Panel
      nodeRef={part.offer}
      picture="task-plate"
      width={LIST_WIDTH}
      height={OFFER_HEIGHT}
      y={CONTENT.top - CONTENT.height + OFFER_HEIGHT / 2}
      active={false}
    >
      <Sprite picture="chest-gold" width={88} height={88} x={-364} y={4} />
      <Label {...onPurple} string="解锁" size={26} anchorX={1} x={-252} />
      <Digits font="gold" string={String(ALL_AWARDS_LEVEL)} size={42} x={-204} fit={88} />
      <Label {...onPurple} string="级可获得全部新手任务奖励" size={26} anchorX={0} x={-156} />
      <PushButton text="一键领取" look="gold" x={310} click={() => pop.openLock()} />
    </Panel>
  </PopupFrame>
));
