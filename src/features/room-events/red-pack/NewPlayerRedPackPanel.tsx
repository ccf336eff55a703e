/*
 * Follows a new player's red pack from shots to draw to the next room. The info message sets the
 * copy of the counts, the countdown and the first state; progress messages then raise the count
 * until `Firing` turns into `Ready`. `changeState` is the one place that switches the views, the
 * guide and the hold on the slot. A click acts by state: it opens the draw popup or the exchange
 * form, or enters the next room. The panel listens for draw results too and hands them to the
 * popup.
 */
import {
  bus,
  Component,
  having,
  Label,
  type Node,
  type ProgressBar,
  RichText,
  Sprite,
  screen,
  type Timer,
} from '#engine';
import { gx, Popup, Toast } from '#framework';
import {
  CannonFireMsg,
  NewPlayerFireDrawMsg,
  NewPlayerFireTimesUpdateMsg,
} from '#src/room/messages/index.ts';
import { CANNON_LEVEL_CHANGE } from '#src/room/seats/control.ts';
import { CountdownLabel, daysText, Glory, Meter, Panel, Sparkles, Sway, text } from '#ui';
import { SlotPlate } from '../slot-plate.tsx';
import { hideGuide, isGuideDue, showGuide } from './guide.tsx';
import type { NewPlayerRedPackPop } from './NewPlayerRedPackPop.tsx';
import { type RedPackInfo, shotsNeeded } from './red-pack.ts';

/** No message leads to `AllClear`, which offers the exchange form. */
type State = 'Firing' | 'Ready' | 'Clear' | 'AllClear';

/** Seconds from the first shot to the first guide. */
const GUIDE_DELAY = 5;

const timeText = (left: number) => `剩余时间 ${daysText(left)}`;

/**
 * Looked up at each use, because the menu may not be there; the calls are then skipped.
 */
const slot = () => gx.ControlManager?.menuLayer?.operationManager;

/**
 * The new player's red pack in the room's slot: the shots to the next draw, the draw, and then a link to the next room.
 */
export class NewPlayerRedPackPanel extends Component {
  /** Holds a node for each state, by its name. */
  views!: Node;
  progress!: ProgressBar;
  shotsLabel!: RichText;
  countdown!: CountdownLabel;
  state?: State;
  private redPackInfo?: RedPackInfo;
  private guideTimer?: Timer;
  private onFinish?: () => void;
  private drawPopup?: NewPlayerRedPackPop;

  override onLoad() {
    const link = gx.WSLinkManager;
    link?.on(NewPlayerFireTimesUpdateMsg, ({ curWaterFlow }) => this.onProgress(curWaterFlow), this);
    // Does nothing if the draw popup has not been opened yet.
    link?.on(NewPlayerFireDrawMsg, ({ awardId }) => this.drawPopup?.onDrawn(awardId), this);
    link?.on(CannonFireMsg, ({ place }) => this.onShot(place), this);
    // The shots still needed are worked out again when the cannon's level changes, without waiting
    // for new progress.
    this.listen(bus, CANNON_LEVEL_CHANGE, () => this.showProgress());
  }

  /** The callback runs when the time is up, or the credit has been exchanged. */
  setFinishCallback(onFinish: () => void) {
    this.onFinish = onFinish;
  }

  onNewPlayerFireInfo(info: RedPackInfo) {
    // A copy, because `onProgress` writes the new count into it.
    this.redPackInfo = { ...info };
    this.startCountdown(info.endTime);
    this.showProgress();
    // An unfinished pack is ready once the count reaches the need: 100 of 100 gives `Ready`, 99
    // gives `Firing`. A finished one either leads on to a room or leaves the slot.
    if (!info.isFinish) this.changeState(info.curWaterFlow >= info.needWaterFlow ? 'Ready' : 'Firing');
    else if (info.jumpRoomId) this.changeState('Clear');
    else {
      // Comes before the removal, since leaving `Ready` has to release the slot while the panel is
      // still in it.
      this.changeState(undefined);
      slot()?.removeOperation(this.node);
      this.node.active = false;
    }
  }

  onPanelClick() {
    const { state, redPackInfo: info } = this;
    if (!state || !info) return;
    hideGuide(this.node);
    if (state === 'Clear') enterRoom(info.jumpRoomId);
    else if (state === 'AllClear')
      Popup('NewPlayerRedPackDrawPop').show(undefined, (result) => result && this.onFinish?.());
    else {
      Popup('NewPlayerRedPackPop').show(
        (pop) => {
          this.drawPopup = pop;
          // The popup may arrive after a newer info message, so the current info is preferred to
          // the one from the click.
          pop.init(this.redPackInfo ?? info);
        },
        this.whileValid(() => this.state === 'Firing' && showGuide('FIRE_TASK_CONTINUE', this.node)),
      );
    }
  }

