/*
 * Holds what players are told against what the server does. Prizes and fish values are checked by
 * sitting down in a room and catching fish, then comparing the winnings with the room cards and
 * the fish table. Figures in texts are checked by searching the client's raw source for known
 * phrases and comparing their numbers with the server's tables. Changing a figure on one side
 * alone therefore fails a test here.
 */
import { expect, test } from 'vitest';
import { listFish } from '#src/features/room-menu/popups/fish-table.ts';
import { fishKinds } from '#src/room/fish/kinds.ts';
import { FishInfo } from '#src/room/fish/tables.ts';
import type { PropName } from '#src/ui/items.ts';
import { catchOne, fishIn, sitDown } from '../test/lone-seat.ts';
import { fishConfig } from './features/entrances.feature.ts';
import { type Items, itemEntries } from './kit/player.ts';
import { matches } from './tables/arena.ts';
import { MIN_VIP_TO_GIVE } from './tables/bag.ts';
import { pointsPerCrystal } from './tables/crystal-hunt.ts';
import { duel } from './tables/duel.ts';
import { leastCash, prizeRecords } from './tables/exchange-shop.ts';
import { crystalOffers } from './tables/exchanges.ts';
import { fishValues } from './tables/fish.ts';
import { poolShare } from './tables/lucky-draw.ts';
import { firstCharge } from './tables/offers.ts';
import { pokerRankings } from './tables/poker.ts';
import { sharing } from './tables/pots.ts';
import { freezeLevel } from './tables/props.ts';
import { MASTER_LEVEL } from './tables/rankings.ts';
import { redTickets } from './tables/red-tickets.ts';
import { rooms } from './tables/rooms.ts';
import { seaRebate } from './tables/sea-events.ts';
import { treasure } from './tables/stones.ts';
import { tasks } from './tables/tasks.ts';
import { fundTerms } from './tables/vip.ts';

const roomIds = Object.keys(rooms).map(Number);

/** What is won in a room other than by catching a fish. */
const otherPrizes: Record<number, Items[]> = {
  1: Object.values(tasks).flatMap(({ roomId, awards }) => (roomId === 1 ? [awards] : [])),
  2: Object.values(pokerRankings).flatMap(({ prizes }) => prizes.map(({ items }) => items)),
  3: Object.values(crystalOffers).map(({ items }) => items),
  ...Object.fromEntries(matches.map(({ roomId, prizes }) => [roomId, prizes.map(({ items }) => items)])),
};

test.each(roomIds)('the prizes on the card of room %i are won there', (roomId) => {
  const seat = sitDown(roomId);
  // Each kind is caught five times, because one catch need not show the best prize.
  const wins = fishIn(roomId).flatMap((kind) => Array.from({ length: 5 }, () => catchOne(seat, kind)));
  // The largest count of an item in any single win, not the sum over wins. A win without the item
  // counts as 0.
  const most = (item: PropName) =>
    Math.max(...[...wins, ...(otherPrizes[roomId] ?? [])].map((won) => won[item] ?? 0));
  const { prizes } = rooms[roomId]!;
  // A card that promises 10 of an item fails if the best single win gave 8, and the message then
  // reads "10, but at most 8".
  const missing = itemEntries(prizes).filter(([item, count]) => most(item) < count);
  expect(missing.map(([item, count]) => `${item}: ${count}, but at most ${most(item)}`)).toEqual([]);
});

test("a room's featured fish swim there", () => {
  const strangers = roomIds.flatMap((id) =>
    rooms[id]!.stars.filter((kind) => !fishIn(id).includes(kind)).map((kind) => [id, kind]),
  );
  // A pirate boat brings the box.
  expect(strangers).toEqual([[6, 'fish_baoxiang']]);
});

