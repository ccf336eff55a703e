/*
 * Keeps a daily and a weekly leaderboard for each kind of ranking and feeds them from room events.
 * Shots count for the power lists, while a catch can count for the score, master and boss lists at
 * once. The add function passes points to both lists of a kind. Requests list the boards as tabs,
 * or find one by its rankId and return a page of its ranking.
 */
import { fishKinds } from '#src/room/fish/kinds.ts';
import type { GameServer } from '../game-server.ts';
import { dayOf, daysLater, roundOf, timeText } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { Leaderboard, periodOfType } from '../kit/leaderboard.ts';
import type { Player } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import type { Fish } from '../room/sea.ts';
import { dailyPrizes, MASTER_LEVEL, rankEvents, weeklyPrizes } from '../tables/rankings.ts';

/**
 * The position in this array is added to the table's rankId, so the daily list keeps that id and
 * the weekly one gets the next. Reordering the entries would change the ids that clients ask for,
 * and base ids in the table must be at least 2 apart.
 */
const LISTS = [
  { suffix: '日榜', period: 'today', days: 1, prizes: dailyPrizes },
  { suffix: '周榜', period: 'week', days: 7, prizes: weeklyPrizes },
] as const;

/** The boss ranking counts one boss and the golden fish. */
const isHunted = ({ kind }: Fish) => kind === 'fish_nezha' || fishKinds[kind].type === 'AWARD';

/** The power, score, boss and master rankings. Their prizes are mailed when a day or a week has ended. */
export default function rankings(server: GameServer): Feature {
  const { events, world } = server;
  const lists = Object.entries(rankEvents).flatMap(([kind, { name, rankId, topScore }]) =>
    LISTS.map(({ suffix, period, days, prizes }, order) => {
      const title = name + suffix;
      const board = new Leaderboard(server, `${kind}-${period}`, {
        topScore,
        prizes,
        mail: { title, period },
      });
      return { kind, title, rankId: rankId + order, order, period, days, board };
    }),
  );

  function add(kind: keyof typeof rankEvents, player: Player, points: number) {
    for (const list of lists) if (list.kind === kind) list.board.add(player, points);
  }

  // Power grows with the seat's level and not with the stake: a shot at level 5000 adds 0.5
  // points.
  events.on('shot', ({ player, seat }) => add('power', player, seat.level / 10_000));
  events.on('catch', ({ player, seat, fish, by }) => {
    // Catches by warhead count for none of the lists.
    if (by === 'warhead') return;
    // A fish of value 120 caught at level 50 is worth 50 * 120 / 100 = 60 points.
    const points = (seat.level * fish.value) / 100;
    add('score', player, points);
    if (seat.level >= MASTER_LEVEL) add('master', player, points);
    if (isHunted(fish)) add('boss', player, points);
  });

  function describe({ title, rankId, order, days }: (typeof lists)[number]) {
    // The round's end is the start of the next one, so one millisecond is taken off to name the
    // last day that still belongs to it.
    const { start, end } = roundOf(days, world.now());
    return {
      rankId,
      rankName: title,
      rankOrder: order,
      startTime: dayOf(start),
      endTime: dayOf(end - 1),
      updateTime: timeText(start),
    };
  }

  return {
    forPlayers: {
      GetFishRankTabList: () =>
        Object.entries(rankEvents).map(([kind, { name }]) => ({
          activityName: `${name}榜`,
          status: 1,
          rankInfoResponseList: lists.filter((list) => list.kind === kind).map(describe),
        })),

      /** Yesterday's weekly list is the week as it stood last night. */
      GetFishRankDetail(player, { rankId, type, pageIdx, pageNum }) {
        const list = lists.find((each) => each.rankId === rankId);
        if (!list) throw new Refusal('榜单不存在');
        // The type just moves the moment looked at, to now or a day back. Whether a day or a week
        // is ranked comes from the list itself.
        const time = daysLater(world.now(), periodOfType(type) === 'today' ? 0 : -1);
        return list.board.ranking(list.period, time).reply(player, pageIdx, pageNum);
      },
    },
  };
}
