/*
 * Cross-checks the server's data tables against each other and against the client's pictures and
 * props. The tests share no state, and they mostly gather offending entries and expect an empty
 * list, so a failure names the culprits.
 */
import { expect, test } from 'vitest';
import { FIREABLE_WARHEADS } from '#src/features/room-menu/panels/warhead-kinds.ts';
import { ROOM } from '#src/framework/rooms.ts';
import { type PropName, propIds } from '#src/ui/items.ts';
import { catalogue } from '#src/ui/pictures.ts';
import { GameServer } from './game-server.ts';
import { cannonLevels } from './tables/cannons.ts';
import { items } from './tables/items.ts';
import { GENERAL_LEVEL_GIFT, levelGifts } from './tables/offers.ts';
import { calls } from './tables/props.ts';
import { rooms } from './tables/rooms.ts';

test('everything that is won or sold has a picture', () => {
  // Timers never fire here: `after` ignores its callback and returns an empty cancel function.
  const { mall } = new GameServer({ world: { now: Date.now, random: Math.random, after: () => () => {} } });
  const pictures = [
    ...Object.keys(items),
    ...mall.all.flatMap(({ picture }) => picture ?? []),
    ...Object.values(cannonLevels).flatMap(({ box }) => box?.picture ?? []),
  ];
  expect(pictures.filter((picture) => !(picture in catalogue))).toEqual([]);
});

test('everything that is won or sold has a use', () => {
  const tables = import.meta.glob(['./tables/*.ts', '!./tables/{bag,catches,items,pearls,props}.ts'], {
    eager: true,
  });
  // Serialising catches prop names both as keys, as in `{ warhead2: 1 }`, and as values, as in
  // `item: 'warhead1'`.
  const named = JSON.stringify(Object.values(tables)).match(/\w+/g) ?? [];
  const won = [...new Set(named)].filter((name): name is PropName => name in propIds);
  // Without this, a scan that found nothing would pass the last check.
  expect(won).toContain('warhead4');
  // A prop without an entry in `calls` counts as useful.
  const isUseless = (name: PropName) =>
    name.startsWith('warhead') ? !FIREABLE_WARHEADS.includes(name) : calls[name]?.isSkill;
  expect(won.filter(isUseless)).toEqual([]);
});

test('every room has a record, and its cannon levels exist', () => {
  for (const [id, { levels }] of Object.entries(rooms)) {
    const known = levels.map((level) => level === 1 || level in cannonLevels);
    // Including the id makes a failure show which room is wrong.
    expect([id, known]).toEqual([id, [true, true]]);
  }
  // Integer keys already come in ascending order, so only the other side needs sorting.
  expect(Object.keys(rooms).map(Number)).toEqual(Object.values(ROOM).sort((a, b) => a - b));
});

test('the general level gift opens every room that has none of its own', () => {
  const [level] = rooms[GENERAL_LEVEL_GIFT]!.levels;
  const closed = Object.entries(rooms).filter(
    ([id, { levels, vip, match }]) => !levelGifts[Number(id)] && !vip && !match && levels[0] > level,
  );
  expect(closed).toEqual([]);
});
