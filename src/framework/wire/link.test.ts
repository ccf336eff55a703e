/*
 * Checks how a link connects, queues, retries, resumes and gives up, with no network and no real
 * waiting. `setWorld` makes every socket the link opens a `ScriptedSocket`, which records sent
 * frames and changes state when a test says so. `play` advances the stage, which drives the link's
 * timers and queue, while its events and failed resumes are collected in `events`. Sockets and
 * events start empty before each test, so their number and order can be compared exactly.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Component, Node, type Socket, setWorld, stage } from '#engine';
import { expectError } from '../../../test/faults.ts';
import { Toast } from '../toast.ts';
import { messageIdOf, readFrame, readHeader, writeFrame } from './frame.ts';
import { HeartBeatMsg } from './heartbeat-msg.ts';
import { BREAKOFF, OPEN_ERROR, WebSocketLink } from './link.ts';
import { message } from './message.ts';

/**
 * `code` must stay the first field: a refused reply is written as that field alone, and reading
 * stops after it. The items of `names` have a single field, so the list may hold bare strings.
 */
const EntryMsg = message('EntryMsg', 1, {
  send: { token: 'string' },
  receive: { code: 'short', names: { name: 'string' } },
  refusable: true,
  // Runs only for accepted replies, as a refused one has no `names`. The result must include
  // `code: 0`, because `deliver` tests the parsed result again and takes a missing code for a
  // refusal.
  parseResult: ({ names }) => ({ code: 0, count: names.length }),
});
const FireMsg = message('FireMsg', 5, { send: { angle: 'float' }, receive: { place: 'byte' } });

/** The server's end of a connection, controlled by the test. */
class ScriptedSocket implements Socket {
  state: Socket['state'] = 'connecting';
  onopen?: () => void;
  onmessage?: (frame: ArrayBuffer) => void;
  onerror?: (error: unknown) => void;
  onclose?: (reason: unknown) => void;
  readonly sent: ArrayBuffer[] = [];

  send(frame: ArrayBuffer) {
    this.sent.push(frame);
  }

  /**
   * Unlike `drop`, this doesn't call `onclose`. The link removes its handlers before closing a
   * socket, so it never mistakes its own closing for a lost connection.
   */
  close() {
    this.state = 'closed';
  }

  accept() {
    // Set before the callback, since the link checks `connected` inside `onopen` and would
    // otherwise not start the heartbeat.
    this.state = 'open';
    this.onopen?.();
  }

  drop() {
    this.state = 'closed';
    this.onclose?.('dropped');
  }

  get sentIds() {
    return this.sent.map(messageIdOf);
  }
}

let sockets: ScriptedSocket[];
let link: WebSocketLink;
let events: string[];

const latest = () => sockets.at(-1) as ScriptedSocket;
const beat = () => writeFrame(HeartBeatMsg, 'receive', { timestamp: 1 });
/**
 * Runs 20 frames a second, so up to round(60 / 20) = 3 queued messages leave in each.
 */
const play = (seconds: number) => {
  for (let frame = 0; frame < seconds * 20; frame++) stage.step(1 / 20);
};

beforeEach(() => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  sockets = [];
  events = [];
  setWorld({
    openSocket: () => {
      sockets.push(new ScriptedSocket());
      return latest();
    },
  });
  stage.showScene(new Node('GameScene'));
  link = (stage.scene as Node).addComponent(WebSocketLink);
  for (const type of [BREAKOFF, OPEN_ERROR]) link.node.on(type, () => events.push(type));
  link.onNeedReconnect = (socket) => events.push(socket ? 'resuming failed' : 'no way to resume');
});

