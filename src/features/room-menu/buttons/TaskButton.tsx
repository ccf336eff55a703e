import {
  bus,
  Component,
  easings,
  having,
  Label,
  Mask,
  moveTo,
  type Node,
  RadialProgress,
  Sprite,
  scaleTo,
  screen,
} from '#engine';
import { gx, newBuryingPoint, Popup, type ResultOf, Sound } from '#framework';
import { DRAW_NEW_USER_TICKET_SUCCESS } from '#platform';
import { MenuBadge, MenuButton } from '#src/room/menus/menu-button.tsx';
import { RedPacketTaskButtonMsg } from '#src/room/messages/index.ts';
import { BUTTON_SIZE, NotifyBadge, Panel, text } from '#ui';

/** The task version that brought red tickets. */
const TICKETS_VERSION = 111;
const RING_RADIUS = 30;
/** Seconds for which a gain shows. */
const GAIN_SECONDS = 2;
const NOTE_X = { shown: -250, hidden: 50 };
/** As narrow as the neighbouring column, since the seat begins beyond that. A part of it stays behind the button. */
const NOTE = { width: 160, height: 62 };
/** From the end of the neighbouring column to the note's middle: room for the last button's countdown. */
const NOTE_CLEARANCE = 54;
const AWARD_BADGES = ['daily', 'active', 'upstar', 'doyen', 'master', 'king', 'sproutAward', 'totalTask'];

/** A badge that slides out from behind the button. */
class SlidingBadge extends NotifyBadge {
  /** It slides across the neighbouring column, so it moves down when that column reaches its row. */
  override lateUpdate() {
    const column = gx.ControlManager?.menuLayer?.menuRight2?.node;
    const window = this.node.parent!;
    // Saves drawing through the mask while the note is behind the button.
    window.isDrawn = this.node.x < 0;
    if (!column) return;
    window.y = Math.min(0, window.parent!.pointFrom(column, { x: 0, y: -column.height }).y - NOTE_CLEARANCE);
  }

  override onRefreshBadge() {
    this.node.stopActions();
    this.node.run(moveTo(0.35, this.isRaised ? NOTE_X.shown : NOTE_X.hidden, 0, easings.sine.out));
  }
}

/** Opens the tasks. For newcomers it also fills a ring, each turn of which earns red tickets. */
export class TaskButtonCtrl extends Component {
  redPoint!: Node;
  /** The four faces, of which one shows. */
  btnOldVersion!: Node;
  btnPacket!: Node;
  btnFull!: Node;
  btnRange!: Node;
  rangeBar!: RadialProgress;
  rangeDot!: Node;
  packetAddLabel!: Label;
  title!: Label;

  /** Present while the ring runs. All in seconds; `timeCountTotal` counts this visit only. */
  private ring?: { allowance: number; period: number; timeCount: number; timeCountTotal: number };

  override onLoad() {
    const { isSprout, userTaskVersion, initConfig, statusData } = gx.account;
    this.title.string = isSprout ? '萌新任务' : '任务';
    if (userTaskVersion < TICKETS_VERSION) return;
    const allowance = Number(initConfig?.autoSendRedTickterSumTime);
    const period = Number(initConfig?.autoSendRedTickterTime);
    if (isSprout && period > 0 && (statusData.userSendRedTickterSumTime ?? 0) < allowance)
      this.startRing(allowance, period);
    else this.showPacket();
  }

  private startRing(allowance: number, period: number) {
    this.ring = { allowance, period, timeCount: 0, timeCountTotal: 0 };
    this.redPoint.scale = 0;
    this.showFace(this.btnRange);
    gx.WSLinkManager?.on(RedPacketTaskButtonMsg, (gain) => this.onGain(gain), this);
    this.listen(bus, DRAW_NEW_USER_TICKET_SUCCESS, () => this.showPacket());
  }

