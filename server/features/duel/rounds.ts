import { sum } from '#src/engine/sum.ts';
import { DuelConstant, secondsFrom } from '#src/features/duel/constants.ts';
import type { DuelRoundRecord } from '#src/features/duel/endpoints.ts';
import type { GameServer } from '../../game-server.ts';
import { timeText } from '../../kit/days.ts';
import { type Player, playerState } from '../../kit/player.ts';
import { draw } from '../../room/chance.ts';
import { duel, duelBets } from '../../tables/duel.ts';

const { DUEL_STATE, PLAY_TYPE } = DuelConstant;
/** In milliseconds: a whole round, and its betting phase. */
const ROUND = secondsFrom(DUEL_STATE.BET) * 1000;
const BETTING = ROUND - secondsFrom(DUEL_STATE.MATCH) * 1000;
const ROUNDS_PER_DAY = 86_400_000 / ROUND;

/** Coins, by bet id or by player id. */
type Amounts = Record<number, number>;

interface DrawnRound {
  /** Rounds are counted from 1970, so every table has the same clock and a restart doesn't move it. */
  index: number;
  /** The bet ids that won: the outcome, the red weapon and the blue weapon. */
  won: [number, number, number];
  gains: Amounts;
}

interface Stakes {
  index: number;
  byPlayer: Record<number, Amounts>;
  world: Amounts;
  isPaid?: boolean;
}

const playedOf = playerState('duel', () => ({
  rounds: [] as (Omit<DrawnRound, 'gains'> & { betIds: number[] })[],
}));

export const sumOf = (amounts: Amounts) => sum(Object.values(amounts));

/** The UTC date, then five digits that count the day's rounds. */
export function roundNumOf(index: number) {
  const date = new Date(index * ROUND).toISOString().slice(0, 10).replaceAll('-', '');
  return date + String((index % ROUNDS_PER_DAY) + 1).padStart(5, '0');
}

const recordOf = ({
  index,
  won: [playConfigA, playConfigB, playConfigC],
}: Omit<DrawnRound, 'gains'>): DuelRoundRecord => ({
  issue: roundNumOf(index),
  playConfigA,
  playConfigB,
  playConfigC,
});

/** The duel's clock, stakes and results. Stakes are saved with the players, so they are also settled after a restart. */
export class Rounds {
  /** Pays a winner who has no player record. */
  payScripted: (id: number, coins: number) => void = () => {};
  /** `drawn` has the newest round first. */
  private readonly store: { stakes?: Stakes; drawn: DrawnRound[] };

  constructor(private readonly server: GameServer) {
    this.store = server.state('duel', () => ({ drawn: [] }));
  }

  get index() {
    return Math.floor(this.server.world.now() / ROUND);
  }

  private get elapsed() {
    return this.server.world.now() % ROUND;
  }

  get secondsLeft() {
    return Math.ceil((ROUND - this.elapsed) / 1000);
  }

  get isBetting() {
    return this.elapsed < BETTING;
  }

  get hasOpenStakes() {
    const { stakes } = this.store;
    return stakes !== undefined && !stakes.isPaid;
  }

  /** The stakes of the current round. */
  private get stakes(): Stakes | undefined {
    return this.store.stakes?.index === this.index ? this.store.stakes : undefined;
  }

  stakesOf(playerId: number): Amounts {
    return this.stakes?.byPlayer[playerId] ?? {};
  }

  totalsOf(playerId: number, betId: number) {
    const worldTotalBet = String(this.stakes?.world[betId] ?? 0);
    return { betId, userTotalBet: this.stakesOf(playerId)[betId] ?? 0, worldTotalBet };
  }

  /** Records a bet that has been paid for. One without a player only counts for the world's total. */
  addStake(betId: number, coins: number, playerId?: number) {
    this.settle();
    const stakes = this.stakes ?? { index: this.index, byPlayer: {}, world: {} };
    this.store.stakes = stakes;
    stakes.world[betId] = (stakes.world[betId] ?? 0) + coins;
    if (playerId === undefined) return;
    const own = this.stakesOf(playerId);
    stakes.byPlayer[playerId] = { ...own, [betId]: (own[betId] ?? 0) + coins };
  }

  /** Draws and pays every round whose betting has closed, each exactly once. */
  settle() {
    const { store } = this;
    const last = this.isBetting ? this.index - 1 : this.index;
    if (store.drawn[0]?.index === last) return;
    const { stakes } = store;
    if (stakes && stakes.index <= last && this.hasOpenStakes) store.drawn.push(this.payOut(stakes));
    // Rounds that nobody watched are drawn now, so that the history has no gaps.
    store.drawn = Array.from({ length: duel.history.table + 1 }, (_, age) => last - age).map(
      (index) => store.drawn.find((round) => round.index === index) ?? this.drawRound(index),
    );
  }

  /** Picks one bet of a type, weighted by the chances. */
  pick(playType: number): number {
    const bets = duelBets.filter((bet) => bet.playType === playType);
    return draw(this.server.world, bets, ({ chance }) => chance).id;
  }

  private drawRound(index: number): DrawnRound {
    const { WINNER, WEAPON_RED, WEAPON_BLUE } = PLAY_TYPE;
    return { index, won: [this.pick(WINNER), this.pick(WEAPON_RED), this.pick(WEAPON_BLUE)], gains: {} };
  }

  private payOut(all: Stakes): DrawnRound {
    const { index, byPlayer } = all;
    all.isPaid = true;
    const round = this.drawRound(index);
    const winning = duelBets.filter(({ id }) => round.won.includes(id));
    for (const [key, stakes] of Object.entries(byPlayer)) {
      const id = Number(key);
      const gain = winning.reduce(
        (total, bet) => total + Math.floor((stakes[bet.id] ?? 0) * bet.playScore),
        0,
      );
      const player = this.server.players.byId(id);
      round.gains[id] = gain;
      if (!player) {
        this.payScripted(id, gain);
        continue;
      }
      player.change({ coin: gain });
      const { rounds } = playedOf(player);
      rounds.unshift({ index, won: round.won, betIds: Object.keys(stakes).map(Number) });
      rounds.splice(duel.history.player);
    }
    return round;
  }

  /** Undefined while the round's betting is open. */
  resultOf(roundNum: string) {
    this.settle();
    return this.store.drawn.find(({ index }) => roundNumOf(index) === roundNum);
  }

  /** The rounds that have ended, the newest first. The running one is left out, so that its fight isn't spoilt. */
  get history() {
    this.settle();
    return this.store.drawn
      .filter(({ index }) => index < this.index)
      .slice(0, duel.history.table)
      .map(recordOf);
  }

  historyOf(player: Player) {
    this.settle();
    return playedOf(player)
      .rounds.filter(({ index }) => index < this.index)
      .map((round) => ({
        ...recordOf(round),
        id: round.index,
        startTime: timeText(round.index * ROUND),
        betIds: round.betIds,
      }));
  }
}
