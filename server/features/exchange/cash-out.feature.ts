/*
 * Lets players withdraw three kinds of money and lists their earlier withdrawals. The endpoints
 * work out an amount in fen and pass `withdraw` a callback that takes the money. `withdraw` runs
 * its checks, calls the callback and then records the withdrawal, so a refusal at any step before
 * the record leaves no entry.
 */
import { PRIZE_TYPES } from '#src/platform/prize-types.ts';
import { FEN_PER_YUAN } from '#src/ui/items.ts';
import type { GameServer } from '../../game-server.ts';
import {
  type CashSource,
  checkWeChat,
  isWeChatBound,
  recordWithdrawal,
  withdrawalsOf,
} from '../../kit/cash.ts';
import { timeText } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import type { Player } from '../../kit/player.ts';
import { deliveryStatus, receiverFor } from '../../kit/prize-records.ts';
import { Refusal } from '../../kit/refusal.ts';
import { leastCash } from '../../tables/exchange-shop.ts';
import { redeemSets, wordCashOf } from '../new-year/word-sets.ts';

const PAID = 0;

/** Withdrawals of the master's reward, the red-packet balance and the word collection's cash. */
export default function cashOut(server: GameServer): Feature {
  /** `take` removes the money from where it is kept, or refuses. */
  function withdraw<Result>(player: Player, source: CashSource, fen: number, take: () => Result): Result {
    // The limit is kept in fen and shown in yuan: 500 fen reads as 5元.
    if (fen < leastCash[source]) throw new Refusal(`${leastCash[source] / FEN_PER_YUAN}元以上才能提现哦！`);
    // This check and the next call come before `take`, so if either throws, the player still has
    // the money.
    checkWeChat(player);
    receiverFor(player, PRIZE_TYPES.cash);
    const result = take();
    recordWithdrawal(server, player, source, fen);
    return result;
  }

  const list = (player: Player, source: CashSource) => ({
    record: withdrawalsOf(player)[source].map(({ time, fen }) => ({
      createTime: timeText(time),
      sendMoney: fen / FEN_PER_YUAN,
      sendStatus: deliveryStatus(time, server.world.now()),
    })),
  });

  return {
    forPlayers: {
      GetWeChatBindStatus: (player) => Number(isWeChatBound(player)),
      GetGameRecruitCashRecord: (player) => list(player, 'master'),
      GetRedPacketRecord: (player) => list(player, 'redPacket'),

      GetGameRecruitDrawCash(player) {
        // The whole balance is withdrawn, and the same amount is checked, deducted and recorded.
        const fen = player.count('masterRedPacket');
        const changes = withdraw(player, 'master', fen, () => player.change({ masterRedPacket: -fen }));
        return { ...changes, restMoney: player.count('masterRedPacket') };
      },

      DrawCashRedPacket(player, { cash }) {
        // The amount comes from the client in fen, so strings, fractions and NaN are refused
        // before it is compared with the minimum.
        if (typeof cash !== 'number' || !Number.isInteger(cash)) throw new Refusal('提现金额有误');
        const changes = withdraw(player, 'redPacket', cash, () => player.change({ redPacket: -cash }));
        return { ...changes, mark: PAID };
      },

      GetRedPacketNumber: (player) => ({ cash: wordCashOf(server, player) }),
      GetRedPacketMoney(player) {
        // The cash value is computed as an argument, before `redeemSets` runs, so it is based on
        // the sets the player still holds. It is filed as 'redPacket' and therefore shares that
        // source's minimum and list.
        const changes = withdraw(player, 'redPacket', wordCashOf(server, player), () => redeemSets(player));
        return { ...changes, mark: PAID };
      },
    },
  };
}