test('messages are queued until connected, sent 60 a second, and received typed', () => {
  expectError('RangeError');
  class Seat extends Component {
    places: number[] = [];
  }
  const seat = link.node.addChild(new Node()).addComponent(Seat);
  link.on(FireMsg, ({ place }) => seat.places.push(place), seat);

  link.init('ws://room');
  link.send(EntryMsg, { token: 'T' });
  for (const angle of [30, 31, 32, 33, 34]) link.send(FireMsg, { angle });
  play(1);
  expect(latest().sent).toEqual([]);
  latest().accept();
  expect(latest().sentIds).toEqual([HeartBeatMsg.id]);
  // A step of 1/60 s releases one message and the next, of 1/20 s, three, so shots 33 and 34 stay
  // queued. The heartbeat came first because it bypasses the queue.
  stage.step(1 / 60);
  expect(latest().sentIds).toEqual([HeartBeatMsg.id, EntryMsg.id]);
  stage.step(1 / 20);
  const shots = latest().sent.slice(2);
  expect(shots.map((frame) => readFrame(FireMsg, 'send', frame).angle)).toEqual([30, 31, 32]);

  const unknown = message('UnknownMsg', 99, { receive: { place: 'byte' } });
  latest().onmessage?.(writeFrame(unknown, 'receive', { place: 9 }));
  latest().onmessage?.(writeFrame(FireMsg, 'receive', { place: 2 }, { serviceId: 1, seq: 9 }));
  // Seven of the nine bytes: the id is readable, but the sequence number in bytes 4 to 7 is cut.
  // Decoding throws before the stored header is replaced, so `seq` is still 9 below.
  latest().onmessage?.(writeFrame(FireMsg, 'receive', { place: 3 }).slice(0, 7));
  expect(seat.places).toEqual([2]);
  expect(readHeader(link.getMsgBuffer(FireMsg)).seq).toBe(9);
  expect(readHeader(link.getMsgBuffer(EntryMsg)).seq).toBe(1);

  seat.node.destroy();
  latest().onmessage?.(writeFrame(FireMsg, 'receive', { place: 4 }));
  expect(seat.places).toEqual([2]);
});

test('an unreachable server is retried three times, then the error is reported until the owner retries', () => {
  link.onOpen = () => link.send(EntryMsg, { token: 'T' });
  link.init('ws://room');
  // The checks at 10, 20 and 30 s each replace the socket; those at 40 and 50 s emit `OPEN_ERROR`.
  play(9.9);
  expect(sockets.length).toBe(1);
  play(21);
  expect(sockets.map(({ state }) => state)).toEqual(['closed', 'closed', 'closed', 'connecting']);
  expect(events).toEqual([]);
  play(20);
  expect(events).toEqual([OPEN_ERROR, OPEN_ERROR]);

  link.onBreakoff('您与系统失去了联系');
  play(20);
  expect([sockets.length, events]).toEqual([4, [OPEN_ERROR, OPEN_ERROR, BREAKOFF]]);

  link.retryConnect();
  latest().accept();
  play(0.1);
  expect(latest().sentIds).toEqual([HeartBeatMsg.id, EntryMsg.id]);
  // Heartbeats go unanswered here, but a timeout does nothing while the socket is open.
  play(30);
  expect(sockets.length).toBe(5);
});

/** Drops a link's connection and returns the socket on which it tries to resume. */
function loseConnection() {
  link.getReconnectBuffer = () => link.getMsgBuffer(EntryMsg, { token: 'T' });
  link.init('ws://room');
  latest().accept();
  // A timeout counted from the opening would fall within the 9.9 s below; it counts from the last
  // beat instead.
  play(8);
  latest().onmessage?.(beat());
  latest().drop();
  // Queued for the lost session. The timeout clears the queue, so this shot never reaches the new
  // socket.
  link.send(FireMsg, { angle: 1 });
  play(9.9);
  expect(events).toEqual([]);
  play(0.2);
  expect([events, sockets.length]).toEqual([[BREAKOFF], 1]);
  play(1);
  expect(sockets.length).toBe(2);
  events = [];
  return latest();
}

const entry = (code: number) => writeFrame(EntryMsg, 'receive', { code, names: ['海'] });

