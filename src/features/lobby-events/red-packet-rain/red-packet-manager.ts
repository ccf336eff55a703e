import { Component, defineEvent, Node } from '#engine';
import { gx, isHostType, Linker, Popup, Prefaber, serverClock } from '#framework';
import { clock, TIME_TICK, TimeTick } from '#ui';
import type { RainWindow } from './endpoints.ts';

const Phase = { near: 0, far: 1, running: 2, ended: 3 } as const;
type Phase = (typeof Phase)[keyof typeof Phase];

/**
 * Emitted by the manager's node: with the time left, every second while the rain is near; otherwise with the new phase,
 * when it changes.
 */
export const TIME_SHOW = defineEvent<string | Phase>('time-show');

const NEAR_SECONDS = 12 * 3600;
const COUNTDOWN_SECONDS = 10;
/** The milliseconds after its start in which a rain still opens. */
const LATEST_START = 1000;
/** Seconds between requests while the server keeps answering with a window that has ended. They double each time. */
const RETRY = { first: 5, longest: 30 };
const LAYER_Z = 10_002;
/** Seconds by which a timer may run ahead of the server's clock. */
const TIMER_TOLERANCE = 0.1;

/** Whole seconds, rounded up. */
const secondsUntil = (time: number) => Math.ceil(serverClock.secondsUntil(time) - TIMER_TOLERANCE);

/** Watches the clock in a scene, and opens the red-packet rain when its window begins. */
export class RedPacketManager extends Component {
  /** In seconds. Absent while there is none, and while the next one is being requested. */
  private window?: { start: number; end: number };
  /** Whether this window's timing has been requested. */
  private raining = false;
  private step: Phase = Phase.near;
  private ticker?: TimeTick;
  private retrySeconds = 0;

  override onLoad() {
    const config = gx.account.initConfig;
    if (!config || isHostType('WEIXIN')) return;
    this.node.keepsTime = true;
    this.listen(this.node, TIME_TICK, () => this.onTick());
    if (config.redpacket) this.takeWindow(config.redpacket);
    else this.requestWindow();
  }

  /** Without a window in the reply, the manager stays idle for the rest of the scene. */
  private requestWindow() {
    Linker('GetRedPacketConfig')
      .for(this)
      .showMessage(false)
      .finally(
        this.whileValid(() => {
          if (this.ticker && !this.window) this.node.emits(TIME_SHOW, Phase.ended);
        }),
      )
      .request((reply) => this.takeWindow(reply?.redpacket), 'ignore');
  }

  private takeWindow({ startTime, endTime, packetNum = 0 }: RainWindow = {}) {
    if (startTime === undefined || endTime === undefined) return;
    this.window = { start: startTime / 1000, end: endTime / 1000 };
    this.step = Phase.near;
    this.raining = false;
    gx.account.redpacketNum = packetNum;
    this.ticker ??= this.node.addComponent(TimeTick);
  }

  private onTick() {
    const { window, ticker } = this;
    if (!window || !ticker) return;
    if (ticker.timestamp >= window.end) return this.onEnded();
    this.retrySeconds = 0;
    const left = Math.ceil(window.start - ticker.timestamp);
    if (left <= COUNTDOWN_SECONDS + 1) this.requestTiming();
    if (left <= 0) return this.announce(Phase.running);
    if (left >= NEAR_SECONDS) return this.announce(Phase.far);
    this.step = Phase.near;
    this.node.emits(TIME_SHOW, clock(left));
  }

  private announce(phase: Phase) {
    if (this.step !== phase) this.node.emits(TIME_SHOW, phase);
    this.step = phase;
  }

  private onEnded() {
    this.announce(Phase.ended);
    this.window = undefined;
    this.after(this.retrySeconds, () => this.requestWindow());
    this.retrySeconds = Math.min(this.retrySeconds * 2 || RETRY.first, RETRY.longest);
  }

  private requestTiming() {
    if (this.raining) return;
    this.raining = true;
    Linker('GetRedPacketInfo')
      .for(this)
      .request(({ startTime, endTime }) => {
        if (startTime <= -LATEST_START || endTime <= startTime) return;
        const { now } = serverClock;
        const open = () => openRain(now + startTime, now + endTime);
        const wait = startTime / 1000 - COUNTDOWN_SECONDS;
        if (wait <= 0) open();
        else this.after(wait, open);
      }, 'ignore');
  }
}

/** The times are the server's. While the layer loads, a part of the rain may pass. */
function openRain(start: number, end: number) {
  const popups = Popup.getScript();
  // A rain that opened during a scene change has survived it.
  if (popups.curtain?.isValid) return;
  // The back key does nothing, since it would close or open a popup behind the rain.
  const shadow = popups.createShadow(undefined, () => {});
  const remove = () => {
    shadow.destroy();
    popups.openNext();
  };
  shadow.zOrder = 1;
  popups.curtain = shadow;
  Prefaber('RedPacketLayer')
    .attachTo(shadow, LAYER_Z)
    .load((layer) => {
      layer.onEnd = remove;
      const countdown = Math.max(0, secondsUntil(start));
      const duration = secondsUntil(end) - countdown;
      if (duration > 0) layer.initCountDown(countdown, duration);
      else remove();
    }, remove);
}

export default function install(scene: Node) {
  scene.addChild(new Node('RedPacketManager')).addComponent(RedPacketManager);
}
