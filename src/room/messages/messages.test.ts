/*
 * Sends sample values through `writeFrame` and `readFrame` for the messages that the index
 * exports, then checks some `parseResult` and `parseParam` conversions with worked data. The round
 * trip compares raw fields, before any conversion.
 */
import { expect, test } from 'vitest';
import { readFrame, writeFrame } from '#src/framework/wire/frame.ts';
import type { FieldType, Message, SimpleType, Template } from '#src/framework/wire/message.ts';
import * as exported from './index.ts';
import { BombBulletHitFishMsg, ChangeRoomMsg, EnterRoomMsg, ReconnectMsg } from './index.ts';

/**
 * The index also exports field templates and functions, which have no `receive` and are left out.
 */
const messages = Object.values(exported).filter(
  (it): it is Message => typeof it === 'object' && 'receive' in it,
);

/**
 * Negative numbers show that signs survive, and the int is the largest of 32 bits. -12.5 has an
 * exact binary form, so it can be compared for equality. The text mixes characters of three and
 * four bytes in UTF-8.
 */
const samples = { byte: -7, short: -3000, int: 2147483647, float: -12.5, string: '红石头与锤头鲨💎 x2' };

/**
 * A nested template stands for a list, so it yields two items. With a single field the items are
 * bare values: `{ order: 'int' }` gives two numbers, not two records.
 */
function sample(type: FieldType): unknown {
  if (typeof type === 'string') return samples[type.replace('?', '') as SimpleType];
  const fields = Object.values(type);
  const item = fields.length === 1 ? sample(fields[0]!) : sampleRecord(type);
  return [item, item];
}

/**
 * `code` comes last to replace its sample of -3000, since anything but 0 is an error code.
 */
const sampleRecord = (template: Template) => ({
  ...Object.fromEntries(Object.entries(template).map(([name, type]) => [name, sample(type)])),
  ...('code' in template && { code: 0 }),
});

test('every message arrives as it was sent', () => {
  // A repeated id would make the set smaller than the list.
  expect(new Set(messages.map((message) => message.id)).size).toBe(messages.length);
  for (const message of messages) {
    for (const way of ['send', 'receive'] as const) {
      const values = sampleRecord(message[way]);
      expect(readFrame(message, way, writeFrame(message, way, values)), message.name).toEqual(values);
    }
  }
});

const player = {
  id: 7,
  place: 2,
  level: 50,
  coins: 900,
  jewels: 3,
  name: '船长',
  photo: '',
  vipLevel: 1,
  vipSkin: 0,
};
/**
 * Takes index 0, so the local player sits at index 1 and a merge by the wrong index would show.
 */
const robot = { ...player, id: -4, place: 0 };

test('the parallel seat lists are merged into one record per player', () => {
  const roomPlayers = [robot, player];
  const playerExtras = [
    { isNoble: 0, skinId: 0 },
    { isNoble: 1, skinId: 1003 },
  ];
  const entry = { code: 0, playerId: 7, roomPlayers, playerExtras };
  const frame = writeFrame(EnterRoomMsg, 'receive', {
    ...entry,
    playerFights: [
      { shots: 1, score: 2 },
      { shots: 30, score: 400 },
    ],
  });
  const entered = EnterRoomMsg.parseResult!(readFrame(EnterRoomMsg, 'receive', frame));
  expect(entered.playerPlace).toBe(2);
  expect(entered.roomPlayers[1]).toEqual({ ...player, isNoble: 1, skinId: 1003, shots: 30, score: 400 });

  // A frame written for entry can be read here because both tables begin with the same fields in
  // the same order. Without `playerFights`, the merged player simply has no `shots` or `score`.
  const resumed = ReconnectMsg.parseResult!({
    ...readFrame(ReconnectMsg, 'receive', frame),
    playerFights: undefined!,
  });
  expect(resumed.roomPlayers[1]).toEqual({ ...player, isNoble: 1, skinId: 1003 });

  const changed = ChangeRoomMsg.parseResult!({ roomPlayers, playerExtras, playerFights: [], godPlayers: [] });
  expect(changed.roomPlayers[1]).toEqual({ ...player, isNoble: 1, skinId: 1003 });

  // If it were read as a room without players, it would empty every seat.
  const cutShort = writeFrame(ChangeRoomMsg, 'receive', { roomPlayers }).slice(0, 8);
  expect(() => readFrame(ChangeRoomMsg, 'receive', cutShort)).toThrow(RangeError);
});

test('the targets of a bomb are sent as text', () => {
  const targets = [
    { fishId: 501, fishOrder: 0 },
    { fishId: 502, fishOrder: 3 },
  ];
  const { fishIds } = BombBulletHitFishMsg.parseParam!({ fishIds: targets, bombId: 9 });
  expect(fishIds).toBe('0,501;3,502');
  const answer = { place: 1, gainCoins: 10, coins: 20 };
  const { parseResult } = BombBulletHitFishMsg;
  // The order precedes the id in each pair, and the empty pairs left by doubled or trailing
  // semicolons are skipped.
  expect(parseResult!({ ...answer, fishIds: '0,501;;3,502;' })).toEqual({ ...answer, fishIds: targets });
  expect(parseResult!({ ...answer, fishIds: '' }).fishIds).toEqual([]);
});
