/*
 * Runs weekly seasons in which coins won from catches become points, ranked by day within VIP
 * zones and by week overall. Catches feed the shared Seasons object, and the replies read their
 * rankings and titles from it. Results of ended days and seasons are recorded lazily, when a
 * player is settled at login, on a title lookup or before new scores, so code that reads a
 * player's past results depends on that having happened. A title comes from the previous season's
 * result, while its daily award has a claim state of its own.
 */
import type { ActivityReplies } from '#src/framework/http/endpoints.ts';
import type { GameServer } from '../../game-server.ts';
import type { Feature } from '../../kit/feature.ts';
import { itemsText, type Player, periodicState } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { ruleUrlOf } from '../../kit/rule-picture.ts';
import { seacraft } from '../../tables/sea-events.ts';
import { countsForSeaEvents } from './counted-rooms.ts';
import { logOf, SEASON_DAYS, Seasons, seasonAt, seasonBefore } from './seasons.ts';

const { zones, titleAwards, coinsPerPoint, seasonsListed } = seacraft;
const TITLE_STATUS = { canDraw: 0, drawn: 1, noAward: 2 } as const;

const claimOf = periodicState('seacraftTitleAward', 1, () => ({ isClaimed: false }));

/** Weekly seasons with a daily ranking in each zone, and titles for the season's best ten. */
export default function seacraftSeasons(server: GameServer): Feature {
  const { events, world } = server;
  const seasons = new Seasons(server);

  /** A client may still hold the last season's id shortly after a new one has begun. */
  function checkSeason(id: unknown) {
    const { current } = seasons;
    // Only the current id and the one before it pass, and the comparison is strict, so an id sent
    // as a string is refused. The id merely gates the request: the callers then read the current
    // rankings, whichever of the two was sent.
    if (id !== current.id && id !== seasonBefore(current).id) throw new Refusal('赛季已结束');
  }

  function titleStatusOf(player: Player) {
    // The title is tested first, so a player without one is never shown as able to draw, whatever
    // the claim state says.
    if (!seasons.titleOf(player)) return TITLE_STATUS.noAward;
    return claimOf(player, world.now()).isClaimed ? TITLE_STATUS.drawn : TITLE_STATUS.canDraw;
  }

  function overviewOf(player: Player): ActivityReplies[20] {
    const { start, end } = seasons.current;
    // Titles count from 1 and the awards from 0. Title 0 means none, so its lookup at index -1
    // finds nothing and falls back to an empty award.
    const title = seasons.titleOf(player);
    const zone = seasons.zoneOf(player);
    const { rank } = seasons.dailyRanking(zone).own(player);
    // An empty ranking has no leader, which leaves the four fields about the leader undefined.
    const [leader] = seasons.totalRanking().rows;
    return {
      startTime: start,
      endTime: end - 1,
      rule: ruleUrlOf('seacraft'),
      rankList: zones.map(({ rankType, minVip, maxVip }) => ({ rankType, minVip, maxVip })),
      userDayRank: zone.rankType,
      bubbleMsg: rank ? `今日暂列第${rank}名` : '今日还未上榜哦',
      titleStatus: titleStatusOf(player),
      titleIdx: title,
      titleAward: itemsText(titleAwards[title - 1] ?? {}),
      sumBigHeadImg: leader?.head,
      sumBigNickName: leader?.userName,
      sumBigFlow: leader?.score,
      sumBigAward: leader?.award,
    };
  }

  events.on('login', ({ player }) => seasons.settle(player));
  events.on('catch', ({ player, seat: { table }, coins }) => {
    // Catches that win nothing must not reach add, since a player's first call of a day fixes
    // their zone and records the day as played.
    if (coins > 0 && countsForSeaEvents(table) && !table.isPearl) seasons.add(player, coins / coinsPerPoint);
  });

  return {
    activities: [
      {
        type: 20,
        // A getter, because the server may run on past the end of a season and a plain value would
        // keep the old id.
        get id() {
          return seasons.current.id;
        },
        name: '航海争霸',
        days: SEASON_DAYS,
        hasTab: false,
        info: overviewOf,
      },
    ],

    // The title was earned in the previous season, so that season's id is reported while an award
    // is waiting, and 0 otherwise.
    status: (player) => ({
      titleAwardActivityId:
        titleStatusOf(player) === TITLE_STATUS.canDraw ? seasonBefore(seasons.current).id : 0,
    }),

    room: {
      seatList: ({ seats }) => ({
        godPlayers: [...seats].flatMap(({ player, place }) => {
          // This lookup also settles each seated player, so a season that has just ended counts at
          // once.
          const title = seasons.titleOf(player);
          return title ? { userId: player.id, place, userName: player.name, title } : [];
        }),
      }),
    },

    forPlayers: {
      DrawSeacraftTitleAward(player) {
        const award = titleAwards[seasons.titleOf(player) - 1];
        const claim = claimOf(player, world.now());
        if (!award) throw new Refusal('暂无头衔奖励');
        if (claim.isClaimed) throw new Refusal('今天已经领取过了');
        // The claim is marked only after the award has been granted, so a grant that throws leaves
        // it open for another try.
        const changes = player.change(award);
        claim.isClaimed = true;
        return changes;
      },

      GetSeacraftDailyRank(player, { pageIdx, pageNum, rankId, type }) {
        checkSeason(rankId);
        const zone = zones.find(({ rankType }) => rankType === type);
        if (!zone) throw new Refusal('榜单类型有误');
        const ranking = seasons.dailyRanking(zone);
        const { rank, score, award } = ranking.own(player);
        return {
          rankAwardResponses: ranking.page(pageIdx, pageNum),
          selfRank: rank,
          selfIntegral: score,
          award,
        };
      },

      GetSeacraftTotalRank(player, { activityId }) {
        checkSeason(activityId);
        const ranking = seasons.totalRanking();
        const { rank, score } = ranking.own(player);
        return {
          rankAwardResponses: ranking.page(1, titleAwards.length),
          moreSumBigAward: titleAwards.map((items) => itemsText(items)).join('#'),
          selfRank: rank,
          selfIntegral: score,
        };
      },

      GetSeacraftMyRecord(player) {
        // Without this, a season that ended since the player was last settled would be listed
        // without its rank.
        seasons.settle(player);
        return Array.from({ length: seasonsListed }, (_, index) => {
          // Counting back starts at 1, so the running season is left out and the first entry is
          // the one just before it.
          const { id, issue, start, end } = seasonBefore(seasons.current, index + 1);
          const result = logOf(player).seasons[id]?.result;
          return {
            activityId: id,
            issue,
            startTime: start,
            endTime: end - 1,
            userHistoryRanks: result?.rank
              ? [{ userId: player.id, idx: result.rank, userFlow: result.score }]
              : [],
          };
        });
      },

      // Gives one "zone,day,rank,score" text for each ranked day of the season, joined by "#".
      // Days without a result or with rank 0 are skipped.
      GetSeacraftRecordDetail: (player, { activityId }) =>
        Object.entries(logOf(player).days)
          .flatMap(([day, { time, rankType, result }]) =>
            result?.rank && seasonAt(time).id === activityId
              ? [rankType, day, result.rank, result.score].join(',')
              : [],
          )
          .join('#'),
    },

    rules: {
      seacraft: [
        `捕鱼每赢得${coinsPerPoint}金币获得1点竞争力，首个渔场、北冥海域和竞技场不计入。`,
        '玩家按VIP等级分入四个赛区，以当天首次获得竞争力时的等级为准。',
        '赛季日榜每天0:00结算，赛季总榜每周一0:00结算，奖励通过邮件发放。',
        `赛季总榜前${titleAwards.length}名在下一赛季拥有头衔，每天可领取头衔奖励，进入渔场时有专属入场动画。`,
      ],
    },
  };
}
