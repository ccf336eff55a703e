import type { GameServer } from '../game-server.ts';
import { type Player, playerState } from './player.ts';
import { Refusal } from './refusal.ts';

const KEPT_WITHDRAWALS = 50;

/** The master's reward has a list of withdrawals of its own; all other cash shares one. */
export type CashSource = 'master' | 'redPacket';

export const withdrawalsOf = playerState(
  'withdrawals',
  (): Record<CashSource, { time: number; fen: number }[]> => ({ master: [], redPacket: [] }),
);

/** There is no WeChat here: every account with a phone number counts as bound to it. */
export const isWeChatBound = (player: Player) => player.account !== undefined;

export function checkWeChat(player: Player) {
  if (!isWeChatBound(player)) throw new Refusal('账号未绑定微信');
}

/** Lists a payout among the player's withdrawals. The caller has checked WeChat and taken the money. */
export function recordWithdrawal(
  { world }: Pick<GameServer, 'world'>,
  player: Player,
  source: CashSource,
  fen: number,
) {
  const withdrawals = withdrawalsOf(player)[source];
  withdrawals.unshift({ time: world.now(), fen });
  withdrawals.splice(KEPT_WITHDRAWALS);
}
