/*
 * Turns newcomers' earnings into prize orders, either for a fixed number of red tickets and a code
 * sent by phone, or for the ladder's final award. Both requests finish their checks before
 * orderPrize is called, with the value in yuan.
 */
import { TENTHS_PER_YUAN } from '#src/ui/items.ts';
import type { GameServer } from '../../game-server.ts';
import { readPhone } from '../../kit/checks.ts';
import type { Feature } from '../../kit/feature.ts';
import { Refusal } from '../../kit/refusal.ts';
import { ladder, TASK_TYPES } from '../../tables/tasks.ts';
import { orderPrize } from './order-prize.ts';
import { allTasks, claimedOf, newcomerOf, REFUSED, STATUS, stateOf } from './progress.ts';

const TICKETS_PER_YUAN = 1000;
/**
 * Looked up with the raw request value, so the text '1' matches and the number 1 doesn't.
 */
const PRIZES = new Map<unknown, 'cardHF' | 'cardJD'>([
  ['1', 'cardHF'],
  ['2', 'cardJD'],
]);

/** Newcomers' cash-outs: prizes for red tickets, and the ladder's final award. */
export default function cashOut(server: GameServer): Feature {
  const { codes, world } = server;
  return {
    forPlayers: {
      GetIndentifyingCode(_, { phone }) {
        codes.send('cashOut', readPhone(phone));
        return { mark: 1 };
      },

      DrawNewUserRedTicket(player, { convertTypeId, phone, indentifyCode }) {
        const item = PRIZES.get(convertTypeId);
        if (!item) throw new Refusal('该奖品已经被小伙伴领完啦');
        const receiver = readPhone(phone);
        if (player.count('redPacketTicket') < ladder.tickets) throw new Refusal('您的红包券不足哦');
        // Redeemed after the other checks, so a refusal for too few tickets leaves the code
        // unused, and before any tickets are taken.
        codes.redeem('cashOut', receiver, indentifyCode);
        const changes = player.change({ redPacketTicket: -ladder.tickets });
        // At 1000 tickets to the yuan, a price of 3000 tickets would order 3 yuan.
        orderPrize(server, player, item, ladder.tickets / TICKETS_PER_YUAN, receiver);
        return changes;
      },

      GetSproRedEnvelopes(player, { taskId, receiverPhone }) {
        const task = allTasks.find(({ id }) => id === Number(taskId));
        if (task?.type !== TASK_TYPES.finalAward) throw new Refusal(REFUSED.unknown);
        const receiver = readPhone(receiverPhone);
        const { taskStatus } = stateOf(player, task, world.now());
        if (taskStatus === STATUS.claimed) throw new Refusal(REFUSED.claimed);
        if (taskStatus !== STATUS.finished) throw new Refusal(REFUSED.unfinished);
        // The award is in tenths of a yuan: 50 would order 5 yuan.
        orderPrize(server, player, 'cardHF', (task.awards.cardHF ?? 0) / TENTHS_PER_YUAN, receiver);
        // Marked after the order, so if orderPrize throws, the award can still be claimed.
        claimedOf(player, task, world.now()).push(task.id);
        newcomerOf(player).hasGraduated = true;
      },
    },
  };
}
