/*
 * Checks that a player who was away finds the room as if they had watched all along. Each case
 * plays one script of server frames twice, once with frames running throughout and once with
 * absences, in which the clock advances and messages still arrive but nothing is updated. Both
 * runs end in a snapshot of fish, seats and clock, which must agree within a tolerance. The ends
 * are chosen shortly after each return, so catching up has to be quick as well as correct.
 */
import { expect, test } from 'vitest';
import { bus, GAME_HIDE, GAME_SHOW, Node, type Socket, stage } from '#engine';
import { gx } from '#framework';
import { writeFrame } from '#src/framework/wire/frame.ts';
import type { AnyMessage, Sent } from '#src/framework/wire/message.ts';
import { room, spawn } from '../../../test/fish-field.ts';
import { sitter, takeSeat } from '../../../test/room-seats.ts';
import { AwardManager } from '../awards/award-manager.ts';
import {
  BombCannonDropMsg,
  BombCannonFireMsg,
  CannonFireMsg,
  CannonLocateMsg,
  CannonPropMsg,
  DrillCannonDropMsg,
  DrillCannonFireMsg,
  EnterRoomMsg,
  RefreshFishMsg,
} from '../messages/index.ts';

/** The player's place, and a neighbour's. */
const [OWN, OTHER] = [0, 2];
const [LOCATE, FREEZE, RAGE, CLONE] = [11, 12, 23, 26];
const players = [sitter(42, OWN, { coins: 100_000 }), sitter(50, OTHER, { coins: 1_000_000 })];
/** The room clock at the time of entry. */
const START = 100;

/** What the server sends, and how many seconds after the player's entry. */
type Script = (readonly [second: number, frame?: ArrayBuffer])[];

const tell = <M extends AnyMessage>(message: M, fields: Sent<M['receive']>) =>
  writeFrame(message, 'receive', fields);
/**
 * Second 2 gives fish 102, spawned at room time 102. Two fish of the same second need ids of their
 * own.
 */
const fish = (second: number, name: string, id = 100 + second) =>
  [
    second,
    tell(RefreshFishMsg, { timestamp: START + second, fishes: [spawn(id, name, { time: START + second })] }),
  ] as const;
const prop = (propId: number, place = OWN, propTime = 20) => tell(CannonPropMsg, { place, propId, propTime });
/** The player's lock-on, rage or clone, and its target. */
const aim = (second: number, propId: number): Script => [
  [second, prop(propId)],
  [second + 0.1, tell(CannonLocateMsg, { place: OWN, targets: [{ fishId: 1, fishOrder: 0 }] })],
];
const drop = { overTime: 20, fishId: 1, fishOrder: 0 };
const drill = tell(DrillCannonDropMsg, { ...drop, place: OWN, drillId: 1 });
const drillShot = tell(DrillCannonFireMsg, { place: OWN, rotation: 30, overTime: 10 });
const bomb = tell(BombCannonDropMsg, { ...drop, place: OWN, bombId: 1 });
/**
 * A second entry response, to be sent at second 15, which is why its clock reads 115. Its 20 fish
 * spawned at 105 to 114, two at each time, so they are already under way.
 */
const enter = tell(EnterRoomMsg, {
  ...room(Array.from({ length: 20 }, (_, i) => spawn(200 + i, 'fish_hetun', { time: START + 5 + (i % 10) }))),
  playerId: 42,
  timestamp: START + 15,
  roomPlayers: players,
} as never);
const shot = tell(CannonFireMsg, { place: OTHER, rotation: 10 });
const bombShot = tell(BombCannonFireMsg, { place: OWN, x: 0, y: 0 });

