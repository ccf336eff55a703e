import { Component, type Socket } from '#engine';
import { BREAKOFF, type WebSocketLink } from '#framework';
import { EnterRoomMsg, type RoomEntry } from '../messages/entry.ts';

/** The timeout for the server's response, in seconds. */
const TIMEOUT = 5;

/** Enters the room once more after the connection was lost. It ends in one of its two callbacks, or with the link. */
export class Reentry extends Component {
  link!: WebSocketLink;
  request!: ArrayBuffer;
  /** The socket on which the server refused to resume. It is reused while it is open. */
  socket?: Socket | undefined;
  onEntered!: (socket: Socket, room: RoomEntry) => void;
  onFailed!: (code?: number) => void;

  override onLoad() {
    const fail = this.whileValid(() => this.end(() => this.onFailed()));
    const sendRequest = this.whileValid(() => {
      this.cancelTimers();
      this.after(TIMEOUT, fail);
      this.socket!.send(this.request);
    });
    const onmessage = this.whileValid((frame: ArrayBuffer) => this.hear(frame));
    const handlers = { onmessage, onerror: fail, onclose: fail };
    this.listen(this.link.node, BREAKOFF, () => this.destroy());
    if (this.socket?.state === 'open') {
      Object.assign(this.socket, handlers);
      sendRequest();
    } else {
      this.socket = this.link.createWS({ ...handlers, onopen: sendRequest });
      this.after(TIMEOUT, fail);
    }
  }

  private hear(frame: ArrayBuffer) {
    const room = this.link.parseReceive(EnterRoomMsg, frame);
    if (!room) return;
    const socket = this.socket!;
    if (room.code) {
      this.end(() => this.onFailed(room.code));
      return;
    }
    this.socket = undefined;
    this.end(() => this.onEntered(socket, room));
  }

  private end(answer: () => void) {
    this.destroy();
    answer();
  }

  override onDestroy() {
    this.socket?.close();
  }
}
