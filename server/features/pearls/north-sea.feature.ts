/*
 * Presents the pearl room as an activity: its banners, its rules and a log of turtle prizes. The
 * log lives in server state and starts with made-up entries for seeded players. Each turtle caught
 * at a pearl table then pushes a new entry in front, and the oldest drop off the end. The page
 * reads the log through a paged request.
 */
import type { ActivityReplies } from '#src/framework/http/endpoints.ts';
import type { GameServer } from '../../game-server.ts';
import { type Activity, activityIdOf } from '../../kit/activity.ts';
import { dayOf, timeText } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { pageOf } from '../../kit/leaderboard.ts';
import { itemsText } from '../../kit/player.ts';
import { ruleUrlOf } from '../../kit/rule-picture.ts';
import { seededPlayers } from '../../kit/seeded-players.ts';
import { typeOf } from '../../room/catches.ts';
import { items } from '../../tables/items.ts';
import { conversionFee, turtleLog } from '../../tables/pearls.ts';
import { calls } from '../../tables/props.ts';
import { drawBanner } from './banners.ts';

/**
 * These names serve both as the keys of `banners` and as the paths that the activity info hands
 * out, so a picture is found by the same string.
 */
const INTRODUCTION = 'north-sea/introduction.svg';
const RANKING = 'north-sea/ranking.svg';
/** Milliseconds between the prizes of seeded players. */
const SEEDED_GAP = 2_537_000;

/**
 * Drawn once at load, since the pictures depend on nothing that changes.
 */
const banners = new Map([
  [
    INTRODUCTION,
    drawBanner(
      '北冥海域 喜从天降',
      [
        '弹头转化珍珠，用珍珠开炮',
        'VIP吹响珊瑚角，召唤北冥海龟',
        '捕获海龟，翻开珍珠赢取大奖',
        '珍珠随时可以换回弹头',
      ],
      '#1fc9a8',
    ),
  ],
  [RANKING, drawBanner('珍珠排行', ['在北冥海域开炮，同样累积战力', '日榜、周榜都有丰厚奖励'], '#9a5cff')],
]);

const activity: Activity = {
  type: 13,
  name: '北冥海域',
  days: 28,
  hasTab: true,
  // `end` is the first moment after the activity, so one millisecond earlier falls on its last
  // day.
  info: (_player, _body, { start, end }): ActivityReplies[13] => ({
    awardBanner: INTRODUCTION,
    flowBanner: RANKING,
    rule: ruleUrlOf('north-sea'),
    startDate: dayOf(start),
    endDate: dayOf(end - 1),
  }),
};

/**
 * `pearl` is the full amount. The second seeded entry, for example, gets (180 + 137) * 10,000 =
 * 3,170,000, and the remainder by 700 keeps these amounts from 1,800,000 to 8,790,000.
 */
const entryOf = (userName: string, time: number, pearl: number) => ({
  userName,
  awardDate: timeText(time),
  award: itemsText({ pearl }),
});

/** The pearl room's information page, with the log of the turtle's prizes. */
export default function northSea(server: GameServer): Feature {
  const { events, world } = server;
  /** The newest first. */
  const log = server.state('turtleLog', () => ({
    winners: seededPlayers
      .slice(0, turtleLog.seeded)
      .map(({ name }, index) =>
        entryOf(name, world.now() - (index + 1) * SEEDED_GAP, (180 + ((index * 137) % 700)) * 10_000),
      ),
  }));

  // At a pearl table the `coins` of a catch are logged as pearls. The list is replaced on the
  // state object, not in a local variable, so later reads of `log.winners` see it.
  events.on('catch', ({ player, seat, fish, coins }) => {
    if (!seat.table.isPearl || typeOf(fish) !== 'TORTOISE') return;
    log.winners = [entryOf(player.name, world.now(), coins), ...log.winners].slice(0, turtleLog.length);
  });

  return {
    activities: [activity],
    status: () => ({ evilId: activityIdOf(activity) }),
    drawPicture: (file) => banners.get(file),

    forPlayers: {
      // Ranks are given before the list is cut into pages, so they run on from one page to the
      // next.
      NorthSeaWinningListGet: (_player, { pageIndex, pageNum }) =>
        pageOf(
          log.winners.map((winner, index) => ({ ...winner, rank: index + 1 })),
          pageIndex,
          pageNum,
        ),
    },

    rules: {
      'north-sea': [
        `北冥海域用珍珠开炮。弹头可以转化为珍珠；珍珠换回弹头时，需要多付${conversionFee}%。`,
        `VIP用户可以吹响珊瑚角召唤北冥海龟，每次消耗${items.coral.buyDiamond}钻石。`,
        `珊瑚角吹响后，全桌冷却${calls.coral?.rest}秒。`,
        '捕获北冥海龟后翻开珍珠，获得的珍珠等于翻出的分数乘以炮倍，还会获得弹头。',
      ],
    },
  };
}
