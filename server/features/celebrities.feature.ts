/*
 * Ranks real and seeded players in the same lists, by coins or by weighted warheads, and keeps the
 * players' signatures. Each list request goes through rankBy, which scores everybody anew with
 * held, so no list is stored and a change in holdings shows at once. Signatures are kept in
 * per-player state, apart from the rankings.
 */
import type { GameServer } from '../game-server.ts';
import { dayOf } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { Ranking } from '../kit/leaderboard.ts';
import { playerState } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { seededPlayerById, seededPlayers, seededShare } from '../kit/seeded-players.ts';
import { rankedWarheads, SEEDED_COINS } from '../tables/rankings.ts';

type Warhead = keyof typeof rankedWarheads;

const WARHEADS = Object.keys(rankedWarheads) as Warhead[];

const SIGNATURE_LENGTH = 30;

export const signatureOf = playerState('signature', () => ({ message: '', editedOn: '' }));

/** Ranks players by what they hold right now. */
export default function celebrities({ players, world }: GameServer): Feature {
  // Gives a seeded player a fixed base times their share, rounded down: a base of 1000 and a share
  // of 0.25 give 250. Others are counted from what they hold, and an unknown id gives 0.
  function held(id: number, item: Warhead | 'coin') {
    const seeded = seededPlayerById(id);
    if (!seeded) return players.byId(id)?.count(item) ?? 0;
    return Math.floor(
      (item === 'coin' ? SEEDED_COINS : rankedWarheads[item].seeded) * seededShare(item, seeded),
    );
  }
  const rankBy = (scoreOf: (id: number) => number) =>
    new Ranking([...players.all, ...seededPlayers].map((player) => ({ player, score: scoreOf(player.id) })));

  return {
    forPlayers: {
      GetRankList(player, { page, count }) {
        const ranking = rankBy((id) => held(id, 'coin'));
        return {
          self: ranking.own(player).rank,
          rank: ranking.page(page, count).map(({ rank, userId, userName, head, score }) => ({
            index: rank,
            roleId: userId,
            nickName: userName,
            headImg: head,
            amount: score,
          })),
        };
      },

      GetBombList(player, { page, count }) {
        // Adds up each kind's count times its weight: 2 of weight 3 and 5 of weight 1 score 11.
        // The reply leaves this score out and shows counts instead.
        const ranking = rankBy((id) =>
          WARHEADS.reduce((sum, item) => sum + held(id, item) * rankedWarheads[item].weight, 0),
        );
        return {
          self: ranking.own(player).rank,
          rank: ranking.page(page, count).map(({ rank, userId, userName, head }) => ({
            index: rank,
            userId,
            nickName: userName,
            headImg: head,
            diamondWarheadNum: held(userId, 'warheadZuanShi'),
            blackGoleWarheadNum: held(userId, 'warheadHeiJin'),
            platinaWarheadNum: held(userId, 'warhead4'),
          })),
        };
      },

      /** Always edits the sender's own signature, whatever id the body names. */
      EditUserSign(player, { sign }) {
        // Line breaks and runs of spaces become single spaces before the length is checked.
        // Anything but a string is refused as empty.
        const message = typeof sign === 'string' ? sign.replace(/\s+/g, ' ').trim() : '';
        if (!message) throw new Refusal('请输入个性签名！');
        // Spreading counts code points, so a simple emoji counts as one character where length
        // would give two.
        if ([...message].length > SIGNATURE_LENGTH)
          throw new Refusal(`个性签名限制${SIGNATURE_LENGTH}字以内`);
        const today = dayOf(world.now());
        // Checked after the text, and the day is stored only on success, so a refused text doesn't
        // use up the day's edit.
        if (signatureOf(player).editedOn === today) throw new Refusal('每日只能编辑一次');
        Object.assign(signatureOf(player), { message, editedOn: today });
      },

      GetUserSign(_, { userId }) {
        const player = players.byId(Number(userId));
        // Seeded players have no stored signature and get an empty message; only an id that
        // belongs to nobody is refused.
        if (!player && !seededPlayerById(userId)) throw new Refusal('没有找到这位玩家');
        return { message: player ? signatureOf(player).message : '' };
      },
    },
  };
}
