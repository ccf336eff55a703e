import {
  Component,
  defineEvent,
  Emitter,
  type GameEvent,
  type Socket,
  stage,
  type Timer,
  world,
} from '#engine';
import { gx } from '../gx.ts';
import { ErrorCode } from '../http/errors.ts';
import { Toast } from '../toast.ts';
import { trycatch } from '../trycatch.ts';
import { WebSocketBeat } from './beat.ts';
import { type Header, messageIdOf, readFrame, readHeader, writeFrame } from './frame.ts';
import { HeartBeatMsg } from './heartbeat-msg.ts';
import type { AnyMessage, ParamsOf, ResultOf } from './message.ts';

declare module '../gx.ts' {
  interface SceneManagers {
    /** The link to the server of the current room, duel or tutorial. */
    WSLinkManager: WebSocketLink;
  }
}

/** Emitted by the link's node when the connection is lost or given up. */
export const BREAKOFF = defineEvent('breakoff');
/** Emitted by the link's node when the first connection can't be made, and then every ten seconds. */
export const OPEN_ERROR = defineEvent('openerror');

const replyEvent = (message: AnyMessage) => defineEvent<unknown>(message.name);

const SECONDS_BETWEEN_CHECKS = 10;
/** How many reconnects are tried before a failure is reported. */
const SILENT_TRIES = 3;
const SECONDS_BEFORE_RESUMING = 1;
const SECONDS_TO_RESUME = 5;
const SECONDS_BETWEEN_REPEATS = 5;
/** The messages that leave the queue in a second: one per frame, and as many when there are fewer frames. */
const SENDS_PER_SECOND = 60;

type SocketHandlers = Partial<Pick<Socket, 'onopen' | 'onmessage' | 'onerror' | 'onclose'>>;

/** The dialog shown when a link is given up, and its buttons' callbacks. */
export interface BreakOff {
  error?: string;
  /** Appended to the text. */
  code?: number;
  /** A second text below. */
  tips?: string;
  okBtnTxt?: string;
  /** The default returns to the lobby. */
  okCbk?: () => void;
  noBtnTxt?: string;
  noCbk?: () => void;
}

/**
 * A connection to the server of a room or a chat. Payloads are typed by their message:
 *
 * ```ts
 * link.on(CannonFireMsg, ({ place, rotation }) => this.seats[place].fire(rotation), this);
 * link.send(CannonFireMsg, { rotation: 30 });
 * ```
 *
 * Frames of messages that were never used on the link are dropped. A lost connection is noticed by the heartbeat, or when
 * the game returns to the foreground. The owner controls reconnection by replacing the hooks below.
 */
export class WebSocketLink extends Component {
  wsurl = '';
  ws: Socket | undefined;
  wsbeat!: WebSocketBeat;
  /** Frames waiting to be sent, oldest first. */
  readonly sendsQueue: ArrayBuffer[] = [];
  /** True once the link has been given up. It then does nothing until `retryConnect`. */
  isBreakOff = false;
  /** The messages used so far, by id, each with the last header received for it. */
  private readonly messages = new Map<number, { message: AnyMessage; header?: Header }>();
  private readonly replies = new Emitter();
  /** The timers of `sendUntilAnswered`. */
  private readonly repeats = new Map<AnyMessage, Timer>();
  private checks?: Timer;
  private checkTimes = 0;
  private stopResuming = () => {};

  // Hooks that the owner replaces

  /** Runs whenever a new connection opens on which the server has no session. Send the entry message here. */
  onOpen() {}

  /** Returns the frame that asks the server to resume the session, or `undefined` if it can't be resumed. */
  getReconnectBuffer(): ArrayBuffer | undefined {
    return undefined;
  }

  /**
   * Receives the server's frames on the new socket. If the server accepts, adopt the socket with `bindWS`; or replace
   * its `onmessage` to continue the exchange yourself. Irrelevant frames may be ignored.
   */
  onReconnectMsg(_socket: Socket, _frame: ArrayBuffer) {}

  /** Runs when the connection can't be resumed. The socket, if there was one, has been closed. */
  onNeedReconnect(_socket?: Socket) {
    console.error('WS NEED RECONNECT');
  }

  // The connection

  override onLoad() {
    this.wsbeat = this.node.addComponent(WebSocketBeat, {
      send: (frame) => this.sendMsgBuffer(frame),
      onTimeout: () => this.onTimeout(),
    });
    this.on(HeartBeatMsg, () => {
      this.wsbeat.beatDelay = 0;
    });
  }

  override onDestroy() {
    this.reset();
    this.isBreakOff = true;
  }

  get connected() {
    return !this.isBreakOff && this.ws?.state === 'open';
  }

