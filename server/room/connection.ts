import type { Socket, World } from '#src/engine/world.ts';
import { messageIdOf, readFrame, writeFrame } from '#src/framework/wire/frame.ts';
import type { AnyMessage, Received, Sent } from '#src/framework/wire/message.ts';
import { EnterRoomMsg, ErrorCodeMsg } from '#src/room/messages/index.ts';
import { Refusal } from '../kit/refusal.ts';
import type { Seat } from './seat.ts';

/** Milliseconds of silence after which a client is dropped. A visible client sends a heartbeat every five seconds. */
const TIMEOUT = 30_000;
/** The largest valid frame in bytes: a bomb that hits a whole shoal. */
const MAX_FRAME_BYTES = 8192;
/** The rate limit, and the burst allowed after a network stall. */
const FRAMES_PER_SECOND = 150;
const MAX_FRAMES = 1000;

/** Handles one message, from a seat or from any connection. */
export interface Handler<Sender> {
  message: AnyMessage;
  handle(sender: Sender, fields: Received<AnyMessage['send']>): void;
}

/** Declares a handler. All fields are present, but their values are not validated. */
export const on = <Sender, M extends AnyMessage>(
  message: M,
  handle: (sender: Sender, fields: Received<M['send']>) => void,
): Handler<Sender> => ({ message, handle });

export function byId<Sender>(handlers: Handler<Sender>[]) {
  const map = new Map<number, Handler<Sender>>();
  for (const handler of handlers) {
    const { id, name } = handler.message;
    if (map.has(id)) throw new Error(`"${name}" already has a handler.`);
    map.set(id, handler);
  }
  return map;
}

/** A client's room connection. A malformed frame or a flood closes it and affects nobody else. */
export class Connection {
  /** Absent until the player has entered a room. */
  seat?: Seat;
  lastFrameAt: number;
  private isActive = true;
  private frames = MAX_FRAMES;

  constructor(
    private readonly world: Pick<World, 'now' | 'after'>,
    private readonly socket: Socket,
    private readonly forAnyone: ReadonlyMap<number, Handler<Connection>>,
    private readonly forSeats: ReadonlyMap<number, Handler<Seat>>,
  ) {
    this.lastFrameAt = world.now();
    socket.onmessage = (frame) => {
      if (this.isOpen && !this.receive(frame)) this.close();
    };
    socket.onclose = () => this.seat?.disconnect(this);
    this.watch();
  }

  get isOpen() {
    return this.socket.state === 'open';
  }

  private watch() {
    if (!this.isOpen) return;
    if (!this.isActive) this.close();
    this.isActive = false;
    this.world.after(TIMEOUT, () => this.watch());
  }

  /** Handles a frame. Returns false if it is invalid. */
  private receive(frame: ArrayBuffer): boolean {
    this.isActive = true;
    if (frame.byteLength > MAX_FRAME_BYTES || this.isFlooded()) return false;
    const id = messageIdOf(frame) ?? Number.NaN;
    const forAnyone = this.forAnyone.get(id);
    if (forAnyone) return this.dispatch(frame, forAnyone, this);
    const forSeats = this.forSeats.get(id);
    // A client may not know yet that it has lost its seat.
    return !forSeats || !this.seat || this.dispatch(frame, forSeats, this.seat);
  }

  private isFlooded() {
    const now = this.world.now();
    const earned = ((now - this.lastFrameAt) / 1000) * FRAMES_PER_SECOND;
    this.frames = Math.min(this.frames + earned, MAX_FRAMES) - 1;
    this.lastFrameAt = now;
    return this.frames < 0;
  }

  private dispatch<Sender>(frame: ArrayBuffer, { message, handle }: Handler<Sender>, sender: Sender) {
    const fields = readValid(message, frame);
    if (!fields) return false;
    try {
      handle(sender, fields);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      this.send(message.refusable ? message : ErrorCodeMsg, { code: error.code });
    }
    return true;
  }

  send<M extends AnyMessage>(message: M, values: Sent<M['receive']>) {
    this.sendFrame(writeFrame(message, 'receive', values));
  }

  sendFrame(frame: ArrayBuffer) {
    this.socket.send(frame);
  }

  /** Drops this client because the player has taken the seat from another client. */
  dismiss() {
    this.seat = undefined;
    this.send(EnterRoomMsg, { code: 9 });
    this.close();
  }

  close() {
    this.socket.close();
  }
}

/** Returns nothing for a frame that is truncated or holds NaN or Infinity. */
function readValid(message: AnyMessage, frame: ArrayBuffer) {
  try {
    const fields = readFrame(message, 'send', frame);
    const isValid = Object.values(fields).every(
      (value) => typeof value !== 'number' || Number.isFinite(value),
    );
    return isValid ? fields : undefined;
  } catch (error) {
    if (error instanceof RangeError) return undefined;
    throw error;
  }
}
