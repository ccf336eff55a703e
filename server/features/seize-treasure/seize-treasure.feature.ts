/*
 * Lets players collect lottery tickets from catches, spend them on codes and claim what they win.
 * Tickets drop in the rooms, a bet turns them into codes of an issue, and Issues draws the winner
 * or refunds the tickets. Nearly every request reads through issues.current(), which first brings
 * the issues up to the present, so the checks that follow see up-to-date counts and endings. A win
 * stays on its issue as an unclaimed flag until the player collects it.
 */
import type { TreasureIssue } from '#src/features/lobby-events/seize-treasure/endpoints.ts';
import {
  AWARD_BY_PHONE,
  AWARD_DIRECT,
  DRAWN,
  FAILED,
  RUNNING,
} from '#src/features/lobby-events/seize-treasure/terms.ts';
import { PRIZE_TYPES } from '#src/platform/prize-types.ts';
import { TreasureDropMsg } from '#src/room/messages/index.ts';
import type { GameServer } from '../../game-server.ts';
import { isCount } from '../../kit/checks.ts';
import { timeText } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { pageOf } from '../../kit/leaderboard.ts';
import { itemsText, type Player, playerState } from '../../kit/player.ts';
import { recordPrize } from '../../kit/prize-records.ts';
import { Refusal } from '../../kit/refusal.ts';
import { treasurePrizes, treasureRules } from '../../tables/seize-treasure.ts';
import { codesLeft, codesOf, type Issue, Issues } from './issues.ts';

const HISTORY_LENGTH = 30;
/** Keeps this event's delivery ids apart from those of other features. */
const FIRST_SEND_ID = 98_000_000;

/** The worth of the catches since the last ticket. */
const dropsOf = playerState('treasureTickets', () => ({ coins: 0 }));

const awardTypeOf = ({ prize }: Issue) => (prize.item === 'cardHF' ? AWARD_BY_PHONE : AWARD_DIRECT);

/**
 * The delivery id is derived from the issue's id, so it need not be stored: issue 12 gives
 * 98,000,012. It exists only once the prize is claimed.
 */
const claimOf = (issue: Issue) =>
  issue.winner?.isClaimed ? { drawStatus: 1, sendId: FIRST_SEND_ID + issue.id } : { drawStatus: 0 };

