import { type Socket, world } from '#engine';
import type { Player } from '#server/kit/player.ts';
import { messageIdOf, readFrame, writeFrame } from '#src/framework/wire/frame.ts';
import type { AnyMessage, Received, Sent } from '#src/framework/wire/message.ts';
import * as messages from '#src/room/messages/index.ts';
import type { LocalServer } from './local-server.ts';

const { BulletHitFishMsg, CannonFireMsg, EnterRoomMsg, HeartBeatMsg, ReconnectMsg, RefreshFishMsg } =
  messages;

const byId = new Map(
  Object.values(messages as Record<string, unknown>)
    .filter((it): it is AnyMessage => typeof it === 'object' && it !== null && 'receive' in it)
    .map((message) => [message.id, message]),
);

/**
 * A room player without a client: sends what the test says and records what it receives.
 *
 * ```ts
 * const time = new TestWorld(1, server);
 * const angler = new Angler(server).enter(1);
 * time.advance(1000);
 * angler.shoot(angler.sea[0]);
 * ```
 */
export class Angler {
  socket!: Socket;
  /** The fish that it has been sent, including caught members of groups. */
  sea: messages.FishSpawn[] = [];
  /** The room clock at world time 0, in milliseconds. */
  clock = 0;
  private readonly token: string;
  private inbox: { message: AnyMessage; fields: unknown }[] = [];

  constructor(
    server: LocalServer,
    readonly player: Player = server.game.players.add(),
  ) {
    this.token = server.tokenOf(player);
  }

  /** Opens a new connection and asks for a seat. */
  enter(enterRoomId: number, { cannonLevel = 10, selectRoomId = 0 } = {}) {
    return this.connect(EnterRoomMsg, {
      accessToken: this.token,
      enterRoomId,
      cannonLevel,
      selectRoomId,
    });
  }

  /** Opens a new connection and asks to resume its seat. */
  resume() {
    return this.connect(ReconnectMsg, { accessToken: this.token });
  }

  private connect<M extends AnyMessage>(message: M, values: Sent<M['send']>) {
    const socket = world.openSocket('/ws/room');
    this.socket = socket;
    socket.onopen = () => {
      this.send(message, values);
      this.beat(socket);
    };
    socket.onmessage = (frame) => this.receive(frame);
    return this;
  }

  /** Sends heartbeats, as every client does. */
  private beat(socket: Socket) {
    if (socket.state !== 'open') return;
    socket.send(writeFrame(HeartBeatMsg, 'send', {}));
    world.after(5000, () => this.beat(socket));
  }

  private receive(frame: ArrayBuffer) {
    const message = byId.get(messageIdOf(frame)!)!;
    const fields = readFrame(message, 'receive', frame);
    this.inbox.push({ message, fields });
    const { fishes, timestamp } = fields as Partial<Received<typeof EnterRoomMsg.receive>>;
    if (fishes) {
      this.sea = message === RefreshFishMsg ? [...this.sea, ...fishes] : fishes;
      this.clock = timestamp! * 1000 - world.now();
    }
    if (message === BulletHitFishMsg) {
      const { isCaught, fishId, fishOrder } = fields as Received<typeof BulletHitFishMsg.receive>;
      if (isCaught) this.sea.find(({ id }) => id === fishId)?.dead.push(fishOrder);
    }
  }

  send<M extends AnyMessage>(message: M, values: Sent<M['send']> = {}) {
    this.socket.send(writeFrame(message, 'send', values));
  }

  /** Fires a bullet, and hits a fish with it. */
  shoot({ id }: messages.FishSpawn, { level = 10, order = 0 } = {}) {
    this.send(CannonFireMsg, { rotation: 0 });
    this.send(BulletHitFishMsg, { fishId: id, fishOrder: order, level });
  }

  /** Returns and removes all received messages of one type. */
  hear<M extends AnyMessage>(wanted: M): Received<M['receive']>[] {
    const isWanted = ({ message }: { message: AnyMessage }) => message === wanted;
    const taken = this.inbox.filter(isWanted);
    this.inbox = this.inbox.filter((each) => !isWanted(each));
    return taken.map(({ fields }) => fields as Received<M['receive']>);
  }
}
