/*
 * Adds a VIP's stakes to today's savings when shots are fired and takes them back when a bullet
 * catches something. The day change is handled on access: each read or write goes through
 * `bankOf`, which first moves today's savings to yesterday's. A withdrawal pays out yesterday's
 * savings up to the limit of the player's VIP level.
 */
import type { GameServer } from '../../game-server.ts';
import { dayOf, daysLater } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { type Player, playerState } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import type { Seat } from '../../room/seat.ts';
import { vipLevels } from '../../tables/vip.ts';

const stateOf = playerState('piggyBank', () => ({ day: '', todayMoney: 0, yesterdayMoney: 0 }));

/** By VIP level, from 0. */
const limits = [0, ...vipLevels.map(({ piggyBank }) => piggyBank)];

/** Saves the coins of a VIP's shots that caught nothing. They can be taken out on the next day only. */
export default function piggyBank({ events, world }: GameServer): Feature {
  function bankOf(player: Player) {
    const bank = stateOf(player);
    const today = dayOf(world.now());
    if (bank.day !== today) {
      // Savings last touched on Monday at 300 become yesterday's 300 on Tuesday. If the next
      // access is on Wednesday, they are gone.
      bank.yesterdayMoney = bank.day === dayOf(daysLater(world.now(), -1)) ? bank.todayMoney : 0;
      bank.todayMoney = 0;
      bank.day = today;
    }
    return bank;
  }

  function save(player: Player, { table }: Seat, coins: number) {
    if (!player.vipLevel || table.isPearl || table.isFree) return;
    const bank = bankOf(player);
    // A bullet fired before midnight can catch after it, when its stake is no longer in today's
    // savings. The floor of 0 keeps that from making them negative.
    bank.todayMoney = Math.max(0, bank.todayMoney + coins);
  }

  // Every shot counts as a miss until its bullet catches a fish.
  events.on('shot', ({ player, seat, stake }) => save(player, seat, stake));
  // Only bullets take back a stake, since other kinds of catch don't turn a counted shot into a
  // hit.
  events.on('catch', ({ player, seat, stake, by }) => by === 'bullet' && save(player, seat, -stake));

  function savingsOf(player: Player) {
    const { todayMoney, yesterdayMoney } = bankOf(player);
    return { todayMoney, yesterdayMoney };
  }

  return {
    forPlayers: {
      GetMoneyLimit: () => limits.map((moneyBoxLimit, vipLevel) => ({ vipLevel, moneyBoxLimit })),
      GetPiggyBank: savingsOf,

      GetPiggyBankMoney(player) {
        const bank = bankOf(player);
        // The limit applies here and not while saving. With 900 saved and a limit of 500, 500 is
        // paid and the whole 900 is cleared.
        const coin = Math.min(bank.yesterdayMoney, limits[player.vipLevel] ?? 0);
        if (!coin) throw new Refusal('存钱罐里没有可领取的金币');
        const changes = player.change({ coin });
        bank.yesterdayMoney = 0;
        return { ...changes, ...savingsOf(player) };
      },
    },
  };
}
