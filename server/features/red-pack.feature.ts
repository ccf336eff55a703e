/*
 * Leads a new player through a fixed series of draws for phone credit and one exchange of that
 * credit. Shots fill the bar up to the current goal, a draw message empties it and moves on to the
 * next goal, and the exchange opens once all draws are made. The per-player task state drives
 * every step, and goalAt decides from it, the room and the time whether the task is running.
 * Clients are kept up to date by a message after each change.
 */
import { PRIZE_TYPES } from '#src/platform/prize-types.ts';
import {
  NewPlayerFireDrawMsg,
  NewPlayerFireExchangeMsg,
  NewPlayerFireInfoMsg,
  NewPlayerFireTimesUpdateMsg,
} from '#src/room/messages/index.ts';
import type { GameServer } from '../game-server.ts';
import { daysLater, timestampOf } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { type Player, playerState, propIds } from '../kit/player.ts';
import { recordPrize } from '../kit/prize-records.ts';
import { draw } from '../room/chance.ts';
import { on } from '../room/connection.ts';
import type { Seat } from '../room/seat.ts';
import { redPack } from '../tables/red-pack.ts';

const taskOf = playerState('redPack', () => ({
  hasStarted: false,
  drawsMade: 0,
  fired: 0,
  hasExchanged: false,
}));

const awards = redPack.packs.map(({ pieces }, index) => ({
  awardId: index + 1,
  propId: propIds.cardHF,
  propNum: pieces,
}));

const endOf = (player: Player) => daysLater(player.createTime, redPack.days);

/** The new player's red packs: firing fills a bar, and each full bar allows a draw of phone credit. */
export default function newPlayerRedPack(server: GameServer): Feature {
  const { events, world } = server;

  /** The coins to fire for the next draw; undefined where the task isn't running. */
  function goalAt({ player, table }: Seat) {
    if (!redPack.rooms.includes(table.roomId) || world.now() >= endOf(player)) return;
    const task = taskOf(player);
    // Once set, this stays set, so a player who starts with a low cannon keeps the task after
    // upgrading. A player whose cannon is above the limit from the outset doesn't get it.
    task.hasStarted ||= player.cannonLevel <= redPack.highestCannon;
    // After the last draw the index is past the end of the list, so the goal is undefined and the
    // task counts as finished.
    return task.hasStarted ? redPack.draws[task.drawsMade] : undefined;
  }

  function sendInfo(seat: Seat) {
    const { player, table } = seat;
    const { fired, drawsMade } = taskOf(player);
    const goal = goalAt(seat);
    seat.send(NewPlayerFireInfoMsg, {
      isFinish: goal === undefined,
      jumpRoomId: table.roomId === redPack.nextRoom ? 0 : redPack.nextRoom,
      endTime: timestampOf(endOf(player)),
      curWaterFlow: fired,
      needWaterFlow: goal ?? 0,
      remainDrawTimes: redPack.draws.length - drawsMade,
      awards,
    });
  }

  events.on('seatReady', ({ seat }) => {
    if (goalAt(seat)) sendInfo(seat);
  });

  events.on('shot', ({ player, seat, stake }) => {
    const goal = goalAt(seat);
    if (!goal) return;
    const task = taskOf(player);
    // A full bar waits for its draw; further shots add nothing and send no message.
    if (task.fired >= goal) return;
    // Coins beyond the goal aren't carried over: with a goal of 1000 and 950 fired, a stake of 100
    // leaves 1000.
    task.fired = Math.min(goal, task.fired + stake);
    seat.send(NewPlayerFireTimesUpdateMsg, { roomId: seat.table.roomId, curWaterFlow: task.fired });
  });

  /** A draw that isn't due only resends the current state. */
  function drawPack(seat: Seat, { needWaterFlow }: { needWaterFlow: number }) {
    const { player } = seat;
    const task = taskOf(player);
    // The client must name the goal it believes it has reached. A repeated request fails here,
    // because the first one emptied the bar and moved on to the next goal. Outside the task the
    // goal is undefined, which equals no number.
    if (needWaterFlow === goalAt(seat) && task.fired >= needWaterFlow) {
      // The awards sent to the client carry no chances, so each one is looked up by its id, which
      // is the pack's index plus 1.
      const { awardId, propNum } = draw(world, awards, (pack) => redPack.packs[pack.awardId - 1]!.chance);
      seat.report(player.change({ cardHF: propNum }));
      task.drawsMade++;
      task.fired = 0;
      seat.send(NewPlayerFireDrawMsg, { awardId });
    }
    sendInfo(seat);
  }

  function exchange(seat: Seat, { phoneNum: phone }: { phoneNum: string }) {
    const { player } = seat;
    // An empty text means that nothing stands in the way; otherwise it is the reason shown to the
    // player, sent with result 0.
    const msg = whyNoExchange(player, phone);
    if (!msg) {
      const { name, pieces } = redPack.exchange;
      seat.report(player.change({ cardHF: -pieces }));
      // Set along with the payment, so that a repeated request is turned down by whyNoExchange.
      taskOf(player).hasExchanged = true;
      recordPrize(server, player, {
        name,
        type: PRIZE_TYPES.phoneCredit,
        receiver: { name: '', address: '', phone },
      });
    }
    seat.send(NewPlayerFireExchangeMsg, { result: msg ? 0 : 1, msg });
  }

  return { room: { handlers: [on(NewPlayerFireDrawMsg, drawPack), on(NewPlayerFireExchangeMsg, exchange)] } };
}

/**
 * The checks run in order and the first that fails gives the message, so a player without an
 * account hears about that before the phone number. The number must be 1 followed by ten digits.
 */
function whyNoExchange(player: Player, phone: string) {
  const { drawsMade, hasExchanged } = taskOf(player);
  if (drawsMade < redPack.draws.length) return '请先完成新手红包任务';
  if (hasExchanged) return '您已经兑换过了';
  if (!player.account) return '请先绑定账号';
  if (!/^1\d{10}$/.test(phone)) return '请填写正确的手机号';
  return player.count('cardHF') < redPack.exchange.pieces ? '话费不足' : '';
}
