/*
 * Checks that the client copes with frames that end before all of a message's fields. `shortFrame`
 * writes a frame from a copy of the message that has only its first fields, and `receive` reads it
 * back with the full message, so the reader runs out of data where the copy ended. One test names
 * the values that fill the gaps, another sweeps over all messages of four modules, and the rest
 * cover the seat's coins, a gap that is an error, and a list that is cut off.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import * as duel from '#src/features/duel/messages.ts';
import * as chat from '#src/features/lobby/chat/messages.ts';
import * as tutorial from '#src/features/tutorial/messages.ts';
import { readFrame, writeFrame } from '#src/framework/wire/frame.ts';
import type { AnyMessage, FieldType } from '#src/framework/wire/message.ts';
import * as room from '#src/room/messages/index.ts';
import { spawn } from './fish-field.ts';
import { sitter, takeSeat } from './room-seats.ts';

const { DuelEnterRoomMsg, DuelInfoMsg, DuelResultMsg, WorldPlayersMsg } = duel;
const { HomeChatEnterRoomMsg } = chat;
const { GuideCannonUpgradeMsg, GuideStepOrderMsg } = tutorial;
const {
  BombBulletHitFishMsg,
  BulletHitFishMsg,
  CannonUpgradeMsg,
  DrillBulletHitFishMsg,
  FightResultMsg,
  FightTaskInfoMsg,
  NewPlayerFireInfoMsg,
  PirateCallBoatMsg,
  RedPacketTaskButtonMsg,
  SpringFestivalMsg,
  StoneAwardsMsg,
} = room;

// `void` matters: Vitest calls a function that `beforeEach` returns as a cleanup after the test,
// and a spy is a function.
beforeEach(() => void vi.spyOn(console, 'warn').mockReturnValue());

/** A frame that ends after some of the message's fields. */
function shortFrame(message: AnyMessage, length: number, values: object) {
  // Fields count in the order in which `receive` declares them, so reordering a message's fields
  // changes what a short frame contains.
  const sent = Object.fromEntries(Object.entries<FieldType>(message.receive).slice(0, length));
  return writeFrame({ ...message, receive: sent }, 'receive', values as never);
}

/** What the listeners get from a frame that ends after the field `last`, or after its header. */
function receive(message: AnyMessage, last: string | undefined, values: object) {
  // If `last` is the third field, its index 2 gives a length of 3. Without `last`, `indexOf`
  // returns -1 and the length is 0, which leaves just the header. A misspelt name would give 0
  // too, so it has to match a field exactly.
  const length = Object.keys(message.receive).indexOf(last ?? '') + 1;
  const received = readFrame(message, 'receive', shortFrame(message, length, values));
  // A message without `parseResult`, or whose `parseResult` returns nothing, yields the fields as
  // they were read.
  return message.parseResult?.(received as never) ?? received;
}

