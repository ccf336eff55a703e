/*
 * Runs the menu during a match, from entry to the offer of another play. `onLoad` fixes the
 * closing moment and subscribes to the clock and to the room's messages. Ticks drive the task
 * panel, the closing warnings and the final cut-off, while messages update the hunt or end the
 * play. When a result arrives, the terms of the next play are requested at the same time as the
 * result popup is prepared. Either may be ready first, so the terms reach the popup through `init`
 * or through `showTerms`.
 */
import { Component, having, type Node, screen } from '#engine';
import { gx, Linker, newBuryingPoint, Popup, type ResultOf, serverClock, Toast } from '#framework';
import { MenuButton } from '#src/room/menus/menu-button.tsx';
import { PLACES } from '#src/room/menus/places.ts';
import { FightResultMsg, FightTaskAwardMsg, FightTaskInfoMsg } from '#src/room/messages/index.ts';
import { RECONNECTED } from '#src/room/scene/GameScene.tsx';
import { TIME_TICK, TimeTick } from '#ui';
import type { PlayTerms } from '../endpoints.ts';
import { lacksCoins, ownPrice } from '../play-button.tsx';
import type { FightResultPop } from './FightResultPop.tsx';
import { FightGuideLayer } from './fight-guide.tsx';
import { type FightResult, type FightTask, holdsTask, isDailyRoom } from './room.ts';
import { type FightTimeTask, TaskPanel } from './time-task.tsx';

/** Minutes before the match closes at which the player is warned. */
const WARNINGS = [1, 3, 5];
/** A warning that is overdue by more seconds than these would state a wrong time. */
const WARNING_DELAY = 5;
const RETRY_SECONDS = 3;

/** The menu of a match: the ranking, the hunts, the closing time and the end of a play. */
export class FightMenuLayer extends Component {
  btnRank!: Node;
  taskPanel!: FightTimeTask;
  /**
   * Set by the first result and never reset here, so a later result for the same play is ignored.
   */
  isFightFinish = false;

  /** What the next play costs; requested when this one has ended. */
  private terms?: PlayTerms;
  private resultPop?: FightResultPop;
  /**
   * The smallest warning passed so far. Infinity lets the first one through.
   */
  private lastWarning = Number.POSITIVE_INFINITY;
  /** In milliseconds. It is fixed at entry, since a time of day means another moment after midnight. */
  private closesAt = Number.POSITIVE_INFINITY;

  private get match() {
    return gx.SceneManager.roomData;
  }

  override onLoad() {
    const { node } = this;
    const link = gx.WSLinkManager;
    const { matchEndTime } = this.match;
    // Without an end time `closesAt` stays infinite, so neither the warnings nor the cut-off can
    // occur.
    if (matchEndTime) this.closesAt = serverClock.parse(matchEndTime);
    this.listen(node, TIME_TICK, () => this.onTimeTick());
    // Without a link the clock still runs, but there is no guide, no message handling and no task
    // request.
    if (!link) return;
    node.getComponent(FightGuideLayer)!.startGuide(this.btnRank, this.taskPanel.panel);
    link.on(FightResultMsg, (result) => this.onResult(result), this);
    link.on(FightTaskInfoMsg, (task) => this.onTask(task), this);
    link.on(FightTaskAwardMsg, (award) => this.onTaskAward(award), this);
    this.listen(link.node, RECONNECTED, () => node.getComponent(TimeTick)!.syncServerTime());
    // Comes after the handlers are registered, so that the reply finds `onTask` already listening.
    this.taskPanel.requestTask();
  }

  private onTimeTick() {
    this.taskPanel.onTimeTick();
    // `closesAt` is in milliseconds and the server clock's timestamp in seconds, hence the
    // division.
    const left = this.closesAt / 1000 - serverClock.timestamp;
    if (left <= 0) {
      gx.WSLinkManager?.onBreakoff({ error: '竞技场关闭明日再来哦！', tips: '（子弹未耗尽则本局积分清空）' });
      return;
    }
    // Picks the smallest window that holds the time left: 170 seconds gives 3, 50 seconds gives 1,
    // and 400 seconds gives none.
    const minutes = WARNINGS.find((each) => left <= each * 60);
    // Each warning is dealt with once, and the values can only fall: after 3, only 1 is still to
    // come.
    if (!minutes || minutes >= this.lastWarning) return;
    // Recorded even if the toast is then held back. A player who enters with 170 seconds left is
    // 10 seconds late for the 3-minute warning, so it is skipped silently, and the next to show is
    // the 1-minute one.
    this.lastWarning = minutes;
    if (minutes * 60 - left <= WARNING_DELAY) Toast(`竞技场${minutes}分钟后关闭！`).show();
  }