  /**
   * Each view is named after its state, so `undefined` hides them all. Repeating the present state
   * returns early and does not force the slot or show the guide again.
   */
  private changeState(state: State | undefined) {
    const { node } = this;
    if (state === this.state) return;
    if (this.state === 'Ready') slot()?.cancelForce(node);
    this.state = state;
    for (const view of this.views.children) view.active = view.name === state;
    hideGuide(node);
    if (state !== 'Ready') return;
    slot()?.changeTo(node, true);
    showGuide('FIRE_TASK_COMPLETE', node);
  }

  private onProgress(fired: number) {
    const info = this.redPackInfo;
    // The count is a running total and must not fall. With 40 known, a late message with 30 is
    // dropped, and one with 60 replaces the 40.
    if (!info || fired < info.curWaterFlow) return;
    info.curWaterFlow = fired;
    this.showProgress();
    if (this.state === 'Firing' && fired >= info.needWaterFlow) this.changeState('Ready');
  }

  private showProgress() {
    const info = this.redPackInfo;
    if (!info) return;
    this.shotsLabel.string = `再开<color=#ffe04a>${shotsNeeded(info)}</color>炮抽红包`;
    // The division comes before `||`, so 0 of 0, which is not a number, becomes 0. A count above
    // the need stays at a full bar.
    this.progress.progress = Math.min(1, info.curWaterFlow / info.needWaterFlow || 0);
  }

  private onShot(place: number) {
    // One guide at a time: while the timer runs, further shots change nothing. Shots from other
    // seats do not count.
    if (this.guideTimer || this.state !== 'Firing' || !gx.CannonManager?.getOccupied(place)?.isOwn) return;
    if (!isGuideDue('FIRE_TASK_START')) return;
    this.guideTimer = this.after(GUIDE_DELAY, () => {
      this.guideTimer = undefined;
      // The pack may have become ready during the five seconds, and then this guide no longer
      // fits.
      if (this.state === 'Firing') showGuide('FIRE_TASK_START', this.node);
    });
  }

  private startCountdown(endTime: number) {
    // `endTime` and the server's time are both in seconds. An `endTime` of 0 means no limit: the
    // label stays empty and the finish callback is not run from here.
    const secondsLeft = endTime ? endTime - gx.account.serverTimestamp : 0;
    // The info message can come again, so a countdown from the former one must end first.
    this.countdown.stop();
    if (secondsLeft > 0) this.countdown.countDown(secondsLeft, () => this.onFinish?.());
    else this.countdown.string = '';
  }
}

function enterRoom(roomId: number) {
  const { roomConfig, coins } = gx.account;
  // A room without a configuration counts as having no minimum. The lock is checked before the
  // coins, so a locked room gives the message about the cannon level.
  const least = roomConfig.getRoomConfigById(roomId)?.enterMinMoney ?? 0;
  if (!roomConfig.isRoomUnlcoked(roomId)) Toast('炮等级不足，无法进入').show();
  else if (coins < least) Toast(`您的金币不足${least}，无法进入该房间`).show();
  else gx.SceneManager.enterGameRoom(roomId);
}

/**
 * The name has to be a `State`, because `changeState` finds the view by it. All start hidden until
 * the first state is set.
 */
const Invitation = ({ name, words, action }: { name: State; words: string; action: string }) => (
  <node name={name} y={12} active={false}>
    <Label {...text.gold} string={words} x={-64} fit={170} />
    <node x={88} also={having(Sway, { turn: 3, seconds: 0.9 })}>
      <Panel picture="button-gold" width={180} height={76} scale={0.7} />
      <Label {...text.count} string={action} y={3} />
    </node>
    <Sparkles width={300} height={50} count={4} />
  </node>
);

export default screen(NewPlayerRedPackPanel, (panel, part) => (
  <SlotPlate look="rose" click={() => panel.onPanelClick()}>
    <Glory size={140} x={-160} />
    <Sprite
      picture="red-pack"
      width={61}
      height={84}
      x={-160}
      also={having(Sway, { turn: 7, seconds: 1.6 })}
    />
    <node ref={part.views} x={44}>
      <node name="Firing" active={false}>
        <RichText {...text.count} ref={part.shotsLabel} y={28} />
        <Meter ref={part.progress} look="gold" width={384} height={32} scale={0.75} y={-1} />
      </node>
      <Invitation name="Ready" words="红包已就绪" action="抽红包" />
      <Invitation name="Clear" words="新渔场等着您" action="前往" />
      <Invitation name="AllClear" words="话费已到手" action="兑换" />
    </node>
    <CountdownLabel {...text.count} ref={part.countdown} write={timeText} size={18} x={44} y={-29} />
  </SlotPlate>
));
