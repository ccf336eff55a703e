import { PRIZE_TYPES, RECEIVE_STATUS } from '#src/platform/prize-types.ts';
import type { GameServer } from '../game-server.ts';
import { prizeRecords } from '../tables/exchange-shop.ts';
import { daysLater } from './days.ts';
import { type Player, playerState } from './player.ts';
import { Refusal } from './refusal.ts';

/** This error code makes the client ask for the receiver again. */
const NO_RECEIVER = 301;

interface Receiver {
  name: string;
  phone: string;
  address: string;
}

export interface Prize {
  name: string;
  /** One of `PRIZE_TYPES`. */
  type: number;
  activityId?: number;
  /** Lets the client list this prize alone, with `setSendId` of `RecordAward`. */
  sendLogId?: number;
  /** Without one, the prize waits until the player claims it in their records. */
  receiver?: Receiver;
}

export interface StoredPrize extends Prize {
  id: number;
  time: number;
  /** When the receiver was set. */
  claimTime?: number;
}

/** The delivery address for prizes. */
export const receiverOf = playerState('receiver', () => ({ address: '', name: '', phone: '', qq: '' }));

const bookOf = playerState('prizeRecords', () => ({ lastId: 0, prizes: [] as StoredPrize[] }));

/** The player's prizes of the last days, the newest first. */
export function prizesOf(player: Player, now: number): StoredPrize[] {
  const book = bookOf(player);
  book.prizes = book.prizes.filter(({ time }) => daysLater(time, prizeRecords.days) > now);
  return book.prizes;
}

/**
 * Records a prize that is delivered outside the game: phone credit, a card, goods or cash.
 *
 * ```ts
 * recordPrize(server, player, { name: '拍照手机', type: PRIZE_TYPES.goods, sendLogId: draw.id });
 * ```
 */
export function recordPrize({ world }: Pick<GameServer, 'world'>, player: Player, prize: Prize): StoredPrize {
  const time = world.now();
  const stored = { ...prize, id: ++bookOf(player).lastId, time, claimTime: prize.receiver && time };
  prizesOf(player, time).unshift(stored);
  return stored;
}

/** A copy of the receiver that the player has saved. Refuses if it lacks what this type of prize needs. */
export function receiverFor(player: Player, type: number): Receiver {
  const { name, phone, address } = receiverOf(player);
  const isComplete = phone && (type !== PRIZE_TYPES.goods || (name && address));
  if (!isComplete) throw new Refusal('请先填写领奖信息', NO_RECEIVER);
  return { name, phone, address };
}

/** Nothing is really delivered here: a claimed prize counts as sent after a short delay. */
export function deliveryStatus(claimTime: number | undefined, now: number) {
  if (claimTime === undefined) return RECEIVE_STATUS.WAIT;
  return now - claimTime < prizeRecords.audit ? RECEIVE_STATUS.AUDITING : RECEIVE_STATUS.SEND;
}
