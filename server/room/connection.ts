import type { Socket, World } from '#src/engine/world.ts';
import { messageIdOf, readFrame, writeFrame } from '#src/framework/wire/frame.ts';
import type { AnyMessage, Received, Sent } from '#src/framework/wire/message.ts';
import { EnterRoomMsg, ErrorCodeMsg } from '#src/room/messages/index.ts';
import { Refusal } from '../refusal.ts';
import type { Seat } from './seat.ts';

/** Milliseconds after which a silent client counts as lost. A living one speaks every five seconds while it is in view. */
const TIMEOUT = 30_000;
/** Bytes of the longest frame that makes sense: a bomb that hits a whole shoal. */
const LONGEST_FRAME = 8192;
/** Frames that a client may send in a second, and how many may come at once after his network has stood still. */
const FRAMES_PER_SECOND = 150;
const MAX_FRAMES = 1000;

/** What the server does when it gets a message: from somebody at a table, or from anybody who is connected. */
export interface Handler<Sender> {
  message: AnyMessage;
  handle(sender: Sender, fields: Received<AnyMessage['send']>): void;
}

/** Says what to do with a message. Its fields are there, but their values are as the client wants them. */
export const on = <Sender, M extends AnyMessage>(
  message: M,
  handle: (sender: Sender, fields: Received<M['send']>) => void,
): Handler<Sender> => ({ message, handle });

export function byId<Sender>(handlers: Handler<Sender>[]) {
  const map = new Map<number, Handler<Sender>>();
  for (const handler of handlers) {
    const { id, name } = handler.message;
    if (map.has(id)) throw new Error(`"${name}" has a handler already.`);
    map.set(id, handler);
  }
  return map;
}

/** A client's connection. Whatever he sends, it costs him this at most. */
export class Connection {
  /** Where he sits. */
  seat?: Seat;
  private isActive = true;
  private frames = MAX_FRAMES;
  private lastFrameAt: number;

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

  /** Says whether a well-meaning client can have sent this. */
  private receive(frame: ArrayBuffer): boolean {
    this.isActive = true;
    if (frame.byteLength > LONGEST_FRAME || this.isFlooded()) return false;
    const id = messageIdOf(frame) ?? Number.NaN;
    const forAnyone = this.forAnyone.get(id);
    if (forAnyone) return this.dispatch(frame, forAnyone, this);
    const forSeats = this.forSeats.get(id);
    // Whoever has lost his seat may not know of it yet.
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

  /** Ends the room for this client: his player sits there with another one now. */
  dismiss() {
    this.seat = undefined;
    this.send(EnterRoomMsg, { code: 9 });
    this.close();
  }

  close() {
    this.socket.close();
  }
}

/** Reads a frame. Nothing when it is cut short or holds numbers that are none. */
function readValid(message: AnyMessage, frame: ArrayBuffer) {
  try {
    const fields = readFrame(message, 'send', frame);
    const isValid = Object.values(fields).every((value) =>
      typeof value === 'number' ? Number.isFinite(value) : value !== undefined,
    );
    return isValid ? fields : undefined;
  } catch (error) {
    if (error instanceof RangeError) return undefined;
    throw error;
  }
}
