import { grandBonuses, RAGE_SHARE } from '#src/features/room-menu/arena/terms.ts';
import { FightResultMsg, FightTaskAwardMsg, FightTaskInfoMsg } from '#src/room/messages/index.ts';
import { unitsOf } from '#src/ui/items.ts';
import type { GameServer } from '../../game-server.ts';
import type { CatchEvent } from '../../kit/events.ts';
import { countsOf, type Items } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { on } from '../../room/connection.ts';
import type { RoomPlugin } from '../../room/plugin.ts';
import type { Seat } from '../../room/seat.ts';
import { grandMatch, matches } from '../../tables/arena.ts';
import { entryOf, hasSeenResult, repeatRateOf } from './entries.ts';
import { createHunt, describeHunt, isDone, openTargets } from './hunts.ts';
import type { Standings } from './standings.ts';

const NOT_SIGNED_UP = 64;
/** Milliseconds to wait for the last bullets to hit a fish. */
const LAST_FLIGHT = 3000;

const matchIn = (roomId: number) => matches.find((match) => match.roomId === roomId);

function levelBonusAt(level: number) {
  const { from, step, gain, most } = grandBonuses.level;
  return Math.min(Math.max(0, Math.floor((level - from) / step)) * gain, most);
}

/** The result popup shows the amount as it is sent, so money goes in yuan. */
function prizeText(prize: Items) {
  const [{ propId, propNum } = { propId: 0, propNum: 0 }] = countsOf(prize);
  return `${propId}:${propNum / unitsOf(propId)}`;
}

/** The rules of the arena's rooms: limited bullets, points, hunts and the result. */
export function runPlays({ events, world }: GameServer, standings: Standings): RoomPlugin {
  function entryAt({ player, table }: Seat) {
    const match = matchIn(table.roomId);
    return match && entryOf(player, match, world.now());
  }

  function totalsOf(seat: Seat) {
    const entry = entryAt(seat);
    return { shots: entry?.play?.shots ?? 0, score: entry?.play?.score ?? entry?.result?.scoreGain ?? 0 };
  }

  function addCatch({ seat, fish, stake, by }: CatchEvent) {
    const play = entryAt(seat)?.play;
    if (!play || by !== 'bullet') return;
    const rage = seat.runningProp?.costRate ?? 1;
    const points = Math.round(fish.value * (1 + (rage - 1) * RAGE_SHARE));
    play.score += points;
    // By the stake, since the seat's level may have been raised while the bullet was in flight.
    play.levelBonus += points * levelBonusAt(Math.min(seat.level, stake));
    const target = openTargets(play.hunt, world.now()).find(({ name }) => name === fish.kind);
    if (!target) return;
    target.done++;
    seat.send(FightTaskInfoMsg, describeHunt(play.hunt!, world.now()));
  }

  function finish(seat: Seat) {
    const { player } = seat;
    const match = matchIn(seat.table.roomId)!;
    const entry = entryOf(player, match, world.now());
    const { score, levelBonus, repeatRate } = entry.play!;
    const isGrand = match === grandMatch;
    const bonuses = {
      scoreRepeatAdd: Math.round((score * repeatRate) / 100),
      scoreLevelAdd: Math.round(levelBonus),
      scoreVipAdd: isGrand ? Math.round((score * player.vipLevel * grandBonuses.perVipLevel) / 100) : 0,
    };
    const scoreFinal = score + bonuses.scoreRepeatAdd + bonuses.scoreLevelAdd + bonuses.scoreVipAdd;
    const { firstPlay } = grandBonuses;
    const awardJewels =
      isGrand && entry.joinCount === 1 && scoreFinal >= firstPlay.score ? firstPlay.jewels : 0;
    if (awardJewels) seat.report(player.change({ jewel: awardJewels }));
    const { best, prize } = standings.record(player, match, scoreFinal);
    delete entry.play;
    if (seat.connection) delete entry.isReturnOffered;
    entry.finishedAt = world.now();
    entry.result = {
      ...bonuses,
      scoreGain: score,
      scoreFinal,
      scoreTodayTop: best,
      awardJewels,
      awardProp: prizeText(prize),
      nextScoreRepeatAdd: repeatRateOf(match, entry),
    };
    seat.send(FightResultMsg, entry.result);
  }

  function resendResult(seat: Seat) {
    const result = entryAt(seat)?.result;
    if (result) seat.send(FightResultMsg, result);
  }

  events.on('shot', ({ seat }) => {
    const play = entryAt(seat)?.play;
    if (!play) return;
    play.shots--;
    play.lastShotAt = world.now();
  });
  events.on('catch', addCatch);
  events.on('seatReady', ({ seat }) => resendResult(seat));
  events.on('seatLeft', ({ seat }) => {
    const entry = entryAt(seat);
    if (entry?.play?.shots === 0) finish(seat);
    // A player whose connection was lost before gets the result when they come back.
    if (entry && hasSeenResult(seat, entry)) delete entry.result;
  });
  events.on('tableTick', ({ table }) => {
    for (const seat of table.people) {
      const play = entryAt(seat)?.play;
      if (!play) continue;
      if (!play.shots && world.now() - play.lastShotAt >= LAST_FLIGHT) finish(seat);
      // A hunt must not fail for lack of fish.
      for (const { name } of openTargets(play.hunt, world.now()))
        if (table.sea.canCall(name)) table.sea.call(name);
    }
  });

  return {
    checkEntry(player, roomId) {
      const match = matchIn(roomId);
      if (!match) return;
      const { play, result } = entryOf(player, match, world.now());
      if (!play && !result) throw new Refusal(NOT_SIGNED_UP);
    },
    mayShoot: (seat) => !matchIn(seat.table.roomId) || totalsOf(seat).shots > 0,
    seatList: ({ roomId, seats }) => matchIn(roomId) && { playerFights: [...seats].map(totalsOf) },
    hitFields: (seat) => matchIn(seat.table.roomId) && totalsOf(seat),

    handlers: [
      on(FightTaskInfoMsg, (seat: Seat) => {
        const play = entryAt(seat)?.play;
        if (!play) {
          seat.send(FightTaskInfoMsg, { hasTask: 0 });
          resendResult(seat);
          return;
        }
        if (!play.hunt || (world.now() >= play.hunt.end && !isDone(play.hunt))) play.hunt = createHunt(world);
        seat.send(FightTaskInfoMsg, describeHunt(play.hunt, world.now()));
      }),

      on(FightTaskAwardMsg, (seat: Seat) => {
        const play = entryAt(seat)?.play;
        if (!play?.hunt || !isDone(play.hunt)) return;
        const { points } = play.hunt;
        delete play.hunt;
        play.score += points;
        seat.send(FightTaskAwardMsg, { scoreGain: points, scoreTotal: play.score });
      }),
    ],
  };
}
