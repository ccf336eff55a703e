/*
 * Counts the coins fired in certain rooms as prestige, which raises a player's privilege level and
 * earns weekly and monthly salaries. Each shot there adds to the lifetime total and to both
 * current periods, and mails the award of every level newly reached. No timer closes a period:
 * periodOf rolls the stored state over when it is next used, so the code goes through it before
 * reading or changing a period. Claiming pays for the previous period's prestige and clears it.
 */
import type { PrivilegeLevel } from '#src/features/lobby/privileges/endpoints.ts';
import type { GameServer } from '../game-server.ts';
import { roundOf } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { sendMail } from '../kit/mail.ts';
import { itemsText, type Player, playerState } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { prestigeRooms, privilegeLevels } from '../tables/privileges.ts';

type Period = 'week' | 'month';

/** The start of the period that a time falls into. */
const startOf: Record<Period, (time: number) => number> = {
  week: (time) => roundOf(7, time).start,
  // setDate returns a timestamp, which is wrapped in a new Date to cut it down to local midnight
  // on the first of the month.
  month: (time) => new Date(new Date(time).setDate(1)).setHours(0, 0, 0, 0),
};

/** `unclaimed` is the prestige of the period before, until its salary has been claimed. */
const emptyPeriod = () => ({ start: 0, prestige: 0, unclaimed: 0 });
const privilegesOf = playerState('privileges', () => ({
  prestige: 0,
  week: emptyPeriod(),
  month: emptyPeriod(),
}));

/**
 * The level is the number of thresholds reached, 0 if none. This matches the positions in
 * privilegeLevels as long as their prestige rises from entry to entry.
 */
const levelOf = (player: Player) =>
  privilegeLevels.filter(({ prestige }) => privilegesOf(player).prestige >= prestige).length;

/** The player's current period. A salary lapses once a whole period has passed. */
function periodOf(player: Player, period: Period, now: number) {
  const state = privilegesOf(player)[period];
  const start = startOf[period](now);
  if (state.start !== start) {
    // One millisecond before this period's start lies in the period before. If the state is from
    // that one, its prestige becomes claimable: 500 earned last week turns into unclaimed 500. If
    // it is older, both counts become 0.
    const isNext = state.start === startOf[period](start - 1);
    Object.assign(state, { start, prestige: 0, unclaimed: isNext ? state.prestige : 0 });
  }
  return state;
}

/** Counts prestige for the player, and mails the awards of the levels that it reaches. */
export function addPrestige(server: GameServer, player: Player, prestige: number) {
  // The level has to be read before the prestige is added, since the slice below runs from the old
  // level to the new one. Going from level 1 to 3 takes entries 1 and 2, which mails the awards of
  // levels 2 and 3.
  const before = levelOf(player);
  privilegesOf(player).prestige += prestige;
  for (const period of ['week', 'month'] as const)
    periodOf(player, period, server.world.now()).prestige += prestige;
  for (const [index, { upgradeCoins }] of privilegeLevels.slice(before, levelOf(player)).entries()) {
    sendMail(server, player, {
      title: '账号特权升级奖励',
      content: `恭喜您的账号特权升到${before + index + 1}级！`,
      attachment: { coin: upgradeCoins },
    });
  }
}

const config: PrivilegeLevel[] = privilegeLevels.map(({ prestige, upgradeCoins, week, month }, index) => ({
  level: index + 1,
  runningWater: prestige,
  upgradeAward: itemsText({ coin: upgradeCoins }),
  weekAward: itemsText({ coin: week.coins }),
  weekRunningWater: week.prestige,
  monthAward: itemsText({ coin: month.coins }),
  monthRunningWater: month.prestige,
}));

/** Privilege levels for lifetime play, and their weekly and monthly salaries. */
export default function privileges(server: GameServer): Feature {
  const { events, world } = server;
  events.on('shot', ({ player, seat, stake }) => {
    if (prestigeRooms.includes(seat.table.roomId)) addPrestige(server, player, stake);
  });

  return {
    forPlayers: {
      GetAccountPrivilegesConfig: () => ({ config }),

      GetAccountPrivilegesInfo(player) {
        const week = periodOf(player, 'week', world.now());
        const month = periodOf(player, 'month', world.now());
        // The second number is 0 while there is prestige left to claim for, and 1 when there is
        // none.
        const before = ({ unclaimed }: typeof week) => `${unclaimed}&${unclaimed ? 0 : 1}`;
        return {
          level: levelOf(player),
          flow: privilegesOf(player).prestige,
          week: `${week.prestige}&0`,
          month: `${month.prestige}&0`,
          beforeWeek: before(week),
          beforeMonth: before(month),
          room: prestigeRooms.join(','),
        };
      },

      GetAccountPrivilegesAward(player, { type }) {
        if (type !== 1 && type !== 2) throw new Refusal('俸禄类型有误');
        const period = type === 1 ? 'week' : 'month';
        const state = periodOf(player, period, world.now());
        // The player's level at the time of the claim decides the salary. At level 0 the index is
        // -1, so there is no entry and the claim is refused below.
        const full = privilegeLevels[levelOf(player) - 1]?.[period];
        // The salary is paid in proportion to the prestige, up to the full amount. With 1000 coins
        // for 10000 prestige, 2500 unclaimed gives 250 coins, and 20000 gives 1000.
        const coin =
          full && Math.floor((full.coins * Math.min(state.unclaimed, full.prestige)) / full.prestige);
        // This also refuses a share that rounds down to 0 coins, and leaves the unclaimed prestige
        // in place.
        if (!coin) throw new Refusal('暂时没有可领取的俸禄');
        const changes = player.change({ coin });
        // Clearing this makes a second claim for the same period end in the refusal above.
        state.unclaimed = 0;
        return changes;
      },
    },
  };
}