// Each row has a title, the message, the last field sent, the values sent, and the values expected
// on top of those.
test.each<[string, AnyMessage, string | undefined, object, object]>([
  ['a hit without drops', BulletHitFishMsg, 'jewels', { coins: 7 }, { props: [] }],
  ["a drill's hit without its total", DrillBulletHitFishMsg, 'coins', { coins: 7 }, {}],
  ["a bomb's winnings without its fish", BombBulletHitFishMsg, 'coins', { coins: 7 }, { fishIds: [] }],
  ['a match result without bonuses', FightResultMsg, 'scoreFinal', { scoreFinal: 7 }, {}],
  ['a treasure draw without the new pool', StoneAwardsMsg, 'voucherNum', { awardDesc: '1:7' }, {}],
  ['a red ticket without its timer', RedPacketTaskButtonMsg, 'propNum', { propNum: 7 }, {}],
  ['no timed task', FightTaskInfoMsg, 'hasTask', { hasTask: 0 }, { targetFishes: [] }],
  [
    'a timed task without targets',
    FightTaskInfoMsg,
    'scoreFinish',
    { hasTask: 1, timeFinish: 9 },
    { hasTask: 0 },
  ],
  ['a finished red pack', NewPlayerFireInfoMsg, 'jumpRoomId', { isFinish: 1, jumpRoomId: 9 }, { awards: [] }],
  ['a pirate boat without an event', PirateCallBoatMsg, 'place', { boatLevel: 2 }, {}],
  ["the tutorial's next step", GuideStepOrderMsg, 'order', { order: 2 }, {}],
  ['a duel table without a history', DuelEnterRoomMsg, 'betInfos', { roundNum: '1' }, { lastMatchInfo: [] }],
  ['a duel round without a history', DuelInfoMsg, 'betInfos', { roundNum: '1' }, { lastMatchInfo: [] }],
  ['a duel result without winners', DuelResultMsg, 'weaponBlue', { result: 1 }, { awardPlayers: [] }],
  ['a duel without other players', WorldPlayersMsg, undefined, {}, {}],
  ['a cannon upgrade without changes', CannonUpgradeMsg, undefined, {}, {}],
  ["the tutorial's cannon upgrade without changes", GuideCannonUpgradeMsg, undefined, {}, {}],
  ['a word without counts', SpringFestivalMsg, 'propId', { propId: 20 }, {}],
  ['a chat channel without a history', HomeChatEnterRoomMsg, 'code', {}, {}],
])('a server may leave out the fields that it has no use for: %s', (_, message, last, values, filled) => {
  // `filled` is spread last, so it wins over what was sent: the timed task without targets goes
  // out with `hasTask: 1` and has to arrive with `hasTask: 0`. Fields that neither object names
  // aren't compared.
  expect(receive(message, last, values)).toMatchObject({ ...values, ...filled });
});

test('every message is read without the fields that a server may leave out', () => {
  const messages = [room, duel, tutorial, chat].flatMap(Object.values).filter((it) => it.receive);
  // Guards the loop, which would pass without checking anything if the filter found no messages.
  expect(messages.length).toBeGreaterThan(70);
  for (const message of messages) {
    // With 4 required fields the last one sent is at index 3. With none, index -1 gives
    // `undefined`, and `receive` sends only the header.
    const last = Object.keys(message.receive)[message.requiredFields - 1];
    // Only a finished red pack needs no prizes.
    expect(receive(message, last, { isFinish: 1 }), message.name).toBeDefined();
  }
});

test.each<AnyMessage>([BulletHitFishMsg, DrillBulletHitFishMsg, BombBulletHitFishMsg])(
  'the seat shows the new coin total of a short $name',
  async (message) => {
    const { game, link, seats } = await takeSeat([sitter(42, 0), sitter(7, 1)], {
      fishes: [spawn(9, 'fish_shayu', { time: 90 })],
    });
    await game.step(2);
    // `coins` is the new total and not a gain, so the seat has to show 777 whatever it held
    // before. The hit names place 1, hence the index 1 below.
    const hit = { place: 1, fishId: 9, isCaught: 1, gainCoins: 50, coins: 777 };
    link.deliver(message, link.parseReceive(message, shortFrame(message, message.requiredFields, hit)));
    expect(seats.batterys![1]!.coins).toBe(777);
  },
);

test('a running red pack without its prizes is invalid', () => {
  // The counterpart of the finished red pack in the table, which gets an empty `awards` instead of
  // an error.
  expect(() => receive(NewPlayerFireInfoMsg, 'endTime', { isFinish: 0 })).toThrow(RangeError);
});

test("a chat history whose last line ends before its sender's VIP level is complete", () => {
  const line = { msgId: 1, nickName: '船长', headImg: '', msg: '你好', sendTime: '', playerId: 7, vipLv: 3 };
  const frame = writeFrame(HomeChatEnterRoomMsg, 'receive', { users: [line, line] });
  // Dropping the final byte damages only the last value written, the second line's `vipLv`. The
  // first line has to survive whole.
  const { users } = readFrame(HomeChatEnterRoomMsg, 'receive', frame.slice(0, -1));
  expect(users).toEqual([line, { ...line, vipLv: undefined }]);
});