  /** Connects to a server. With the check enabled, it retries until connected and reports when that takes too long. */
  init(url: string, check = true) {
    this.wsurl = url;
    if (check) this.startChecks();
    this.bindWS(this.createWS());
  }

  /** Opens a new socket to the server without binding it to the link. */
  createWS(handlers: SocketHandlers = {}): Socket {
    return Object.assign(world.openSocket(this.wsurl), handlers);
  }

  /** Binds a socket to the link and closes the previous one. */
  bindWS(socket: Socket) {
    this.clearWS();
    socket.onopen = () => {
      console.log('WS OPEN');
      this.watch();
      this.onOpen();
    };
    socket.onmessage = (frame) => this.receive(frame);
    socket.onerror = (error) => console.log('WS ERROR => ', error);
    socket.onclose = (reason) => console.log('WS CLOSE => ', reason);
    this.ws = socket;
    this.watch();
  }

  clearWS() {
    if (this.ws) closeSocket(this.ws);
    this.ws = undefined;
  }

  /** Closes the connection and clears the send queue. */
  reset() {
    this.stopResuming();
    this.clearWS();
    this.sendsQueue.length = 0;
    this.wsbeat.stopBeat();
  }

  /** Once connected, switches from connection retries to the heartbeat. */
  private watch() {
    if (!this.connected) return;
    this.stopChecks();
    this.wsbeat.startBeat(this.getMsgBuffer(HeartBeatMsg));
  }

  // Messages

  /** Queues a message. While connected, one queued message is sent per sixtieth of a second. */
  send<M extends AnyMessage>(message: M, ...params: ParamsOf<M>) {
    if (!this.isBreakOff) this.sendsQueue.push(this.getMsgBuffer(message, ...params));
  }

  /**
   * Sends a request that is safe to repeat, and sends it again every few seconds while connected. It stops when a
   * message of that kind arrives, a newer request replaces it, or the owner's timers end.
   */
  sendUntilAnswered<M extends AnyMessage>(owner: Component, message: M, ...params: ParamsOf<M>) {
    const repeat = () => this.connected && this.send(message, ...params);
    this.stopRepeating(message);
    this.repeats.set(message, owner.every(SECONDS_BETWEEN_REPEATS, repeat));
    this.send(message, ...params);
  }

  /** For a request that another message has answered, such as an error code. */
  stopRepeating(message: AnyMessage) {
    this.repeats.get(message)?.cancel();
    this.repeats.delete(message);
  }

  /** Listens to a message until the owner is destroyed. */
  on<M extends AnyMessage>(message: M, listener: (result: ResultOf<M>) => void, owner?: Component) {
    this.listenTo(message, listener, false, owner);
  }

  /** Listens to the next message of a kind. */
  once<M extends AnyMessage>(message: M, listener: (result: ResultOf<M>) => void, owner?: Component) {
    this.listenTo(message, listener, true, owner);
  }

  /** Removes an owner's listeners for a message. */
  off(message: AnyMessage, owner: Component) {
    this.replies.off(replyEvent(message), undefined, owner);
  }

  private listenTo<M extends AnyMessage>(
    message: M,
    listener: (result: ResultOf<M>) => void,
    once: boolean,
    owner: Component = this,
  ) {
    this.register(message);
    const handler = ({ detail }: GameEvent) => {
      if (once) this.replies.off(replyEvent(message), handler);
      trycatch(() => listener.call(owner, detail as ResultOf<M>));
    };
    owner.listen(this.replies, replyEvent(message), handler);
  }

  /** Encodes a message without sending it. */
  getMsgBuffer<M extends AnyMessage>(message: M, ...[params = {}]: ParamsOf<M>): ArrayBuffer {
    const fields = message.parseParam ? message.parseParam(params) : params;
    return writeFrame(message, 'send', fields, this.register(message).header);
  }

  /** Sends a frame immediately, bypassing the queue. It is dropped when there is no connection. */
  sendMsgBuffer(frame: ArrayBuffer) {
    if (this.connected) this.ws?.send(frame);
  }

  override update(seconds: number) {
    if (this.ws?.state !== 'open') return;
    const count = Math.max(1, Math.round(seconds * SENDS_PER_SECOND));
    for (const frame of this.sendsQueue.splice(0, count)) this.ws.send(frame);
  }

  /**
   * Decodes a frame from any socket. Returns `undefined` for another message or an invalid frame. A refusal has only a
   * code.
   */
  parseReceive<M extends AnyMessage>(message: M, frame: ArrayBuffer): ResultOf<M> | undefined {
    if (messageIdOf(frame) !== message.id) return undefined;
    // While the game is hidden, messages go on arriving, but no frames run.
    const missed = stage.catchUp();
    if (missed) this.update(missed);
    return trycatch(() => {
      this.register(message).header = readHeader(frame);
      const received = readFrame(message, 'receive', frame);
      return message.parseResult && !isRefusal(message, received) ? message.parseResult(received) : received;
    });
  }

