import { DuelConstant, secondsFrom } from '#src/features/duel/constants.ts';
import type { GameServer } from '../../game-server.ts';
import { Player } from '../../kit/player.ts';
import { seededPlayers, seededShare } from '../../kit/seeded-players.ts';
import { oneOf, randomBetween } from '../../room/chance.ts';
import { duel } from '../../tables/duel.ts';
import { type Rounds, sumOf } from './rounds.ts';
import type { DuelTable } from './table.ts';

const { DUEL_CANNON_LEVEL: LEVELS, PLAY_TYPE, DUEL_STATE } = DuelConstant;
/** They bet only while players can: with fewer seconds left in the round, clients have shown the "stop" banner. */
const LAST_SECOND = secondsFrom(DUEL_STATE.MATCH) + 4;

/** The made-up players who keep the duel lively: some at the tables, and a crowd behind the world's totals. */
export class ScriptedBettors {
  constructor(
    private readonly world: GameServer['world'],
    private readonly rounds: Rounds,
  ) {}

  /** Seats some bettors at a new table. `taken` are the ids of those at other tables. */
  fill(table: DuelTable, taken: number[]) {
    const free = seededPlayers.filter(({ id }) => !taken.includes(id));
    for (let left = this.between(duel.bettors.count); left > 0 && free.length; left--) {
      const [seed] = free.splice(this.between([0, free.length - 1]), 1);
      const player = Object.assign(new Player(seed!.id, this.world.now()), seed);
      player.change(
        { coin: this.between(duel.bettors.coins) },
        { cannonLevel: oneOf(this.world, LEVELS.slice(1)) },
      );
      table.join(player).level = oneOf(this.world, LEVELS);
    }
  }

  /** Places one second's bets. */
  tick(tables: Iterable<DuelTable>) {
    const { rounds, world } = this;
    if (rounds.secondsLeft < LAST_SECOND) return;
    for (let i = 0; i < duel.crowd.betsPerSecond; i++)
      rounds.addStake(this.chooseBet(), oneOf(this.world, LEVELS));
    for (const table of tables) {
      for (const seat of table.seats) {
        const { player, level, connection } = seat;
        if (connection || world.random() >= duel.bettors.chance) continue;
        world.after(world.random() * 900, () => {
          const mayBet = Math.min(player.coins, duel.roundLimit - sumOf(rounds.stakesOf(player.id))) >= level;
          if (mayBet && table.seats.has(seat)) table.bet(seat, this.chooseBet(), level);
        });
      }
    }
  }

  get crowd() {
    const { listed, topCoins } = duel.crowd;
    return seededPlayers
      .slice(0, listed)
      .map((player) => ({ ...player, coins: Math.floor(topCoins * seededShare('duel', player)) }));
  }

  private chooseBet() {
    return this.rounds.pick(oneOf(this.world, Object.values(PLAY_TYPE)));
  }

  private between([low, high]: readonly [number, number]) {
    return randomBetween(this.world, low, high);
  }
}