test.each<[string, (socket: ScriptedSocket) => void, string[], boolean]>([
  [
    'accepted after other messages',
    (socket) => {
      socket.accept();
      socket.onmessage?.(writeFrame(FireMsg, 'receive', { place: 1 }));
      socket.onmessage?.(entry(0));
    },
    ['entered with 1'],
    true,
  ],
  [
    'refused',
    (socket) => {
      socket.accept();
      socket.onmessage?.(entry(3));
    },
    ['refused with 3'],
    false,
  ],
  ['never answered', (socket) => socket.accept(), ['resuming failed'], false],
  [
    'cut off',
    (socket) => {
      socket.accept();
      socket.drop();
    },
    ['resuming failed'],
    false,
  ],
])('a lost connection whose resume request is %s', (_, answer, expected, isConnected) => {
  link.onReconnectMsg = (socket, frame) => {
    const reply = link.parseReceive(EntryMsg, frame);
    if (!reply) return;
    events.push(reply.code === 0 ? `entered with ${reply.count}` : `refused with ${reply.code}`);
    // Either branch replaces `onmessage`, which marks the resume as settled. Otherwise the 5 s
    // limit would close the socket and add "resuming failed".
    if (reply.code === 0) link.bindWS(socket);
    else socket.onmessage = () => {};
  };
  const socket = loseConnection();
  answer(socket);
  // Outlasts the 5 s limit, and lets an adopted socket send its second heartbeat.
  play(8);
  expect(events).toEqual(expected);
  expect(link.connected).toBe(isConnected);
  expect(socket.sentIds).toEqual(
    isConnected ? [EntryMsg.id, HeartBeatMsg.id, HeartBeatMsg.id] : [EntryMsg.id],
  );
  play(30);
  expect([events, sockets.length]).toEqual([expected, 2]);
});

test('a refused entry ends the link once, and it does not reconnect', () => {
  const listener = vi.fn();
  link.on(EntryMsg, listener);
  link.init('ws://room');
  latest().accept();
  latest().onmessage?.(entry(5));
  link.onBreakoff('again');
  expect(Toast.getScript().lastMessage).toEqual({ title: '房间人数已满(5)' });
  // Would start a reconnect on the closed socket if the link hadn't been given up.
  link.onGameShow();
  play(60);
  expect([events, sockets.length, latest().state]).toEqual([[BREAKOFF], 1, 'closed']);
  expect(listener).not.toHaveBeenCalled();
});

test('destroying the scene cancels a resume in progress', () => {
  const socket = loseConnection();
  stage.showScene(new Node('HomeScene'));
  // Ignored because the component is no longer valid. Destruction stops the resume directly,
  // without calling `onNeedReconnect`, so `events` stays empty.
  link.retryConnect();
  play(10);
  expect([events, sockets.length, socket.state]).toEqual([[], 2, 'closed']);
});

test('a request is repeated only while connected, and only until it is answered or replaced', () => {
  const angles = () =>
    latest()
      .sent.filter((frame) => messageIdOf(frame) === FireMsg.id)
      .map((frame) => readFrame(FireMsg, 'send', frame).angle);
  link.init('ws://room', false);
  link.sendUntilAnswered(link, FireMsg, { angle: 1 });
  // The repeats due at 5 and 10 s are skipped while connecting, so only the first request is
  // waiting in the queue.
  play(11);
  latest().accept();
  play(1);
  expect(angles()).toEqual([1]);

  // Cancels the timer of angle 1, which would fire again 3 s later. Angle 2 goes out at once and
  // after 5 s, until the reply at 6 s ends it.
  link.sendUntilAnswered(link, FireMsg, { angle: 2 });
  play(6);
  latest().onmessage?.(writeFrame(FireMsg, 'receive', { place: 0 }));
  play(11);
  expect(angles()).toEqual([1, 2, 2]);
});
