import { beforeEach, expect, test, vi } from 'vitest';
import { DuelEnterRoomMsg, DuelInfoMsg, DuelResultMsg, WorldPlayersMsg } from '#src/duel/messages.ts';
import { readFrame, writeFrame } from '#src/framework/wire/frame.ts';
import type { AnyMessage, FieldType } from '#src/framework/wire/message.ts';
import { HomeChatEnterRoomMsg } from '#src/lobby/chat/messages.ts';
import {
  CannonUpgradeMsg,
  FightTaskInfoMsg,
  NewPlayerFireInfoMsg,
  PirateCallBoatMsg,
  SpringFestivalMsg,
} from '#src/room/messages/index.ts';
import { GuideCannonUpgradeMsg, GuideStepOrderMsg } from '#src/tutorial/messages.ts';

beforeEach(() => void vi.spyOn(console, 'warn').mockReturnValue());

/** What the listeners get from a frame that ends after the field `last`, or after its header. */
function receive(message: AnyMessage, last: string | undefined, values: object) {
  const fields = Object.entries<FieldType>(message.receive);
  const sent = Object.fromEntries(fields.slice(0, fields.findIndex(([name]) => name === last) + 1));
  const frame = writeFrame({ ...message, receive: sent }, 'receive', values as never);
  const received = readFrame(message, 'receive', frame);
  return message.parseResult?.(received as never) ?? received;
}

test.each<[string, AnyMessage, string | undefined, object, object]>([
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
  expect(receive(message, last, values)).toMatchObject({ ...values, ...filled });
});

test('a running red pack without its prizes is invalid', () => {
  expect(() => receive(NewPlayerFireInfoMsg, 'endTime', { isFinish: 0 })).toThrow(RangeError);
});

test("a chat history whose last line ends before its sender's VIP level is complete", () => {
  const line = { msgId: 1, nickName: '船长', headImg: '', msg: '你好', sendTime: '', playerId: 7, vipLv: 3 };
  const frame = writeFrame(HomeChatEnterRoomMsg, 'receive', { users: [line, line] });
  const { users } = readFrame(HomeChatEnterRoomMsg, 'receive', frame.slice(0, -1));
  expect(users).toEqual([line, { ...line, vipLv: undefined }]);
});