  private receive(frame: ArrayBuffer) {
    const known = this.messages.get(messageIdOf(frame) ?? Number.NaN);
    const result = known && this.parseReceive(known.message, frame);
    if (result) this.deliver(known.message, result);
  }

  /** Passes a response to the listeners, as if it had come from the server. */
  deliver<M extends AnyMessage>(message: M, result: ResultOf<M>) {
    this.stopRepeating(message);
    if (isRefusal(message, result)) this.onBreakoff({ error: ErrorCode[result.code], code: result.code });
    else this.replies.emits(replyEvent(message), result);
  }

  private register(message: AnyMessage) {
    let known = this.messages.get(message.id);
    if (known?.message !== message) {
      known = { message };
      this.messages.set(message.id, known);
    }
    return known;
  }

  // Connection failures

  private startChecks() {
    this.checks ??= this.every(SECONDS_BETWEEN_CHECKS, () => this.checkConnect());
  }

  private stopChecks() {
    this.checks?.cancel();
    this.checks = undefined;
  }

  /** Retries the first connection, and emits `OPEN_ERROR` once the retries are used up. */
  checkConnect() {
    if (this.isBreakOff) return;
    if (this.checkTimes < SILENT_TRIES) {
      this.checkTimes++;
      console.log('==============checkConnect==============');
      this.bindWS(this.createWS());
    } else {
      this.node.emits(OPEN_ERROR);
    }
  }

  /** Starts over after the link was given up. */
  retryConnect() {
    if (!this.isValid) return;
    this.isBreakOff = false;
    this.checkTimes = 0;
    this.startChecks();
    this.checkConnect();
  }

  /** The game has returned to the foreground. Does nothing before the link has been started. */
  onGameShow() {
    if (this.wsurl && !this.isBreakOff) this.onTimeout();
  }

  /** Reconnects if the socket is no longer open. Called on a heartbeat timeout. */
  onTimeout() {
    if (this.connected) return;
    this.reset();
    this.reconnect();
  }

  /** Tries to resume the session on a new socket. */
  reconnect() {
    console.log('WS RE START...');
    this.stopChecks();
    this.node.emits(BREAKOFF);
    const request = this.getReconnectBuffer();
    if (!request) {
      this.onNeedReconnect();
      return;
    }
    const start = this.after(SECONDS_BEFORE_RESUMING, () => this.resume(request));
    this.stopResuming = () => start.cancel();
  }

  private resume(request: ArrayBuffer) {
    const handler = (frame: ArrayBuffer) => this.onReconnectMsg(socket, frame);
    const fail = () => {
      if (stop()) this.onNeedReconnect(socket);
    };
    const socket = this.createWS({
      onopen: () => socket.send(request),
      onmessage: handler,
      onerror: fail,
      onclose: fail,
    });
    const limit = this.after(SECONDS_TO_RESUME, fail);
    // Once the owner has adopted the socket, leave it alone.
    const stop = () => {
      limit.cancel();
      const isWaiting = socket.onmessage === handler;
      if (isWaiting) closeSocket(socket);
      return isWaiting;
    };
    this.stopResuming = stop;
  }

  /** Closes the link for good and shows the reason in a dialog. */
  onBreakoff(info: string | BreakOff = {}) {
    if (this.isBreakOff) return;
    this.reset();
    this.isBreakOff = true;
    this.node.emits(BREAKOFF);
    const reason = typeof info === 'string' ? { error: info } : info;
    const { error, code, tips, okBtnTxt = '', okCbk = backToLobby, noBtnTxt = '', noCbk }: BreakOff = reason;
    const title = (error || '您的网络有点小波动哦，请稍后再试！') + (code === undefined ? '' : `(${code})`);
    // This dialog is the player's only way out of the room. If they have already left, confirming just closes it.
    Toast({ title, tips })
      .inTurn()
      .dialogStyle((dialog) => dialog.setEnsureBtnTxt(okBtnTxt).setCancelBtnTxt(noBtnTxt))
      .show(this.whileValid(okCbk), noCbk && this.whileValid(noCbk));
  }
}

function isRefusal(message: AnyMessage, { code }: { code?: number }): boolean {
  return message.refusable === true && code !== 0;
}

function closeSocket(socket: Socket) {
  Object.assign(socket, { onopen: undefined, onmessage: undefined, onerror: undefined, onclose: undefined });
  socket.close();
}

function backToLobby() {
  gx.SceneManager.loadScene('HomeScene');
}
