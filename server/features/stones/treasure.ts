/*
 * Runs a shared pool that grows with shots and time, and gives a fixed prize to one key when it is
 * full. Players' keys weigh what their owners put in; made-up players' keys share what remains of
 * the prize. Only advance starts a draw, so a pool filled by a shot waits for the next tick. A
 * draw opens a new issue, and the old keys are kept for one more issue so that players can look up
 * the result.
 */
import type { PastDraw, TreasureBox, TreasureKey } from '#src/features/room-events/stones/endpoints.ts';
import { ROOM } from '#src/framework/rooms.ts';
import { StoneAwardsMsg } from '#src/room/messages/index.ts';
import type { GameServer } from '../../game-server.ts';
import { plainText, postBanner } from '../../kit/banner.ts';
import { timeText } from '../../kit/days.ts';
import { sendMail } from '../../kit/mail.ts';
import { countsOf, itemsText, type Player, playerState } from '../../kit/player.ts';
import { type SeededPlayer, seededPlayerById, seededPlayers } from '../../kit/seeded-players.ts';
import { draw, oneOf } from '../../room/chance.ts';
import { STONE_NAMES, treasure } from '../../tables/stones.ts';

interface Key {
  userId: number;
  number: number;
  time: number;
  /** In coins of the pool. Made-up players' keys have none: they share the remaining weight. */
  weight?: number;
}

const KEY_STATUS = { waiting: 0, lost: 1, won: 2 };
/**
 * The prize is drawAt even if the pool has run past it.
 */
const PRIZE = { coin: treasure.drawAt };

/** The coins that a player has put into the pool since their last key. */
const contributionOf = playerState('stoneContribution', () => ({ coins: 0 }));

/** The stone room's pool, the keys that take part in its next draw, and past draws. */
export class Treasure {
  private readonly state;

  constructor(private readonly server: GameServer) {
    this.state = server.state('stoneTreasure', () => ({
      issue: 1,
      pool: treasure.start,
      keys: [] as Key[],
      lastKeys: [] as Key[],
      draws: [] as PastDraw[],
    }));
  }

  get pool() {
    // The stored pool has fractions from shares and ticks; replies and the test for a full pool
    // use whole coins.
    return Math.floor(this.state.pool);
  }

  get box(): TreasureBox {
    const { keys, draws } = this.state;
    return {
      voucherUserCount: new Set(keys.map(({ userId }) => userId)).size,
      voucherCount: keys.length,
      nextAward: countsOf(PRIZE),
      awardInfo: draws,
    };
  }

  /** The player's keys of this issue or the one before, the newest first. */
  keysOf({ id }: Player, isCurrent = true): TreasureKey[] {
    const { issue, keys, lastKeys, draws } = this.state;
    const statusOf = (number: number) => {
      if (isCurrent) return KEY_STATUS.waiting;
      // The newest draw is the one that ended the previous issue, so its number settles the fate
      // of lastKeys. Numbers start again with each issue and can't be compared across issues.
      return number === draws[0]?.voucher ? KEY_STATUS.won : KEY_STATUS.lost;
    };
    return (isCurrent ? keys : lastKeys)
      .filter(({ userId }) => userId === id)
      .map(({ number, time }) => ({
        voucherStatus: statusOf(number),
        issue: isCurrent ? issue : issue - 1,
        voucher: number,
        createTime: timeText(time),
      }))
      .reverse();
  }

  addShot(player: Player, stake: number) {
    const coins = stake * treasure.shotShare;
    this.state.pool += coins;
    // The same amount goes to the pool and to the contribution, which keeps key weights in pool
    // coins.
    contributionOf(player).coins += coins;
  }

  forgeKeys(player: Player, count: number) {
    const contribution = contributionOf(player);
    // Each key gets the full base weight plus an equal part of the contribution: 3000 coins over 2
    // keys add 1500 to each.
    const weight = treasure.baseWeight + contribution.coins / count;
    // Cleared so that the same coins can't add weight to later keys.
    contribution.coins = 0;
    for (let key = 0; key < count; key++) this.addKey(player, weight);
  }

