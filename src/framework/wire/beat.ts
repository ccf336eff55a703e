import { Component } from '#engine';

const SECONDS_BETWEEN_BEATS = 5;
const LONGEST_SILENCE = 10;

/** Sends heartbeats while its node's link is open, and detects when the responses stop. */
export class WebSocketBeat extends Component {
  stopped = true;
  /** Seconds since the last heartbeat was sent. */
  beatTimer = 0;
  /** Seconds since the last response. */
  beatDelay = 0;
  private buffer!: ArrayBuffer;

  /** Sends a frame immediately, bypassing the link's queue. */
  send!: (frame: ArrayBuffer) => void;
  /** Called on every update while the response is overdue. */
  onTimeout!: () => void;

  startBeat(buffer: ArrayBuffer) {
    this.buffer = buffer;
    this.beatDelay = 0;
    this.stopped = false;
    this.sendMessage();
  }

  stopBeat() {
    this.stopped = true;
  }

  override update(seconds: number) {
    if (this.stopped) return;
    this.beatDelay += seconds;
    this.beatTimer += seconds;
    if (this.beatTimer > SECONDS_BETWEEN_BEATS) this.sendMessage();
    if (this.beatDelay > LONGEST_SILENCE) this.onTimeout();
  }

  private sendMessage() {
    this.beatTimer = 0;
    this.send(this.buffer);
  }
}