  private onTask(task: FightTask) {
    // A task message without a task to hold hides the panel instead of updating it.
    if (holdsTask(task)) this.taskPanel.updateProgress(task);
    else this.taskPanel.playHide();
  }

  private onTaskAward({ scoreGain, scoreTotal }: ResultOf<typeof FightTaskAwardMsg>) {
    const seat = gx.ControlManager?.battery;
    if (seat) {
      // The seat takes the server's total instead of adding the gain to its own score, so the two
      // can't drift apart. The gain is only shown, as a floating label, when the panel calls back.
      seat.score = scoreTotal;
      seat.stressGainScore();
    }
    this.taskPanel.onComplete(() => gx.AwardManager?.textsLayer.floatLabel({ x: 0, y: 0 }, scoreGain));
  }

  private onResult(result: FightResult) {
    if (this.isFightFinish) return;
    this.isFightFinish = true;
    // The next play is a new one, with its opening banner.
    this.match.signMark = 0;
    newBuryingPoint(isDailyRoom() ? 'A_VELQUIN0116000995' : 'A_VELQUIN0116001006');
    // Started before the panel's closing callback, so the terms may already be there when the
    // popup opens.
    this.loadTerms(true);
    this.taskPanel.onGameEnd(() =>
      Popup('FightResultPop').show(
        (pop) => {
          this.resultPop = pop;
          // `terms` is read when the popup is ready, not when the result came in; if it is still
          // undefined, `loadTerms` delivers it later.
          pop.init(result, this.terms, () => this.onFightAgain());
        },
        () => gx.SceneManager.loadScene('HomeScene'),
      ),
    );
  }

  /** The result doesn't wait for this; only playing again does. */
  private loadTerms(isFirstTry: boolean) {
    // Asks for the ranking because its reply also carries the `PlayTerms`. A failed request is
    // repeated after `RETRY_SECONDS` for as long as this component is valid; only the first try
    // shows the loading sign and messages.
    Linker('GetArenaRank', { matchId: this.match.matchId! })
      .for(this)
      .showLoading(isFirstTry)
      .showMessage(isFirstTry)
      .finally(
        (end) => end !== 'success' && this.isValid && this.after(RETRY_SECONDS, () => this.loadTerms(false)),
      )
      .request(({ info }) => {
        this.terms = info;
        // The popup may not exist yet or may be gone already. In the first case `init` picks up
        // the stored terms.
        if (this.resultPop?.isValid) this.resultPop.showTerms(info);
      }, 'ignore');
  }

  onFightAgain() {
    const { match, terms } = this;
    const { matchId, matchType, roomId, matchSignEndTime } = match;
    // Does nothing until the terms have arrived. The ids are optional in the room data, so this
    // also narrows them for `enterFightRoom`.
    if (!terms || !matchId || !matchType || !roomId) return;
    const price = ownPrice(terms, !isDailyRoom());
    // The checks run from plays left, to coins, to the sign-up deadline, and only the first that
    // fails shows its toast.
    if (!price) Toast('参赛次数已用完！').show();
    else if (lacksCoins(price)) Toast('金币不足！').show();
    else if (matchSignEndTime && serverClock.secondsUntil(matchSignEndTime) < 0)
      Toast('报名时间已截至！').show();
    else gx.SceneManager.enterFightRoom(matchId, { ...match, matchType, roomId });
  }

  onFightRank() {
    newBuryingPoint('A_VELQUIN0116001013');
    Popup('ArenaRankPop').show((pop) => pop.init(isDailyRoom() ? 0 : 1));
  }
}

/**
 * `TimeTick` and `FightGuideLayer` must sit on this same node: `onLoad` fetches them with
 * `getComponent` and takes it for granted that they exist.
 */
export default screen(FightMenuLayer, (menu, part) => (
  <node fill also={[having(TimeTick), having(FightGuideLayer)]}>
    <MenuButton
      name="btnRank"
      nodeRef={part.btnRank}
      icon="icon-rank"
      caption="排名"
      tone="red"
      left={PLACES.menuLeft.left}
      centerY={40}
      click={() => menu.onFightRank()}
    />
    <TaskPanel ref={part.taskPanel} />
  </node>
));
