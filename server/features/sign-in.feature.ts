import { dayOf, daysLater, weekdayOf, weekOf } from '../days.ts';
import type { Feature } from '../feature.ts';
import type { GameServer } from '../game-server.ts';
import { countsOf, type Items, type Player, playerState } from '../player.ts';
import { Refusal } from '../refusal.ts';
import { firstDays, milestones, weekdays } from '../tables/sign-in.ts';

const TAKEN = 33;
const UNFINISHED = 26;
const PRESENT_TAKEN = 49;

const calendarOf = playerState('signIn', () => ({
  /** The last week in which the player has signed in, and its days. */
  week: '',
  days: [] as number[],
  total: 0,
  /** Milestones and first days whose awards were taken. */
  milestones: [] as number[],
  presents: [] as number[],
}));

const rows = (signType: number, awards: Record<number, Items>) =>
  Object.entries(awards).map(([day, items]) => ({
    signType,
    signCondition: Number(day),
    propInfos: countsOf(items),
  }));

const signConfigs = [...rows(1, weekdays), ...rows(2, milestones)];

/** The calendar in which players sign in, and the presents of their first three days. */
export default function signIn({ events, world }: GameServer): Feature {
  const today = () => weekdayOf(world.now());

  const daysOf = (player: Player) => {
    const { week, days } = calendarOf(player);
    return week === weekOf(world.now()) ? days : [];
  };

  const calendar = (player: Player) => ({
    fishDaySignInfo: { signInfo: daysOf(player).join(',') },
    fishAccumulatedInfo: {
      signTime: calendarOf(player).total,
      drawStatus: calendarOf(player).milestones.join(','),
    },
  });

  /** 1 on the day the player registered, and so on; 0 after the first days. */
  const firstDay = ({ createTime }: Player) =>
    firstDays.findIndex((_, passed) => dayOf(daysLater(createTime, passed)) === dayOf(world.now())) + 1;

  return {
    forPlayers: {
      GetSignInInfo: (player) => ({ signConfigs, ...calendar(player) }),

      GetDaySignAward(player) {
        const days = daysOf(player);
        if (days.includes(today())) throw new Refusal(TAKEN);
        const state = calendarOf(player);
        state.week = weekOf(world.now());
        state.days = [...days, today()];
        state.total++;
        events.emit('signIn', { player });
        return { ...player.change(weekdays[today()]!), ...calendar(player) };
      },

      GetTotalSignAward(player, { accumulatedTime }) {
        const state = calendarOf(player);
        const days = Number(accumulatedTime);
        const award = milestones[days];
        if (!award || state.total < days) throw new Refusal(UNFINISHED);
        if (state.milestones.includes(days)) throw new Refusal(TAKEN);
        state.milestones.push(days);
        return { ...player.change(award), ...calendar(player), accumulatedTime: days };
      },

      GetThreeDaySignConfig: (player) => ({
        threeDaySignConfig: firstDays.map((items, index) => ({
          award: countsOf(items),
          status: calendarOf(player).presents.includes(index + 1) ? 1 : 0,
        })),
      }),

      GetThreeDaysGift(player) {
        const day = firstDay(player);
        const { presents } = calendarOf(player);
        if (!day || presents.includes(day)) throw new Refusal(PRESENT_TAKEN);
        presents.push(day);
        return player.change(firstDays[day - 1]!);
      },
    },

    status: (player) => ({
      toDayUserIsSign: daysOf(player).includes(today()),
      threeDaySign: firstDay(player),
      threeDaySignStatus: calendarOf(player).presents.includes(firstDay(player)),
    }),
  };
}
