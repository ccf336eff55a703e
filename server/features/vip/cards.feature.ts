/*
 * Sells two cards that pay a daily award and extend the player's nobility. A payment activates the
 * card: it queues one grant for each later day and moves the end of the nobility. Heartbeats then
 * mail the grants that have come due, and the table tick notices when a seated player's nobility
 * runs out. The queue of grants also tells how many days a card has left and whether it can be
 * bought again.
 */
import type { GameServer } from '../../game-server.ts';
import { dayOf, daysLater, roundOf } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { sendMail } from '../../kit/mail.ts';
import type { Goods } from '../../kit/mall.ts';
import { isNoble, nobilityOf } from '../../kit/noble.ts';
import { type Player, playerState } from '../../kit/player.ts';
import { cards } from '../../tables/vip.ts';

type Kind = keyof typeof cards;

/** The daily awards that have not been mailed yet, each with the midnight from which it is due. */
const scheduleOf = playerState('vipCards', () => ({ grants: [] as { kind: Kind; dueAt: number }[] }));

/** The week card and the month card. */
export default function vipCards(server: GameServer): Feature {
  const { events, mall, world } = server;

  const daysLeft = (player: Player, kind: Kind) =>
    scheduleOf(player).grants.filter((grant) => grant.kind === kind && grant.dueAt > world.now()).length;

  // With `days` at 7, six grants are queued, for the next six midnights, because the items of the
  // purchase are the first day's award.
  function activate(player: Player, kind: Kind) {
    const { days } = cards[kind];
    const today = roundOf(1, world.now()).start;
    // The payment itself has granted the first day.
    for (let day = 1; day < days; day++)
      scheduleOf(player).grants.push({ kind, dueAt: daysLater(today, day) });
    const nobility = nobilityOf(player);
    // Nobility that still runs is extended from its end, and lapsed nobility starts from now, so
    // buying the second card early loses no days.
    nobility.until = daysLater(Math.max(nobility.until, world.now()), days);
    // The wardrobe and the player's card read nobility from the seat list.
    server.rooms.seatOf(player)?.table.sendSeats();
  }

  /** Days on which the player was away are mailed too. */
  function mailDueAwards(player: Player) {
    // Due grants leave the queue before the mails are sent, so the next heartbeat doesn't find
    // them again.
    const schedule = scheduleOf(player);
    const due = schedule.grants.filter(({ dueAt }) => dueAt <= world.now());
    schedule.grants = schedule.grants.filter((grant) => !due.includes(grant));
    for (const { kind, dueAt } of due) {
      const { name, daily } = cards[kind];
      sendMail(server, player, {
        title: `${name}每日奖励`,
        content: `这是您${dayOf(dueAt)}的${name}奖励，请查收。`,
        attachment: daily,
      });
    }
  }

  const offer = (kind: Kind): Goods => ({
    id: `${kind}-card`,
    name: cards[kind].name,
    price: cards[kind].price,
    items: cards[kind].daily,
    // The last grant comes due at the start of the card's last day, so the card can be bought
    // again from then on.
    isAvailable: (player) => daysLeft(player, kind) === 0,
    fields: (player) => ({ vipLeftDays: daysLeft(player, kind) }),
    onPaid: (player) => activate(player, kind),
  });
  const week = offer('week');
  const month = offer('month');

  events.on('tableTick', ({ table }) => {
    for (const { player } of table.people) {
      const nobility = nobilityOf(player);
      // An `until` of 0 means that no lapse is left to announce. Resetting it below makes the seat
      // list go out once per lapse instead of on every tick.
      if (!nobility.until || isNoble(player, world.now())) continue;
      nobility.until = 0;
      table.sendSeats();
    }
  });

  return {
    goods: [week, month],
    status: (player) => ({ nobleHead: Number(isNoble(player, world.now())) }),
    heartbeat(player) {
      mailDueAwards(player);
      return {};
    },
    forPlayers: {
      GetWeekCardAward: (player) => [mall.productOf(player, week)],
      GetMonthCardAward: (player) => [mall.productOf(player, month)],
    },
  };
}