/** The seize-treasure lottery: tickets drop in the rooms and buy codes, of which each issue draws one. */
export default function seizeTreasure(server: GameServer): Feature {
  const { world } = server;
  const issues = new Issues(server);

  function describe(issue: Issue, player: Player): TreasureIssue {
    const { prize, winner } = issue;
    const winnerText = winner && [winner.name, winner.head, winner.count].join(',');
    // Matters only for an issue that is over: one that ended without a winner fell short of its
    // minimum and was refunded.
    const result = winner ? DRAWN : FAILED;
    return {
      id: issue.id,
      treasureId: prize.id,
      issue: issue.number,
      treasureName: prize.name,
      icon: prize.picture,
      award: itemsText({ [prize.item]: prize.count }),
      needTickets: prize.tickets,
      userMaxNo: prize.perPlayer,
      gameMinNo: prize.minimum,
      sumluckyCodeNum: issue.taken,
      userLuckyCodeNum: codesOf(issue, player).length,
      gameOrder: treasurePrizes.length - treasurePrizes.findIndex(({ id }) => id === prize.id),
      treasureCondition: prize.condition && JSON.stringify(prize.condition),
      startTime: timeText(issue.start),
      endTime: timeText(issue.end),
      resstSeconds: Math.max(0, Math.ceil((issue.end - world.now()) / 1000)),
      status: issue.isOver ? result : RUNNING,
      resultNo: winner?.code,
      resultUserId: winner?.id,
      resultUserInfo: winnerText,
      userInfo: winnerText,
    };
  }

  // The filter makes a new array, so sorting it leaves the stored order alone, which Issues relies
  // on to find a prize's newest issue first. Tests may return any truthy value, such as a winner
  // or a list of codes.
  const list = (player: Player, test: (issue: Issue) => unknown) =>
    issues
      .current()
      .filter(test)
      .sort((a, b) => b.end - a.end)
      .map((issue) => describe(issue, player));

  const wonBy = (player: Player) => issues.current().filter(({ winner }) => winner?.id === player.id);

  // Expects a valid count and an issue that is still running, and throws before any tickets are
  // taken.
  function checkBet(player: Player, issue: Issue, count: number) {
    // A prize without a condition falls back to 0 for both levels, so it is open to everyone.
    const { vipLv = 0, batteryGrade = 0 } = issue.prize.condition ?? {};
    if (world.now() < issue.start) throw new Refusal('本期夺宝还未开始');
    if (player.vipLevel < vipLv) throw new Refusal(`VIP${vipLv}及以上才能参与`);
    if (player.cannonLevel < batteryGrade) throw new Refusal(`解锁${batteryGrade}倍炮才能参与`);
    // Codes already held count too: with 3 held and a limit of 5, asking for 3 more is refused.
    if (codesOf(issue, player).length + count > issue.prize.perPlayer)
      throw new Refusal(`每期最多只能夺宝${issue.prize.perPlayer}次`);
    if (count > codesLeft(issue)) throw new Refusal(`本期只剩${codesLeft(issue)}个夺宝码`);
  }

  return {
    // Called for its side effect; the empty object adds nothing to the reply.
    heartbeat() {
      issues.settleStakes();
      return {};
    },

    room: {
      // Credits tickets to the player directly and reports the change through the seat, which is
      // why it returns undefined on every path.
      drops({ seat, worth }) {
        if (seat.table.isPearl) return undefined;
        const drops = dropsOf(seat.player);
        drops.coins += worth;
        // With 1,000 coins per ticket, a sum of 2,300 gives 2 tickets and keeps 300 towards the
        // next. A sum too small for a ticket simply stays stored.
        const tickets = Math.floor(drops.coins / treasureRules.coinsPerTicket);
        if (!tickets) return undefined;
        drops.coins %= treasureRules.coinsPerTicket;
        seat.report(seat.player.change({ treasureTicket: tickets }));
        seat.send(TreasureDropMsg, {});
        return undefined;
      },
    },

    forPlayers: {
      // Issues that ended without a winner appear in neither list.
      GetTreasureInfoUrl: (player) => ({
        latestTreasureInfos: list(player, ({ isOver }) => !isOver),
        historyTreasureInfos: list(player, ({ winner }) => winner).slice(0, HISTORY_LENGTH),
        userTreasureTicket: player.count('treasureTicket'),
      }),

      GetTreasureQueryInfoUrl(player, body) {
        // The body is treated as unknown because its shape is checked here at run time, and the
        // entries may be null as well.
        const asked: unknown = body;
        if (!Array.isArray(asked)) throw new Refusal('请求格式有误');
        // Issue numbers are counted separately for each prize, so a number identifies an issue
        // only together with its prize.
        const isAsked = ({ prize, number }: Issue) =>
          asked.some((entry) => entry?.treasureId === prize.id && entry.issue === number);
        return { userTreasureInfos: list(player, (issue) => !issue.isOver || isAsked(issue)) };
      },

      GetTreasureBetUrl(player, { treasureId, treasureNum: count }) {
        if (!isCount(count)) throw new Refusal('参与次数有误');
        // Here treasureId is the id of the issue, while the winner list and the award claim use
        // the same name for the prize's id.
        const issue = issues.current().find(({ id }) => id === treasureId);
        if (!issue || issue.isOver) throw new Refusal('本期夺宝已结束');
        checkBet(player, issue, count);
        // Tickets are taken before codes are given out, so a change that throws leaves the issue
        // untouched. Three codes at 2 tickets each change the count by -6.
        const { props } = player.change({ treasureTicket: -count * issue.prize.tickets });
        // Buying the last codes ends the issue at once and draws its winner within this call.
        issues.addCodes(issue, player, count);
        return { selfCount: codesOf(issue, player).length, totalCount: issue.taken, props };
      },

      GetTreasureWinnerUrl: (player, { treasureId, page, count }) =>
        pageOf(
          list(player, ({ prize, winner }) => winner && prize.id === treasureId),
          page,
          count,
        ),

      GetTreasureLuckyCode: (player, { treasureId }) => ({
        codes: issues.current().find(({ id }) => id === treasureId)?.codes[player.id],
      }),

      GetTreasureRecord: (player) => ({
        records: list(player, ({ codes }) => codes[player.id]).map(
          ({ id, award, issue, status, endTime, resultUserInfo, resultNo }) => ({
            ...{ id, award, issue, status, resultUserInfo, resultNo },
            updateTime: endTime,
          }),
        ),
      }),

      GetTreasureAwardHistory: (player) =>
        wonBy(player).map((won) => {
          // Described first because the client expects formatted times and award text, while the
          // award type and the claim state come from the issue itself.
          const { id, endTime, issue, award, treasureId } = describe(won, player);
          return { id, endTime, issue, award, treasureId, awardType: awardTypeOf(won), ...claimOf(won) };
        }),

      GetTreasureLuckyAward(player, { issue: number, treasureId, phone }) {
        // The search covers only this player's wins, so a prize won by someone else is reported as
        // missing.
        const issue = wonBy(player).find((won) => won.prize.id === treasureId && won.number === number);
        if (!issue?.winner) throw new Refusal('没有这个奖品');
        if (issue.winner.isClaimed) throw new Refusal('奖品已经领取过了');
        const { name, item, count } = issue.prize;
        if (awardTypeOf(issue) === AWARD_DIRECT) {
          // The prize is granted before it is marked, so a grant that throws leaves it claimable.
          const changes = player.change({ [item]: count });
          issue.winner.isClaimed = true;
          return { treasureInfo: claimOf(issue), ...changes };
        }
        // Accepts exactly eleven digits starting with 1. The test precedes the claim mark, so a
        // mistyped number doesn't cost the player the prize.
        if (typeof phone !== 'string' || !/^1\d{10}$/.test(phone)) throw new Refusal('请填写正确的手机号');
        // Must come before claimOf, which gives a delivery id only for a claimed prize; the prize
        // record below needs that id.
        issue.winner.isClaimed = true;
        const treasureInfo = claimOf(issue);
        recordPrize(server, player, {
          name,
          type: PRIZE_TYPES.phoneCredit,
          sendLogId: treasureInfo.sendId,
          receiver: { name: '', phone, address: '' },
        });
        return { treasureInfo };
      },
    },
  };
}
