import type { MatchEntry, PlayTerms } from '#src/features/room-menu/arena/endpoints.ts';
import { priceOfPlay } from '#src/features/room-menu/arena/price.ts';
import { grandBonuses } from '#src/features/room-menu/arena/terms.ts';
import type { GameServer } from '../../game-server.ts';
import type { Feature } from '../../kit/feature.ts';
import type { Player } from '../../kit/player.ts';
import { Refusal, TOO_LOW_CANNON } from '../../kit/refusal.ts';
import { grandMatch, type Match, matches, storm } from '../../tables/arena.ts';
import { ROOM_SOCKET } from '../entrances.feature.ts';
import { entryOf, hasPassed, hasSeenResult, repeatRateOf } from './entries.ts';
import { runPlays } from './plays.ts';
import { Standings } from './standings.ts';

const NO_SUCH_MATCH = 60;
const NOT_STARTED = 61;
const NO_PLAYS_LEFT = 63;
const SIGN_UP_CLOSED = 65;
const STORM = 3;

function findMatch(matchId: unknown): Match {
  const match = matches.find(({ id }) => id === matchId);
  if (!match) throw new Refusal(NO_SUCH_MATCH);
  return match;
}

const cardOf = (id: number, roomId: number, hours: typeof storm, isSigned: boolean): MatchEntry => ({
  matchId: id,
  matchType: id,
  roomId,
  matchStartTime: hours.start,
  matchSignEndTime: hours.signEnd,
  matchEndTime: hours.end,
  signConditon: `1,${hours.cannonLevel}`,
  signMark: Number(isSigned),
});

/** The daily score matches: their cards, sign-up and rankings. */
export default function arena(server: GameServer): Feature {
  const { world } = server;
  const standings = new Standings(server);

  function termsFor(player: Player, match: Match): PlayTerms {
    const entry = entryOf(player, match, world.now());
    return {
      joinCount: entry.joinCount,
      freeCount: match.freePlays,
      matchCount: match.plays,
      needDiamond: match.fee,
      residueTicket: match.tickets - entry.ticketsUsed,
      repeatChallengeRate: repeatRateOf(match, entry),
    };
  }

  /** Whether the player has an unfinished play, or one whose result they have missed. */
  function canResume(player: Player, match: Match) {
    const entry = entryOf(player, match, world.now());
    const seat = server.rooms.seatOf(player);
    const isOver = seat?.table.roomId === match.roomId && hasSeenResult(seat, entry);
    return Boolean(entry.play || (entry.result && !isOver));
  }

  function signUp(player: Player, match: Match) {
    const now = world.now();
    const entry = entryOf(player, match, now);
    if (!hasPassed(match.start, now)) throw new Refusal(NOT_STARTED);
    if (hasPassed(match.signEnd, now)) throw new Refusal(SIGN_UP_CLOSED);
    if (player.cannonLevel < match.cannonLevel) throw new Refusal(TOO_LOW_CANNON);
    const price = priceOfPlay(termsFor(player, match), match === grandMatch, player.count('fightTicket'));
    if (!price) throw new Refusal(NO_PLAYS_LEFT);
    const changes = player.change(price === 'free' ? {} : { [price.item]: -price.count });
    entry.play = {
      shots: match.shots,
      score: 0,
      levelBonus: 0,
      repeatRate: repeatRateOf(match, entry),
      lastShotAt: now,
    };
    delete entry.result;
    entry.joinCount++;
    if (price !== 'free' && price.item === 'fightTicket') entry.ticketsUsed++;
    return changes;
  }

  return {
    room: runPlays(server, standings),
    userConfig: () => ({ msg: '每天免费参赛赢话费！' }),

    forPlayers: {
      GetArenaRoomInfo(player) {
        const { from, step, gain, most } = grandBonuses.level;
        const cards = matches.map((match) => {
          const isSigned = canResume(player, match);
          entryOf(player, match, world.now()).isReturnOffered = isSigned;
          return cardOf(match.id, match.roomId, match, isSigned);
        });
        return {
          batteryRate: [from, step, gain, most].join('#'),
          matchList: [...cards, cardOf(STORM, 0, storm, false)],
        };
      },

      /** Resuming costs no fee. */
      GetArenaSingUp(player, { matchId }) {
        const match = findMatch(matchId);
        const { play, isReturnOffered } = entryOf(player, match, world.now());
        // A player who signs up again from the result has seen it, even if the connection has been lost since.
        const resumes = play ?? (isReturnOffered && canResume(player, match));
        const changes = resumes ? {} : signUp(player, match);
        return { ws: ROOM_SOCKET, ...changes };
      },

      GetArenaRank(player, { matchId }) {
        const match = findMatch(matchId);
        return { info: { ...standings.current(player, match), ...termsFor(player, match) } };
      },

      GetArenaBeforeRank: (player, { matchId }) => ({ info: standings.previous(player, findMatch(matchId)) }),
    },
  };
}
