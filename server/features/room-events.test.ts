/*
 * Checks the rooms' economy by simulation and by arithmetic. One test plays short visits shot by
 * shot in a seeded world and expects the room's event prize in most of them. Others add up what a
 * room or a crystal offer gives back and demand less than was fired, with playWeek supplying the
 * prizes that come by mail. The last one runs the treasure draw many times and compares the share
 * of wins with the share of coins fired.
 */
import { expect, test } from 'vitest';
import { sum } from '#src/engine/sum.ts';
import { ROOM } from '#src/framework/rooms.ts';
import {
  RoomPoolOpenMsg,
  SharePotAwardMsg,
  StoneAwardsMsg,
  StoneChangeMsg,
} from '#src/room/messages/index.ts';
import { Angler } from '../../test/angler.ts';
import { LocalServer } from '../../test/local-server.ts';
import { TestWorld } from '../../test/world.ts';
import { mailboxOf } from '../kit/mail.ts';
import { typeOf } from '../room/catches.ts';
import { fire, hit } from '../room/shooting.ts';
import { coinsPerCredit, returnOf, returnToPlayers, warheads } from '../tables/catches.ts';
import { coinsPerCrystal } from '../tables/crystal-hunt.ts';
import { crystalOffers, crystalPrizeChance } from '../tables/exchanges.ts';
import { cardOffers } from '../tables/poker.ts';
import { potOpening, roomPots, sharePots, sharing } from '../tables/pots.ts';
import { rooms } from '../tables/rooms.ts';
import { treasure as tuning } from '../tables/stones.ts';
import { timesAffordable } from './poker/exchanges.ts';
import { Treasure } from './stones/treasure.ts';

const SHOTS_PER_SECOND = 4;

/** Plays for fifteen minutes with the room's lowest cannon, aiming at the event's most valuable fish in the sea. */
function playQuarterHour(roomId: number, seed: number, eventFish?: string) {
  const server = new LocalServer();
  const time = new TestWorld(seed, server);
  const angler = new Angler(server);
  const { player } = angler;
  const [cannonLevel] = rooms[roomId]!.levels;
  player.change({ coin: cannonLevel * 5000 }, { cannonLevel });
  angler.enter(roomId, { cannonLevel });
  time.advance(2000);
  const seat = server.game.rooms.seatOf(player)!;
  const { sea } = seat.table;
  // This makes 3,600 shots, each followed by 250 milliseconds of simulated time.
  for (let shot = 0; shot < 15 * 60 * SHOTS_PER_SECOND; shot++) {
    // A spawn whose fish can't be found yields an empty list, which flatMap drops.
    const fishes = sea.spawns.flatMap(({ id }) => sea.find(id, 0) ?? []);
    const wanted = fishes.filter((each) => typeOf(each) === eventFish).sort((a, b) => b.value - a.value);
    // With no event fish in the sea, any first fish will do, so the shooting goes on as a player's
    // would.
    const fish = wanted[0] ?? fishes[0];
    fire(seat, 0);
    if (fish) hit(seat, { fishId: fish.id, fishOrder: 0, level: seat.level });
    // Sent after every shot, since the stone room's count needs replies to this message.
    if (eventFish === 'AWARD') angler.send(StoneChangeMsg);
    time.advance(1000 / SHOTS_PER_SECOND);
  }
  return angler;
}

// Each count tells how often the prize was reached in one visit; the test only asks whether it is
// above zero.
test.each<{ roomId: number; fish?: string; prize: string; count: (angler: Angler) => number }>([
  {
    roomId: 2,
    fish: 'POKER',
    prize: 'all five suits',
    count: ({ player }) => timesAffordable(player, cardOffers[4]!),
  },
  {
    roomId: 3,
    fish: 'CRYSTAL',
    prize: 'a crystal exchange',
    count: ({ player }) => Math.floor(player.count('magicCrystal') / crystalOffers[1]!.crystals),
  },
  { roomId: 4, prize: 'a share of the pot', count: (angler) => angler.hear(SharePotAwardMsg).length },
  {
    roomId: 5,
    fish: 'AWARD',
    prize: 'a key and the draw',
    // The smaller number is zero unless both messages were heard, so one of them alone is no
    // success.
    count: (angler) => Math.min(angler.hear(StoneChangeMsg).length, angler.hear(StoneAwardsMsg).length),
  },
  { roomId: 9, prize: 'a second opening', count: (angler) => angler.hear(RoomPoolOpenMsg).length - 1 },
])('a quarter of an hour in room $roomId usually yields $prize', ({ roomId, fish, count }) => {
  // Two of the three seeds must succeed, which leaves room for one unlucky visit.
  const lucky = [1, 2, 3].filter((seed) => count(playQuarterHour(roomId, seed, fish)) > 0);
  expect(lucky.length).toBeGreaterThanOrEqual(2);
});