  override update(seconds: number) {
    const { ring } = this;
    if (!ring) return;
    if (!gx.account.isSprout) {
      this.showPacket();
      return;
    }
    ring.timeCount += seconds;
    ring.timeCountTotal += seconds;
    const isOver = ring.timeCountTotal > ring.allowance;
    if (isOver || ring.timeCount >= ring.period) {
      ring.timeCount = 0;
      gx.WSLinkManager?.send(RedPacketTaskButtonMsg);
    }
    if (isOver) this.showPacket();
    else this.drawRing(ring.timeCount / ring.period);
  }

  private drawRing(fraction: number) {
    const angle = fraction * Math.PI * 2;
    this.rangeBar.progress = -fraction;
    this.rangeDot.setPosition(RING_RADIUS * Math.sin(angle), RING_RADIUS * Math.cos(angle));
  }

  private onGain(gain: ResultOf<typeof RedPacketTaskButtonMsg>) {
    const account = gx.account;
    const { packetTime = account.statusData.userSendRedTickterSumTime ?? 0 } = gain;
    account.onPropsChange([gain]);
    account.statusData.userSendRedTickterSumTime = packetTime;
    if (this.ring && packetTime >= this.ring.allowance) this.ring = undefined;
    this.packetAddLabel.string = `+${gain.propNumAdd}`;
    this.showFace(this.btnFull);
    this.btnFull.scale = 0.5;
    this.btnFull.run(scaleTo(0.3, 1, easings.back.out));
    Sound.playSound('sGetJewel');
    this.after(GAIN_SECONDS, () => (this.ring ? this.showFace(this.btnRange) : this.showPacket()));
  }

  /** Ends the ring for this visit. */
  private showPacket() {
    this.ring = undefined;
    this.redPoint.scale = 1;
    this.showFace(this.btnPacket);
  }

  private showFace(shown: Node) {
    for (const face of [this.btnOldVersion, this.btnPacket, this.btnFull, this.btnRange])
      face.active = face === shown;
  }

  onBtnClick() {
    newBuryingPoint('A_VELQUIN0120001093');
    newBuryingPoint('A_VELQUIN0115000058');
    Popup('NewTaskPop').show((pop) => pop.setFirstPage('SproutView'));
  }
}

export default screen(
  TaskButtonCtrl,
  (it, part) => (
    <node width={BUTTON_SIZE} height={BUTTON_SIZE}>
      <node width={-NOTE_X.shown} height={NOTE.height} anchorX={1} also={having(Mask)}>
        <node name="foldPanel" x={NOTE_X.hidden} also={having(SlidingBadge, { notifyTypes: AWARD_BADGES })}>
          <Panel picture="purse" {...NOTE} anchorX={1} x={-NOTE_X.shown} />
          <Label {...text.gold} size={20} lineHeight={24} string={'任务完成\n快来领奖'} x={154} />
        </node>
      </node>
      <MenuButton name="button" icon="" tone="gold" click={() => it.onBtnClick()}>
        <Sprite nodeRef={part.btnOldVersion} picture="icon-tasks" width={54} height={54} y={5} />
        <Sprite nodeRef={part.btnPacket} picture="redPacket" width={56} height={56} y={5} active={false} />
        <node ref={part.btnRange} y={3} active={false}>
          <Sprite picture="menu-ring" width={68} height={68} color={0x5a2400} />
          <RadialProgress
            ref={part.rangeBar}
            picture="menu-ring"
            width={68}
            height={68}
            from={0.25}
            color={0x9dff5a}
          />
          <Sprite picture="redPacket" width={42} height={42} />
          <Sprite nodeRef={part.rangeDot} picture="sparkle" width={30} height={30} y={RING_RADIUS} />
        </node>
        <node ref={part.btnFull} y={4} active={false}>
          <Sprite picture="rays" width={130} height={130} color={0xffe04a} />
          <Sprite picture="redPacketTicket" width={56} height={56} />
          <Label {...text.gold} ref={part.packetAddLabel} y={20} />
        </node>
        <Label {...text.count} ref={part.title} size={19} y={-32} />
        <node ref={part.redPoint}>
          <MenuBadge types={AWARD_BADGES} />
        </node>
      </MenuButton>
    </node>
  ),
  { name: 'TaskButton' },
);
