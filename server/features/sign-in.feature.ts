/*
 * Gives out sign-in awards from one of two calendars. While newStarDay is above 0 the player is on
 * the newcomers' calendar, numbered by days since registration; otherwise the weekly one applies,
 * keyed by weekday. The signing, the signed days and the config reply ask newStarDay afresh, so
 * they agree on the calendar. Both calendars raise one running total, against which the milestones
 * are claimed. The presents of the first days have a list of their own and don't touch that total.
 */
import type { SignInInfo, SignRow } from '#src/platform/popups/endpoints.ts';
import type { GameServer } from '../game-server.ts';
import { DAY, roundOf, weekdayOf, weekOf } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { countsOf, type Items, multiplyItems, type Player, playerState } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { developmentOf } from '../kit/veteran.ts';
import {
  firstDays,
  makeUpPrice,
  milestones,
  NEW_STAR_SKIN,
  newStarDays,
  vipDoubleDays,
  weekdays,
} from '../tables/sign-in.ts';

const TAKEN = 33;
const UNFINISHED = 26;
const PRESENT_TAKEN = 49;

const calendarOf = playerState('signIn', () => ({
  /** The last week in which the player has signed in, and its days. */
  week: '',
  days: [] as number[],
  total: 0,
  /** Milestones and first days whose awards were claimed. */
  milestones: [] as number[],
  presents: [] as number[],
}));

const newStarOf = playerState('newStar', () => ({ days: [] as number[] }));

/**
 * Object keys are strings, so the day is turned back into a number for both the row and `more`.
 */
const rows = (signType: number, awards: Record<number, Items>, more?: (day: number) => Partial<SignRow>) =>
  Object.entries(awards).map(
    ([day, items]): SignRow => ({
      signType,
      signCondition: Number(day),
      propInfos: countsOf(items),
      ...more?.(Number(day)),
    }),
  );

const weeklyRows = [
  ...rows(1, weekdays, (day) => ({ vipDouble: vipDoubleDays.includes(day) })),
  ...rows(2, milestones),
];
/**
 * The number of rows also serves as the calendar's last day, so the keys of newStarDays have to
 * run from 1 without gaps.
 */
const newStarRows = rows(1, newStarDays, () => ({ mendCondition: countsOf(makeUpPrice) }));

/** The weekly sign-in, the newcomers' calendar that precedes it, and the presents of the first three days. */
export default function signIn({ events, world }: GameServer): Feature {
  const today = () => weekdayOf(world.now());

  /** 1 on the day the player registered, and so on; 0 after `lastDay`. */
  function newcomerDay(player: Player, lastDay: number) {
    // Comparing the starts of the two rounds makes the day turn over with the round and not 24
    // hours after registration. The same start gives 1 + 0 = 1. Rounding keeps the day whole even
    // if the difference isn't an exact multiple of DAY.
    const day = 1 + Math.round((roundOf(1, world.now()).start - roundOf(1, player.createTime).start) / DAY);
    // Callers test the 0 as "not on this calendar". With three days, day 4 gives 0, and a veteran
    // gets 0 from the start.
    return day > lastDay || developmentOf(player).isVeteran ? 0 : day;
  }
  const presentDay = (player: Player) => newcomerDay(player, firstDays.length);
  const newStarDay = (player: Player) => newcomerDay(player, newStarRows.length);

  function signedDays(player: Player) {
    if (newStarDay(player)) return newStarOf(player).days;
    const { week, days } = calendarOf(player);
    // Days of an earlier week stay stored but count as none until the next weekly signing
    // overwrites them.
    return week === weekOf(world.now()) ? days : [];
  }

  const hasSignedToday = (player: Player) => signedDays(player).includes(newStarDay(player) || today());

  const calendar = (player: Player) => ({
    fishDaySignInfo: { signInfo: signedDays(player).join(',') },
    fishAccumulatedInfo: {
      signTime: calendarOf(player).total,
      drawStatus: calendarOf(player).milestones.join(','),
    },
  });

  function signWeekday(player: Player) {
    const state = calendarOf(player);
    const times = player.vipLevel && vipDoubleDays.includes(today()) ? 2 : 1;
    const award = multiplyItems(weekdays[today()]!, times);
    // The days must be set before the week, because signedDays compares the stored week. With days
    // 1 and 2 left from last week, signing on day 1 stores [1]; with the week set first it would
    // store [1, 2, 1].
    state.days = [...signedDays(player), today()];
    state.week = weekOf(world.now());
    state.total++;
    return player.change(award);
  }

  function signNewStarDay(player: Player, day: number) {
    const award = newStarDays[day]!;
    if (award.beimingpao) player.skins.push({ skinCannonId: NEW_STAR_SKIN });
    newStarOf(player).days.push(day);
    calendarOf(player).total++;
    return player.change(award);
  }

  return {
    forPlayers: {
      GetSignInInfo(player): SignInInfo {
        const playDay = newStarDay(player);
        return playDay
          ? { isNewSevenSign: 1, playDay, signConfigs: newStarRows, ...calendar(player) }
          : { signConfigs: weeklyRows, ...calendar(player) };
      },

      GetDaySignAward(player) {
        if (hasSignedToday(player)) throw new Refusal(TAKEN);
        const playDay = newStarDay(player);
        const changes = playDay ? signNewStarDay(player, playDay) : signWeekday(player);
        // Emitted here and not in signNewStarDay, so a made-up day raises the total without
        // counting as a sign-in for listeners.
        events.emit('signIn', { player });
        return { ...changes, ...calendar(player) };
      },

      MendSign(player, _body, { appended }) {
        const day = Number(appended);
        // Only days before today can be made up. After the calendar's end newStarDay is 0, so no
        // day passes; text that isn't a number finds no award.
        if (!newStarDays[day] || day >= newStarDay(player)) throw new Refusal('这一天不能补签');
        if (signedDays(player).includes(day)) throw new Refusal(TAKEN);
        const paid = player.change(makeUpPrice);
        const won = signNewStarDay(player, day);
        return {
          props: [...paid.props, ...won.props],
          propertyChange: { propertys: [...paid.propertyChange.propertys, ...won.propertyChange.propertys] },
        };
      },

      GetTotalSignAward(player, { accumulatedTime }) {
        const state = calendarOf(player);
        const days = Number(accumulatedTime);
        const award = milestones[days];
        if (!award || state.total < days) throw new Refusal(UNFINISHED);
        if (state.milestones.includes(days)) throw new Refusal(TAKEN);
        // Noted before the reply is built, so drawStatus in the reply already holds this
        // milestone.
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
        const day = presentDay(player);
        const { presents } = calendarOf(player);
        // After the last present day `day` is 0, which is refused with the same code. Only the
        // current day's present can be had; a missed one is gone.
        if (!day || presents.includes(day)) throw new Refusal(PRESENT_TAKEN);
        presents.push(day);
        return player.change(firstDays[day - 1]!);
      },

      // The codes come from an outside partner, which the local server doesn't have.
      GetCodeList: () => [],
    },

    status: (player) => ({
      toDayUserIsSign: hasSignedToday(player),
      threeDaySign: presentDay(player),
      threeDaySignStatus: calendarOf(player).presents.includes(presentDay(player)),
    }),
  };
}