/** The worth in coins of the prizes that are mailed to a player who has fired so many coins in a week. */
function playWeek(roomId: number, fired: number) {
  const server = new LocalServer();
  const time = new TestWorld(1, server);
  const player = server.game.players.add();
  player.paid = 1000;
  player.change({ coin: 100_000_000 }, { cannonLevel: 10_000 });
  new Angler(server, player).enter(roomId, { selectRoomId: 1 });
  time.advance(2000);
  const seat = server.game.rooms.seatOf(player)!;
  // One event with the whole stake stands in for a week of shots. It goes straight to the
  // listeners, without firing the cannon.
  server.game.events.emit('shot', { player, seat, stake: fired });
  // The week has to end before the mailbox is read, as the ranking prizes are mailed after the
  // period.
  server.advanceDays(7);
  server.game.events.emit('login', { player });
  // Items other than coins, phone credit and warheads count as worth nothing.
  const worthOf = ([name, count]: [string, number]) =>
    count * ({ coin: 1, cardHF: coinsPerCredit, ...warheads }[name] ?? 0);
  return sum(
    mailboxOf(player).mails.flatMap(({ attachment = {} }) => Object.entries(attachment).map(worthOf)),
  );
}

test.each([2, 4, 5, 8, 9, 11, 101])('room %i pays back less than is fired there', (roomId) => {
  const { odds, every } = potOpening;
  // The expected payout divided by the middle of the range between openings. An expected 30 with a
  // range of 100 to 200 gives 30 / 150 = 0.2.
  const pot = sum(odds.map(({ odds, chance }) => odds * chance)) / ((every[0] + every[1]) / 2);
  // Each entry is a share of the coins fired, so they can be added; what a room lacks counts as 0.
  const always = [
    returnOf(roomId),
    roomId in roomPots ? pot : 0,
    roomId in sharePots ? 1 / sharing.firedPerCoin : 0,
    roomId === ROOM.stone ? tuning.shotShare : 0,
  ];
  // Mailed prizes don't grow evenly with the stake, so their share is checked at amounts from 20
  // million to 2 billion.
  for (const fired of [2e7, 2.2e8, 2e9]) {
    expect(sum(always) + playWeek(roomId, fired) / fired, `after ${fired} coins`).toBeLessThan(1);
  }
});

test('no crystal offer lifts the return above the coins fired', () => {
  for (const { crystals, items } of Object.values(crystalOffers)) {
    // Takes the first warhead found in the offer, or 0 if it has none; its worth is then weighted
    // by the chance to get it.
    const warhead = Object.entries(warheads).find(([name]) => name in items)?.[1] ?? 0;
    const coins = items.coin! + crystalPrizeChance * warhead;
    expect((returnToPlayers * coins) / (crystals * coinsPerCrystal)).toBeLessThan(1);
  }
});

test('the treasure is won by the coins fired, not by the number of cheap keys', () => {
  const server = new LocalServer();
  new TestWorld(1, server);
  const treasure = new Treasure(server.game);
  const [modest, bold] = [server.game.players.add(), server.game.players.add()];
  const wins = { modest: 0, bold: 0 };
  const draws = 400;
  modest.name = 'modest';
  bold.name = 'bold';
  for (let issue = 0; issue < draws; issue++) {
    treasure.addShot(modest, 700_000);
    treasure.forgeKeys(modest, 15);
    // After the shot share is applied, this puts in a quarter of the amount that sets off a draw,
    // hence the expected 1/4 of the wins below.
    treasure.addShot(bold, tuning.drawAt / 4 / tuning.shotShare);
    treasure.forgeKeys(bold, 1);
    // Long enough for the coins per second alone to reach the draw amount.
    treasure.advance(tuning.drawAt / tuning.coinsPerSecond);
    const { userName } = treasure.box.awardInfo![0]!;
    // Draws won by others are not counted here but stay in the divisor.
    if (userName === 'modest' || userName === 'bold') wins[userName]++;
  }
  expect(wins.modest / draws).toBeLessThan(0.03);
  // With 400 draws the standard deviation is about 0.022, so the tolerance is roughly three of
  // them.
  expect(Math.abs(wins.bold / draws - 1 / 4)).toBeLessThan(0.07);
});