/** Lives through a script, and returns what the player then sees. In an absence, no frames run. */
async function live(script: Script, absences: [from: number, to: number][], end: number) {
  const { game, layer, link, seats } = await takeSeat(players, {
    fishes: ['fish_hetun', 'fish_zlfangyu', 'fish_shayu'].map((name, i) => spawn(i + 1, name, { time: 95 })),
  });
  gx.AwardManager = stage.scene!.addChild(new Node('AwardManager')).addComponent(AwardManager);
  // Nothing is really sent or received. Binding the socket gives it the link's message handler,
  // through which the script's frames are passed in below.
  const socket = { state: 'open', send() {}, close() {} } as unknown as Socket;
  link.bindWS(socket);
  await game.step(1);
  let now = 0;
  let wasAway = false;
  const wait = async (until: number) => {
    // Judged by the start of the interval: from 5 to 10 the player is away, and the wait that
    // begins at 10 runs frames again. An interval must therefore not reach across a border.
    const isAway = absences.some(([from, to]) => now >= from && now < to);
    // Emitted before time moves on, and only when the state changes, so the room hears of a return
    // before its next frame.
    if (isAway !== wasAway) bus.emits(isAway ? GAME_HIDE : GAME_SHOW);
    wasAway = isAway;
    if (isAway) game.world.advance((until - now) * 1000);
    else await game.step(until - now);
    now = until;
  };
  // Stops without a frame split the waiting at each border of an absence and carry it on to the
  // end.
  const stops: Script = [...absences.flat(), end].map((second) => [second]);
  const past = [...script, ...stops].filter(([second]) => second <= end);
  // The sort is stable and the script comes before the stops. The fish of second 10 is thus
  // delivered while the player is still away, and the return follows it.
  for (const [second, frame] of past.sort(([a], [b]) => a - b)) {
    await wait(second);
    if (frame) socket.onmessage!(frame);
  }
  const { own } = seats;
  // Keyed by id and order, so that the sequence of the fish in the layer doesn't affect the
  // comparison.
  return {
    fishes: Object.fromEntries(
      layer.fishes.map((each) => [`${each.data!.id}.${each.order}`, each.timestamp]),
    ),
    isFrozen: layer.isFreeze,
    clock: layer.timestamp,
    seats: seats.batterys!.map(({ locate, cannonDrill, cannon, bullets }) => ({
      prop: locate?.prop.propId,
      timeLeft: locate && locate.totalTime - locate.currTime,
      weapon: cannonDrill?.constructor.name,
      countdown: cannonDrill?.keepTime,
      hasBarrel: cannon.node.active,
      // The player doesn't fire while away.
      bullets: own!.cannon === cannon ? 0 : bullets.length,
    })),
    touchers: own!.toucher.length,
  };
}

/** Times may differ by a long frame. */
const like = (value: unknown): unknown => {
  // A precision of 0 accepts differences below 0.5: 11.6 passes for 12, but 11 doesn't. Whole
  // numbers such as prop ids are thus still compared exactly.
  if (typeof value === 'number') return expect.closeTo(value, 0);
  if (Array.isArray(value)) return value.map(like);
  if (value === null || typeof value !== 'object') return value;
  return Object.fromEntries(Object.entries(value).map(([key, each]) => [key, like(each)]));
};

/**
 * Fish 102 to 132, one every 2 seconds, so that some arrive in each absence and some between them.
 */
const swarm = Array.from({ length: 16 }, (_, i) => fish(2 + 2 * i, i % 3 ? 'fish_hetun' : 'fish_zlfangyu'));

// The second of the event decides what is tested. A lock-on at 4 is running when the first absence
// starts at 5, while one at 12 starts unseen in the second absence and, at 20 seconds, lasts into
// the third.
test.each<[name: string, script: Script]>([
  ['nothing else happens', []],
  ['a freeze runs', [[4, prop(FREEZE)]]],
  ['neighbours freeze the sea', [11.3, 14].map((second) => [second, prop(FREEZE, OTHER, 5)])],
  ['a visitor follows a shoal', [fish(8, 'fish_shoal_1', 400), fish(9, 'fish_guichengxiang', 401)]],
  [
    'a visitor comes right behind a shoal',
    [fish(8, 'fish_shoal_1', 400), [8.1, fish(8, 'fish_guichengxiang', 401)[1]]],
  ],
  ['the player is seated again', [[15, enter]]],
  ['a lock-on runs', aim(4, LOCATE)],
  ['a lock-on begins', aim(12, LOCATE)],
  ['a rage begins', aim(12, RAGE)],
  ['a clone begins', aim(12, CLONE)],
  ['a neighbour fires', Array.from({ length: 60 }, (_, i) => [6 + i / 4, shot])],
  ['a drill is won', [[12, drill]]],
  [
    'a drill is in flight',
    [
      [1, drill],
      [4, drillShot],
    ],
  ],
  ['a bomb is won', [[12, bomb]]],
  [
    'a bomb is in flight',
    [
      [1, bomb],
      [4.5, bombShot],
    ],
  ],
])('after an absence in which %s, the room is as for a player who has looked on', async (_, script) => {
  const absences: [number, number][] = [
    [5, 10],
    [10.5, 25],
    [26, 40],
  ];
  // These lie 0.4, 0.6 and 1.3 seconds after the returns at 10, 25 and 40.
  for (const end of [10.4, 25.6, 41.3]) {
    const seen = await live([...swarm, ...script], [], end);
    expect(
      await live(
        [...swarm, ...script],
        absences.filter(([from]) => from < end),
        end,
      ),
    ).toEqual(like(seen));
  }
});
