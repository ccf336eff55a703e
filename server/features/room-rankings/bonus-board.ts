import type { GameServer } from '../../game-server.ts';
import { Leaderboard, type PrizeTier, type Standing } from '../../kit/leaderboard.ts';
import type { Player } from '../../kit/player.ts';

/** Each VIP level adds this many percent to the points that a player earns. */
export const BONUS_PER_VIP_LEVEL = 5;
/** Seeded players have VIP levels below this. */
const SEEDED_LEVELS = 7;

/** A daily ranking with a VIP bonus on its points. Its prizes come by mail. */
export class BonusBoard extends Leaderboard {
  private readonly bonuses: Leaderboard;
  private readonly players: GameServer['players'];

  constructor(
    server: GameServer,
    name: string,
    title: string,
    table: { topScore: number; prizes: PrizeTier[] },
  ) {
    super(server, name, { ...table, mail: { title, period: 'today' } });
    this.bonuses = new Leaderboard(server, `${name}-bonus`, { topScore: 0 });
    this.players = server.players;
  }

  /** Adds points and the player's bonus on them. Returns their sum, and the bonus in percent. */
  earn(player: Player, points: number) {
    const percent = player.vipLevel * BONUS_PER_VIP_LEVEL;
    const bonus = Math.floor((points * percent) / 100);
    this.add(player, points + bonus);
    this.bonuses.add(player, bonus);
    return { points: points + bonus, percent };
  }

  /** How much of a row's score is bonus. */
  bonusOf({ userId, score }: Standing, day: 'today' | 'yesterday') {
    const player = this.players.byId(userId);
    if (player) return this.bonuses.scoreOf(player, day);
    const percent = (userId % SEEDED_LEVELS) * BONUS_PER_VIP_LEVEL;
    return Math.floor((score * percent) / (100 + percent));
  }
}