test('the fish table shows what each fish pays', () => {
  // Writes the server's values into the client's shared table in place, so this must come before
  // `listFish` and outlasts the test. A name that the client's table lacks makes `Object.assign`
  // throw.
  for (const { name, score: value, remark } of fishConfig) Object.assign(FishInfo[name]!, { value, remark });
  const seat = sitDown(8);
  for (const { kind, value, remark } of listFish()) {
    // Dividing by the seat's level turns coins into multiples of the stake: 500 coins at level 100
    // count as 5.
    const paid = Array.from({ length: 60 }, () => catchOne(seat, kind).coin! / seat.level);
    const [least, most] = [Math.min(...paid), Math.max(...paid)];
    // A remark takes precedence over the value. For payouts from 20 to 50 the table has to say
    // "20-50", so the sixty catches must hit both ends of the range. The kind stands on both sides
    // only to name the fish in a failure.
    expect([kind, remark ?? String(value)]).toEqual([
      kind,
      least === most ? String(most) : `${least}-${most}`,
    ]);
  }
});

test('a task for one kind of fish names it as everywhere', () => {
  const named = Object.values(tasks).filter(({ fish }) => fish);
  // Without this, the loop would pass unnoticed if no task named a fish.
  expect(named.length).toBeGreaterThan(0);
  for (const { fish, text } of named) expect(text).toContain(fishKinds[fish!].name);
});

const sources = Object.values(
  import.meta.glob<string>(
    ['../src/**/*.{ts,tsx}', '!../src/**/*.test.*', '!../src/{dev,features/editor}/**'],
    {
      query: '?raw',
      import: 'default',
      eager: true,
    },
  ),
).join('\n');

const firstLevel = firstCharge.packs[0]!.cannon!;

/** Figures in the client's texts, and what holds on the server. */
test.each<[RegExp, ...number[]]>([
  [/(\d+)万独享奖池/g, treasure.drawAt / 10_000],
  [/击杀哪吒(千)倍奖励/g, fishValues.fish_nezha],
  [/捕获奖金鱼会将(\d+)%的金币灌入奖池/g, 100 * poolShare],
  [/每发射1万金币的炮弹，奖池增加(\d+)金币/g, 10_000 / sharing.firedPerCoin],
  [/开炮消耗金币的(\d+)%将以金币返还，最少返还(\d+)金币/g, seaRebate.percent, seaRebate.leastCoins],
  [/开炮消耗珍珠的(\d+)%返还金币/g, seaRebate.percent * seaRebate.pearlWorth],
  [/单局最高 消耗(\d+)万金币/g, duel.roundLimit / 10_000],
  [/每游戏(\d+)秒还可以获得随机数量的红包券/g, redTickets.period],
  [/每个魔晶可得(\d+)~(\d+)积分/g, pointsPerCrystal.min, pointsPerCrystal.max],
  [/解锁(\d+)倍炮才能使用此技能/g, freezeLevel],
  [/限时(\d+)小时购买，购买后(\d+)天内可领取/g, fundTerms.buyingHours, fundTerms.drawingDays],
  [/[余金]额满(\d+)元即可提现/g, leastCash.redPacket / 100],
  [/奖励满(\d+)元即可提现/g, leastCash.master / 100],
  [/奖励记录最.保留(\d+)天/g, prizeRecords.days],
  [/如炮等级≥(\d+)倍炮，则获赠钻石\*(\d+)/g, firstLevel.level, firstLevel.instead.jewel!],
  [/使用炮等级≥(\d+)计入/g, MASTER_LEVEL],
  [/VIP(\d+)以上用户才能赠送好友/g, MIN_VIP_TO_GIVE],
])('texts that match %s state what holds', (pattern, ...figures) => {
  // Drops the whole match and keeps the captured groups in order, so a pattern with two groups
  // yields a pair such as [24, 7]. `matchAll` throws on a pattern without the `g` flag.
  const stated = [...sources.matchAll(pattern)].map(([, ...found]) =>
    found.map((figure) => (figure === '千' ? 1000 : Number(figure))),
  );
  // A reworded text that no longer matches its pattern fails here instead of going unchecked.
  expect(stated.length).toBeGreaterThan(0);
  for (const each of stated) expect(each).toEqual(figures);
});