  /** Advances the simulated players by some seconds, and draws if the pool is full. */
  advance(seconds: number) {
    const { world } = this.server;
    this.state.pool += treasure.coinsPerSecond * seconds;
    const isFull = this.pool >= treasure.drawAt;
    // A draw needs at least one made-up player's key.
    if (isFull || world.random() < treasure.otherKeyChance * seconds)
      this.addKey(oneOf(world, seededPlayers));
    // Has to follow addKey: the draw needs a key in the list, and the new one counts among the
    // made-up keys.
    if (isFull) this.drawWinner();
  }

  private addKey({ id: userId }: SeededPlayer, weight?: number) {
    const { keys } = this.state;
    // Numbers are unique within an issue because keys are only added until the draw replaces the
    // whole list.
    keys.push({
      userId,
      number: treasure.firstKeyNumber + keys.length,
      time: this.server.world.now(),
      weight,
    });
  }

  private drawKey() {
    const { keys } = this.state;
    // For a prize of 1000 and players' weights of 300 and 100, 600 is left. Three made-up keys
    // then weigh 200 each, and the first player's chance is 300 in 1000.
    const rest = keys.reduce((coins, { weight = 0 }) => coins - weight, PRIZE.coin);
    const madeUp = keys.filter(({ weight }) => weight === undefined).length;
    // Players' weights can add up to more than the prize; the rest then counts as 0, not as a
    // negative weight. The division runs only for a key without a weight, so madeUp is at least 1
    // there.
    return draw(this.server.world, keys, ({ weight }) => weight ?? Math.max(0, rest) / madeUp);
  }

  private drawWinner() {
    const { server, state } = this;
    const { issue, keys } = state;
    const { userId, number } = this.drawKey();
    // Stays undefined for a made-up winner, who is named in the messages but not paid.
    const winner = server.players.byId(userId);
    const userName = (winner ?? seededPlayerById(userId))?.name ?? '';
    const record = {
      issue,
      voucher: number,
      userName,
      awardsDesc: String(PRIZE.coin),
      createTime: timeText(server.world.now()),
    };
    // The new issue starts with a new array, so lastKeys keeps the old one unchanged. From here on
    // this.pool is the starting amount, which is what the tables are sent below.
    Object.assign(state, { issue: issue + 1, pool: treasure.start, keys: [], lastKeys: keys });
    state.draws = [record, ...state.draws].slice(0, treasure.drawsKept);

    for (const table of server.rooms.tables(ROOM.stone)) {
      table.send(StoneAwardsMsg, {
        userId,
        userName,
        awardDesc: itemsText(PRIZE),
        voucherNum: number,
        issueNum: issue,
        rewardsPoolNumber: this.pool,
      });
    }
    // A draw also takes the unforged stones of all players, wherever they are. Colours they don't
    // hold are left out of the change.
    for (const player of server.players.all) {
      const held = STONE_NAMES.filter((stone) => player.count(stone) > 0);
      const used = Object.fromEntries(held.map((stone) => [stone, -player.count(stone)]));
      server.rooms.report(player, player.change(used));
    }
    if (winner) this.pay(winner, issue);
    postBanner(
      server,
      `恭喜<color=#ffe04a>${plainText(userName)}</color>打开原石宝箱，独享${PRIZE.coin}金币！`,
    );
  }

  /** A winner who isn't there to see the draw gets the prize by mail. */
  private pay(winner: Player, issue: number) {
    const seat = this.server.rooms.seatOf(winner);
    // A seat alone isn't enough: its connection must be there too, and the table must be in the
    // stone room.
    if (seat?.connection && seat.table.roomId === ROOM.stone) seat.report(winner.change(PRIZE));
    else
      sendMail(this.server, winner, {
        title: '原石宝箱奖励',
        content: `恭喜您的钥匙打开了第${issue}期原石宝箱！`,
        attachment: PRIZE,
      });
  }
}
