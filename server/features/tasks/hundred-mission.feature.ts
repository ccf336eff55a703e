/*
 * Counts the stakes a player shoots as turnover, pays vouchers for the turnover tasks reached, and
 * exchanges vouchers for one prize per player. Each player has a period of their own, measured
 * from account creation, in which shots count and the unlocking pack is on offer. Paying for the
 * pack opens the claims, a claim adds vouchers, and an exchange spends them and orders the prize
 * for a phone number. Turnover, claims and the unlock belong to the player, while the list of
 * prizes given today is shared by the whole server and determines the stock left.
 */
import type { BountyPrize } from '#src/features/activities/tasks/endpoints.ts';
import { TENTHS_PER_YUAN } from '#src/ui/items.ts';
import type { GameServer } from '../../game-server.ts';
import { inWan } from '../../kit/amounts.ts';
import { readPhone } from '../../kit/checks.ts';
import { dayOf, daysLater } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import type { Goods } from '../../kit/mall.ts';
import { itemsText, type Player, playerState, propIds } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { hundredMission } from '../../tables/hundred-mission.ts';
import { orderPrize } from './order-prize.ts';
import { REFUSED } from './progress.ts';

const OVER = '活动已结束';

/**
 * Ids are positions in the table, from 1. Players' claims are stored by these ids, so inserting or
 * reordering rows changes which task a stored claim refers to.
 */
const tasks = hundredMission.tasks.map((task, index) => ({ ...task, id: index + 1 }));
const prizes = hundredMission.prizes.map((prize, index) => ({ ...prize, id: index + 1 }));

export const missionOf = playerState('hundredMission', () => ({
  turnover: 0,
  isUnlocked: false,
  claimed: [] as number[],
  hasPrize: false,
}));

/** The hundred mission: turnover tasks that a pack unlocks, and prizes for the vouchers that they pay. */
export default function bounty(server: GameServer): Feature {
  const { events, mall, world } = server;
  // One entry is added per prize given, across all players, so an id that was given twice appears
  // twice.
  const given = server.state('hundredMission', () => ({ day: '', prizeIds: [] as number[] }));

  const endOf = ({ createTime }: Player) => daysLater(createTime, hundredMission.days);
  const isRunning = (player: Player) => world.now() < endOf(player);

  const pack: Goods = {
    ...hundredMission.pack,
    id: 'hundred-mission',
    name: '任务解锁礼包',
    picture: 'chest-gold',
    limit: { times: 1 },
    isAvailable: isRunning,
    // Only claiming depends on this flag. Turnover shot before the purchase counts in full once
    // the pack is paid for.
    onPaid(player) {
      missionOf(player).isUnlocked = true;
    },
  };

  events.on('shot', ({ player, seat, stake }) => {
    if (!seat.table.isPearl && isRunning(player)) missionOf(player).turnover += stake;
  });

  // The list is emptied by the first call on a new day, not by a timer, so read it through this
  // function. Reading `given.prizeIds` directly could return an earlier day's prizes.
  function givenToday() {
    const day = dayOf(world.now());
    if (given.day !== day) Object.assign(given, { day, prizeIds: [] });
    return given.prizeIds;
  }

  // With a stock of 3 and the id twice in today's list, 1 is left.
  const stockOf = ({ id, stock }: (typeof prizes)[number]) =>
    stock - givenToday().filter((other) => other === id).length;

  const offers = () =>
    prizes.map(
      (prize): BountyPrize => ({
        id: prize.id,
        seq: prize.id,
        targetPropId: propIds[prize.item],
        remindNum: stockOf(prize),
        sourcePropId: propIds.phoneVoucher,
        sourcePropNum: prize.yuan * TENTHS_PER_YUAN,
      }),
    );

  return {
    goods: [pack],
    status: (player) => ({ bountyEndTime: endOf(player) }),
    // The pack is not considered here, so a player who has reached a task but not unlocked the
    // claims gets the flag too.
    heartbeat(player) {
      const { turnover, claimed } = missionOf(player);
      const isDue = tasks.some((task) => turnover >= task.turnover && !claimed.includes(task.id));
      return { bounty: isDue && isRunning(player) };
    },

    forPlayers: {
      GetBountyInfo: (player) => ({
        flow: missionOf(player).turnover,
        fee: player.count('phoneVoucher'),
        userBountyTaskInfo: { drawBountyTaskId: missionOf(player).claimed.join(',') },
        bountyTask: tasks.map(({ id, turnover, vouchers }) => ({
          id,
          seq: id,
          bountyTaskDescr: `累计流水达到${inWan(turnover)}金币`,
          bountyCondition: { flow: turnover },
          bountyTaskAward: itemsText({ phoneVoucher: vouchers }),
        })),
        gift: pack.picture,
        awardFee: tasks.reduce((sum, { vouchers }) => sum + vouchers, 0) / TENTHS_PER_YUAN,
        productCode: pack.id,
      }),

      InversionGift: (player) => ({ list: [mall.productOf(player, pack)] }),

      // What was earned in time can still be claimed and exchanged in a popup that is open at the end.
      DrawBountyAward(player, { bountyTaskId }) {
        const task = tasks.find(({ id }) => id === bountyTaskId);
        const mission = missionOf(player);
        if (!task) throw new Refusal(REFUSED.unknown);
        if (mission.claimed.includes(task.id)) throw new Refusal(REFUSED.claimed);
        if (mission.turnover < task.turnover) throw new Refusal(REFUSED.unfinished);
        // The pack is on offer only while the period runs, so asking the player to buy it makes
        // sense only until then.
        if (!mission.isUnlocked) throw new Refusal(isRunning(player) ? '请先购买解锁礼包' : OVER);
        const changes = player.change({ phoneVoucher: task.vouchers });
        mission.claimed.push(task.id);
        return changes;
      },

      GetBountyExchangeConfig: () => ({ config: offers() }),

      DrawBountyExchange(player, { id, phone }) {
        const prize = prizes.find((other) => other.id === id);
        const mission = missionOf(player);
        if (!prize) throw new Refusal('奖品不存在');
        const receiver = readPhone(phone);
        // Vouchers count fractions of a yuan, so prices in yuan are converted before they are
        // compared or spent.
        const price = prize.yuan * TENTHS_PER_YUAN;
        if (!player.account) return { mark: 0, msg: '您是游客状态，需要先绑定账号才能兑奖哦' };
        if (mission.hasPrize) return { mark: 0, msg: '只能选择1个奖品进行兑换' };
        if (stockOf(prize) <= 0) return { mark: 0, msg: '该奖品今日已兑完' };
        if (player.count('phoneVoucher') < price) return { mark: 0, msg: '话费券不足' };
        // Nothing is awaited between the checks above and these updates, so two requests can't
        // both take the last prize in stock or give one player two.
        const changes = player.change({ phoneVoucher: -price });
        mission.hasPrize = true;
        givenToday().push(prize.id);
        orderPrize(server, player, prize.item, prize.yuan, receiver);
        // The offers are built after the prize was added to today's list, so the stock they show
        // already reflects this exchange.
        return { ...changes, mark: 1, config: offers() };
      },
    },
  };
}
