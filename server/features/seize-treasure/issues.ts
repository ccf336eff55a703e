import type { GameServer } from '../../game-server.ts';
import { DAY } from '../../kit/days.ts';
import { sendMail } from '../../kit/mail.ts';
import type { Player } from '../../kit/player.ts';
import { seededPlayers } from '../../kit/seeded-players.ts';
import { randomBetween } from '../../room/chance.ts';
import { treasureRules as rules, type TreasurePrize, treasurePrizes } from '../../tables/seize-treasure.ts';

export interface Issue {
  id: number;
  /** A copy, so that retuning the table doesn't change what players have paid for. */
  prize: TreasurePrize;
  number: number;
  /** In milliseconds since 1970. */
  start: number;
  end: number;
  /** The codes that seeded players will have taken by the end, and have taken so far. */
  crowd: number;
  crowdTaken: number;
  /** All codes taken so far. */
  taken: number;
  /** The real players' codes, by player id. */
  codes: Record<number, number[]>;
  isOver: boolean;
  /** Absent from an issue that ended below its minimum. */
  winner?: { id: number; name: string; head: string; count: number; code: number; isClaimed?: boolean };
}

const FIRST_CODE = 10_000_000;
const CODE_RANGE = 90_000_000;
/** Shares no factor with the range, so the codes of an issue all differ. */
const CODE_STEP = 37_139_213;

const codeOf = ({ id }: Issue, index: number) =>
  FIRST_CODE + (((id * 1000 + index) * CODE_STEP) % CODE_RANGE);

export const codesOf = (issue: Issue, player: Player) => issue.codes[player.id] ?? [];

export const codesLeft = ({ prize, taken }: Issue) => prize.minimum * rules.cap - taken;

/** The lottery's issues. They have no timers: every read first advances them to the current time. */
export class Issues {
  private readonly store: { lastId: number; issues: Issue[] };

  constructor(private readonly server: GameServer) {
    this.store = server.state('seizeTreasure', () => ({ lastId: 0, issues: [] as Issue[] }));
  }

  /** All issues, the newest first. */
  current(): readonly Issue[] {
    for (const prize of treasurePrizes) this.continuePrize(prize);
    return this.store.issues;
  }

  /** Ends the due issues in which real players have codes, so that refunds come without a visit to the lottery. */
  settleStakes() {
    for (const issue of this.store.issues) if (hasPlayers(issue)) this.advance(issue);
  }

  addCodes(issue: Issue, player: Player, count: number) {
    const codes = Array.from({ length: count }, () => codeOf(issue, issue.taken++));
    issue.codes[player.id] = [...codesOf(issue, player), ...codes];
    this.advance(issue);
  }

  private continuePrize(prize: TreasurePrize) {
    const { world } = this.server;
    const now = world.now();
    const duration = prize.seconds * 1000;
    const last = this.issuesOf(prize)[0] ?? this.seedHistory(prize);
    this.advance(last);
    const listedAt = last.end + rules.pause * 1000;
    if (!last.isOver || now < listedAt) return;
    const start = listedAt + rules.notice * 1000;
    // After a time without visitors, the next issue is already under way.
    const isStale = now > start + duration / 2;
    this.advance(this.open(prize, isStale ? now - Math.ceil((world.random() * duration) / 2) : start));
    this.prune(prize);
  }

  private issuesOf({ id }: TreasurePrize) {
    return this.store.issues.filter(({ prize }) => prize.id === id);
  }

  private seedHistory(prize: TreasurePrize) {
    const now = this.server.world.now();
    for (let age = rules.seededIssues; age > 0; age--)
      this.advance(this.open(prize, now - 2 * age * prize.seconds * 1000));
    return this.issuesOf(prize)[0]!;
  }

  private open(prize: TreasurePrize, start: number) {
    const { least, most } = rules.crowd;
    const issue: Issue = {
      id: ++this.store.lastId,
      prize: structuredClone(prize),
      number: (this.issuesOf(prize)[0]?.number ?? 0) + 1,
      start,
      end: start + prize.seconds * 1000,
      crowd: Math.round(prize.minimum * (least + this.server.world.random() * (most - least))),
      crowdTaken: 0,
      taken: 0,
      codes: {},
      isOver: false,
    };
    this.store.issues.unshift(issue);
    return issue;
  }

  private advance(issue: Issue) {
    const now = this.server.world.now();
    if (issue.isOver || now < issue.start) return;
    const share = Math.min(1, (now - issue.start) / (issue.end - issue.start));
    const added = Math.min(Math.floor(issue.crowd * share) - issue.crowdTaken, codesLeft(issue));
    issue.crowdTaken += added;
    issue.taken += added;
    if (now < issue.end && codesLeft(issue) > 0) return;
    issue.end = Math.min(issue.end, now);
    issue.isOver = true;
    if (issue.taken >= issue.prize.minimum) this.draw(issue);
    else this.refund(issue);
  }

  private draw(issue: Issue) {
    const below = (limit: number) => randomBetween(this.server.world, 0, limit - 1);
    const code = codeOf(issue, below(issue.taken));
    const holder = this.playersOf(issue).find((player) => codesOf(issue, player).includes(code));
    const { id, name, head } = holder ?? seededPlayers[below(seededPlayers.length)]!;
    const count = holder
      ? codesOf(issue, holder).length
      : 1 + below(Math.min(issue.prize.perPlayer, issue.crowdTaken));
    issue.winner = { id, name, head, count, code };
  }

  private refund(issue: Issue) {
    for (const player of this.playersOf(issue)) {
      sendMail(this.server, player, {
        title: '夺宝券返还',
        content: `全民夺宝“${issue.prize.name}”第${issue.number}期参与次数不足，未能开奖，现返还您消耗的夺宝券。`,
        attachment: { treasureTicket: codesOf(issue, player).length * issue.prize.tickets },
      });
    }
  }

  private playersOf({ codes }: Issue) {
    return Object.keys(codes).flatMap((id) => this.server.players.byId(Number(id)) ?? []);
  }

  private prune(prize: TreasurePrize) {
    const oldest = this.server.world.now() - rules.keptDays * DAY;
    const isOwed = ({ winner, codes }: Issue) => winner && codes[winner.id] && !winner.isClaimed;
    const dropped = this.issuesOf(prize)
      .slice(rules.keptIssues)
      .filter((issue) => !isOwed(issue) && !(hasPlayers(issue) && issue.end > oldest));
    this.store.issues = this.store.issues.filter((issue) => !dropped.includes(issue));
  }
}

const hasPlayers = ({ codes }: Issue) => Object.keys(codes).length > 0;
