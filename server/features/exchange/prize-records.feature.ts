/*
 * Lists a player's prizes page by page and records claims for those still lacking a receiver. Both
 * requests start from `prizesOf` at the current time. A claim writes the receiver and claim time
 * into the prize it finds, and later listings derive the delivery status from that time.
 */
import { isVideoType, PRIZE_TYPES, RECEIVE_STATUS } from '#src/platform/prize-types.ts';
import type { GameServer } from '../../game-server.ts';
import { timeText } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { pageOf } from '../../kit/leaderboard.ts';
import { deliveryStatus, prizesOf, receiverFor, type StoredPrize } from '../../kit/prize-records.ts';
import { Refusal } from '../../kit/refusal.ts';

const CLAIMED_ALREADY = 101;

/** Made-up delivery details. Phone credit and cash arrive without any. */
function remarkOf({ type, id, time, receiver }: StoredPrize) {
  // The two values are joined as text, not added: time 1700 and id 5 give 17005. Both are stored
  // with the prize, so repeated listings show the same number.
  const number = `${time}${id}`;
  if (type === PRIZE_TYPES.goods) return `收件人：${receiver?.name}，珊瑚速运，单号：${number}`;
  if (type === PRIZE_TYPES.shoppingCard || isVideoType(type)) return `卡号：${number}，请在一年内使用`;
  return '';
}

/** The list of a player's delivered prizes, and the claim of those that wait for a receiver. */
export default function records({ world }: GameServer): Feature {
  return {
    forPlayers: {
      GetRecordAward(player, { page, pageSize, sendLogId }) {
        const prizes = prizesOf(player, world.now()).filter(
          (prize) => sendLogId === undefined || prize.sendLogId === sendLogId,
        );
        return pageOf(prizes, page, pageSize).map((prize) => {
          // Worked out anew for each request, so the status moves on without any write to the
          // prize.
          const receiveStatus = deliveryStatus(prize.claimTime, world.now());
          return {
            id: prize.id,
            activityId: prize.activityId ?? 0,
            createTime: timeText(prize.time),
            awardsName: prize.name,
            awardsType: prize.type,
            receiverMobile: prize.receiver?.phone,
            receiveStatus,
            receiveRemark: receiveStatus === RECEIVE_STATUS.SEND ? remarkOf(prize) : '',
          };
        });
      },

      GetReceiveAward(player, { id }) {
        const prize = prizesOf(player, world.now()).find((each) => each.id === id);
        if (!prize) return { isSuccess: false };
        // Must come before the writes below, or a repeated claim would restart the delivery from a
        // new claim time.
        if (prize.receiver) throw new Refusal('请不要重复操作', CLAIMED_ALREADY);
        prize.receiver = receiverFor(player, prize.type);
        prize.claimTime = world.now();
        return { isSuccess: true };
      },
    },
  };
}
