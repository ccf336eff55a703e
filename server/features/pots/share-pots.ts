import { sum } from '#src/engine/sum.ts';
import { SharePotAwardMsg } from '#src/room/messages/index.ts';
import type { GameServer } from '../../game-server.ts';
import { MINUTE } from '../../kit/days.ts';
import { Leaderboard, Ranking } from '../../kit/leaderboard.ts';
import { sendMail } from '../../kit/mail.ts';
import { itemsText, type Player } from '../../kit/player.ts';
import { seededPlayers, seededShare } from '../../kit/seeded-players.ts';
import type { Seat } from '../../room/seat.ts';
import { firepower, sharePots, sharing } from '../../tables/pots.ts';
import { rooms } from '../../tables/rooms.ts';

/** The coins fired from one payout to the next. */
interface Period {
  number: number;
  /** The coins fired, by the ids of real players. */
  fired: Record<number, number>;
  /** The coins fired by all simulated players together. */
  others: number;
}

const totalOf = ({ fired, others }: Period) => others + sum(Object.values(fired));

/** The pot of one room, which its players fill with their shots and share by what each has fired. */
export class SharePot {
  readonly firepower: Leaderboard;
  private readonly tuning;
  private readonly state: { current: Period; last?: Period; updatedAt?: number };

  constructor(
    private readonly server: GameServer,
    private readonly roomId: number,
  ) {
    this.tuning = sharePots[roomId]!;
    this.state = server.state(`sharePot-${roomId}`, () => ({ current: { number: 1, fired: {}, others: 0 } }));
    this.firepower = new Leaderboard(server, `firepower-${roomId}`, {
      ...firepower,
      mail: { title: `${rooms[roomId]!.name}火力榜`, period: 'today' },
    });
  }

  get pool() {
    this.update();
    return this.tuning.guaranteed + Math.floor(totalOf(this.state.current) / sharing.firedPerCoin);
  }

  onShot({ player }: Seat, stake: number) {
    this.update();
    const { fired } = this.state.current;
    fired[player.id] = (fired[player.id] ?? 0) + stake;
    this.firepower.add(player, stake / firepower.coinsPerPoint);
  }

  /** Adds the simulated players' shots for the elapsed time, and pays out a full pot. */
  update() {
    const { state } = this;
    const { current } = state;
    const now = this.server.world.now();
    const needed = this.tuning.payout * sharing.firedPerCoin;
    // On a new server the made-up players have a minute's head start, so that the list is never empty.
    const passed = Math.max(0, now - (state.updatedAt ?? now - MINUTE));
    const missing = Math.max(0, needed - totalOf(current));
    const fired = Math.floor((needed * passed) / (sharing.minutes * MINUTE));
    state.updatedAt = now;
    current.others += Math.min(fired, missing);
    if (fired < missing) return;
    state.last = current;
    state.current = { number: current.number + 1, fired: {}, others: 0 };
    // Afterwards, since this may be a request that only reads the pot.
    this.server.world.after(0, () => this.payOut(current));
  }

  private payOut(period: Period) {
    for (const [id, coins] of Object.entries(period.fired)) {
      const player = this.server.players.byId(Number(id));
      if (player) this.pay(player, this.shareOf(coins, period));
    }
  }

  /** A page of the shares of the current period so far, or of the previous one. */
  shares(player: Player, isCurrent: boolean, page: unknown, count: unknown) {
    this.update();
    const period = isCurrent ? this.state.current : this.state.last;
    if (!period) return {};
    const weights = seededPlayers.map((each) => seededShare(`pot ${this.roomId} ${period.number}`, each));
    const unit = period.others / sum(weights);
    const ranking = new Ranking([
      ...seededPlayers.map((each, index) => ({ player: each, score: Math.floor(weights[index]! * unit) })),
      ...this.server.players.all.map((each) => ({ player: each, score: period.fired[each.id] ?? 0 })),
    ]);
    const awardFor = (fired: number) => itemsText({ coin: this.shareOf(fired, period) });
    const own = ranking.own(player);
    return {
      rank: ranking.page(page, count).map((row) => ({ ...row, award: awardFor(row.score) })),
      selfRank: own.rank,
      selfAward: awardFor(own.score),
    };
  }

  private shareOf(fired: number, period: Period) {
    return Math.floor((this.tuning.payout * fired) / (totalOf(period) || 1));
  }

  /** A player who isn't there to see the payout gets their share by mail. */
  private pay(player: Player, coin: number) {
    if (!coin) return;
    const seat = this.server.rooms.seatOf(player);
    if (seat?.connection && seat.table.roomId === this.roomId) {
      seat.report(player.change({ coin }));
      seat.send(SharePotAwardMsg, { awardDesc: itemsText({ coin }) });
      return;
    }
    const content = `${rooms[this.roomId]!.name}的奖池已经开奖，这是您分得的金币。`;
    sendMail(this.server, player, { title: '奖池瓜分奖励', content, attachment: { coin } });
  }
}
