/*
 * Shows a page of task levels with the player's ticket balance, its worth and the time left.
 * `onLoad` must run before `fill`, because it clones the level row that `fill` updates. The task
 * list belongs to the caller, and picking a level puts that level's tasks into it. `fill` can run
 * again after each data refresh and reads everything from the account anew.
 */
import { build, Component, Digits, Label, type Node, RichText, screen, TOUCH_START } from '#engine';
import { gx, Popup } from '#framework';
import { CountdownLabel, daysClock, IconButton, Panel, PushButton, Showpiece, text } from '#ui';
import { onRed } from '../looks.tsx';
import { HEADER, SIDE } from '../popup/layout.ts';
import type { TaskRows } from '../task-list.tsx';
import { LadderRow, LEVELS, type LevelRow } from './level-row.tsx';
import { prizeYuan, ticketBalance, valueText } from './tickets.ts';

const GUIDE_KEY = 'NEW_TASK_REDBAG_GUIDE';
/** The guide is for players below this cannon level. */
const GUIDE_LEVEL = 25;

/** The newcomer page: four levels of tasks that pay red tickets, and the way to cash those out. */
export class SproutView extends Component {
  header!: Node;
  balance!: Digits;
  value!: Label;
  timeLeft!: CountdownLabel;
  private levelRow!: LevelRow;

  override onLoad() {
    this.levelRow = this.header.addChildByClone(LadderRow);
  }

  fill(list: TaskRows) {
    const { taskConfig, ownCannonLevel } = gx.account;
    const current = taskConfig.getSproutUnlockLevel();
    const tickets = ticketBalance();
    this.balance.string = String(tickets);
    // The worth is cut to two decimals: 12345 tickets become 12340, divided by 1000, so the label
    // reads 12.34.
    this.value.string = valueText(tickets);
    this.timeLeft.countTo(taskConfig.sproutTaskData?.endTime ?? 0);

    // Made anew on each fill, so that a later pick works with the unlock level and list of the
    // latest fill.
    const select = (level: number) => {
      this.levelRow.show(current, level);
      list.show(taskConfig.getDataByType(LEVELS[level]!.list), false, (row) => {
        // The rows of a level that is still locked are listed but closed. Their hint names the
        // level just before the picked one: picking 3 while 1 is current names `LEVELS[2]`.
        if (level > current) row.setOpen(false, `完成${LEVELS[level - 1]!.title}可解锁此任务`);
      });
      list.scrollToRow(0);
    };
    this.levelRow.onSelect = select;
    // Every fill goes back to the current level, even if the player had picked another one.
    select(current);
    if (ownCannonLevel < GUIDE_LEVEL && !gx.GameManager.getLocalStorage(GUIDE_KEY)) showGuide(current);
  }

  onBtnRuleClick() {
    Popup('NewTaskRulePop').show();
  }

  /** What a cash-out takes and gives is unknown until the tasks have been loaded once. */
  onBtnDrawOutClick() {
    if (!gx.account.taskConfig.sproutTaskData) return;
    Popup('NewTaskDrawPop').show((pop) => pop.init(ticketBalance()));
  }
}

/** Highlights the levels and explains them, until the player touches the screen. */
function showGuide(level: number) {
  // Stored before anything is built, so a second fill while the guide is open doesn't open
  // another.
  gx.GameManager.setLocalStorage(GUIDE_KEY, true);
  // The callback refers to the constant being declared here, so it may run only after
  // `createShadow` has returned.
  const shadow = Popup.getScript().createShadow(undefined, () => shadow.destroy());
  const speech = `完成任务可免费获得<color=#FFD200>${prizeYuan()}元微信红包</>哦！`;
  const guide = build(
    <node name="guide">
      <Panel name="levels" picture="task-plate" {...HEADER} />
      <Panel picture="task-plate-red" width={660} height={110} x={160} y={20}>
        <RichText {...text.body} string={speech} size={30} x={30} />
        <Showpiece picture="redPacket" size={170} x={-340} y={6} />
      </Panel>
      <Label {...text.hint} string="点击任意位置继续" x={160} y={-70} />
    </node>,
  );
  // The copied row stands on a plate with the same `HEADER` placement as the page's own.
  shadow.addChild(guide).find('levels')!.addChildByClone(LadderRow).show(level, level);
  shadow.on(TOUCH_START, () => shadow.destroy());
}

export const SproutTasks = screen(SproutView, (view, part) => (
  <node>
    <Panel picture="task-plate-red" {...SIDE}>
      <Showpiece picture="redPacket" size={112} y={126} />
      <Label {...onRed} string="我的红包券" y={48} />
      <Digits ref={part.balance} font="gold" size={44} y={6} fit={200} />
      <Label {...onRed} ref={part.value} size={20} y={-34} fit={200} />
      <PushButton text="提现" look="gold" width={180} y={-92} click={() => view.onBtnDrawOutClick()} />
      <Label {...onRed} string="剩余时间" size={18} y={-146} />
      <CountdownLabel
        {...onRed}
        ref={part.timeLeft}
        write={(seconds) => (seconds ? daysClock(seconds) : '0天 0:00:00')}
        y={-173}
      />
      <IconButton
        name="rule"
        icon="icon-help"
        iconSize={40}
        width={64}
        height={64}
        x={82}
        y={170}
        click={() => view.onBtnRuleClick()}
      />
    </Panel>
    <Panel nodeRef={part.header} picture="task-plate" {...HEADER} />
  </node>
));
