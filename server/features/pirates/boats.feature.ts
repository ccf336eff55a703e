import { BOATSTAYTIME, BoatEvent } from '#src/features/room-events/pirates/terms.ts';
import { ROOM } from '#src/framework/rooms.ts';
import {
  PirateBoxEventDropMsg,
  PirateCallBoatMsg,
  PirateTurntableConfigMsg,
  PirateTurntableEventDropMsg,
} from '#src/room/messages/index.ts';
import type { GameServer } from '../../game-server.ts';
import { inWan } from '../../kit/amounts.ts';
import type { Feature } from '../../kit/feature.ts';
import { countsOf, type Items } from '../../kit/player.ts';
import { NO_BOSS_HERE, Refusal, SHORT_OF_ITEMS } from '../../kit/refusal.ts';
import { draw } from '../../room/chance.ts';
import { on } from '../../room/connection.ts';
import type { Catch } from '../../room/plugin.ts';
import { pay } from '../../room/prizes.ts';
import type { Seat } from '../../room/seat.ts';
import type { Table } from '../../room/table.ts';
import { items } from '../../tables/items.ts';
import { type Boat, boats, boxSpill, pirateHandbook } from '../../tables/pirates.ts';
import { expireCores } from './holdings.ts';
import { describeWheel, spinWheel, wheelsOf } from './wheel.ts';

/** Milliseconds that a client gets to load its menu, before it is offered a wheel that was left unspun. */
const OFFER_DELAY = 3000;

interface Box {
  id: number;
  /** In wall-clock time, since a freeze stops the room's clock but not the box. */
  opensAt: number;
  coins: number;
  spill: number;
}

function describeBoat({ coins: [least, most], items: cargo }: Boat) {
  const lines = Object.entries(cargo).map(([name, count]) => `${items[name as keyof Items].name}x${count}`);
  return [`<color=#ffe04a>${inWan(least)}~${inWan(most)}</color>金币`, ...lines].join('\n');
}

/** The boats that gems summon, and the wheel and the treasure box that a boat may bring. */
export default function pirateBoats(server: GameServer): Feature {
  /** Each table's latest box. */
  const boxes = new WeakMap<Table, Box>();

  function boxHitBy({ seat, fish }: Catch) {
    const box = boxes.get(seat.table);
    return box?.id === fish.id && !seat.isRobot && server.world.now() >= box.opensAt ? box : undefined;
  }

  /** Clients spawn the box from the boat's message, so it is not announced like other fish. */
  function dropBox(table: Table, { box: coins }: Boat) {
    const spawn = table.sea.spawn('fish_baoxiang', 0);
    boxes.set(table, {
      id: spawn.id,
      // Clients count from the last full second.
      opensAt: server.world.now() + (BOATSTAYTIME - 1) * 1000,
      coins,
      spill: coins * boxSpill.share,
    });
    return { ...spawn, timestamp: spawn.time, maxReward: coins };
  }

  function callBoat(seat: Seat) {
    const { player, place, table } = seat;
    if (table.roomId !== ROOM.pirate) throw new Refusal(NO_BOSS_HERE);
    const level = boats.map(({ gems }) => gems <= player.count('pirateStone')).lastIndexOf(true) + 1;
    const boat = boats[level - 1];
    if (!boat) throw new Refusal(SHORT_OF_ITEMS);
    const [least, most] = boat.coins;
    const coins = least + Math.round((table.world.random() * (most - least)) / 100) * 100;
    // A table can have only one box at a time.
    const events = (['plain', 'wheel', 'box'] as const).filter(
      (event) => event !== 'box' || table.sea.canCall('fish_baoxiang'),
    );
    const event = draw(table.world, events, (each) => boat.odds[each]);
    const cargo = { coin: coins, ...boat.items };

    expireCores(server, player);
    const spent = player.change({ pirateStone: -boat.gems });
    // Not reported: the client credits the cargo when its animation has ended.
    player.change(cargo);
    if (event === 'wheel') wheelsOf(player).push({ level, coins });
    table.send(PirateCallBoatMsg, {
      userId: player.id,
      place,
      boatLevel: level,
      eventId: BoatEvent[event],
      stoneNum: player.count('pirateStone'),
      propInfo: countsOf(cargo),
      turntableRewardConfig: event === 'wheel' ? describeWheel(level) : [],
      ...(event === 'box' && dropBox(table, boat)),
    });
    seat.report(spent);
  }

  server.events.on('seatReady', ({ player, seat }) => {
    const wheel = wheelsOf(player).at(-1);
    if (!wheel || seat.table.roomId !== ROOM.pirate) return;
    server.world.after(OFFER_DELAY, () => {
      if (!seat.table.seats.has(seat) || wheelsOf(player).at(-1) !== wheel) return;
      const turntableRewardConfig = describeWheel(wheel.level);
      seat.send(PirateTurntableConfigMsg, { coinNumber: wheel.coins, turntableRewardConfig });
    });
  });

  return {
    room: {
      handlers: [
        on(PirateCallBoatMsg, callBoat),
        on(PirateTurntableEventDropMsg, (seat: Seat) => {
          if (seat.table.roomId !== ROOM.pirate) throw new Refusal(NO_BOSS_HERE);
          expireCores(server, seat.player);
          spinWheel(seat);
        }),
      ],

      entry: ({ table }) => ({ pirateBoxCoin: boxes.get(table)?.coins ?? 0 }),

      misses: {
        fish_baoxiang(hit) {
          const { player, place, table } = hit.seat;
          const box = boxHitBy(hit);
          if (!box?.coins || table.world.random() >= boxSpill.chance) return undefined;
          const coinNumber = Math.min(box.coins, box.spill);
          box.coins -= coinNumber;
          table.send(PirateBoxEventDropMsg, { playerId: player.id, place, coinNumber, maxReward: box.coins });
          return pay(hit.seat, coinNumber);
        },
      },

      // Whoever breaks the box gets what is left in it, on top of its worth.
      prizes: { fish_baoxiang: (caught) => pay(caught.seat, caught.worth + (boxHitBy(caught)?.coins ?? 0)) },
    },

    forPlayers: {
      GetPirateConfigInfo: (player) => ({
        seaGem: player.count('pirateStone'),
        corsairInfoResponses: boats.map((boat, index) => ({
          level: index + 1,
          seaGem: boat.gems,
          descr: describeBoat(boat),
        })),
        fishIllustratedConfigs: Object.values(pirateHandbook).map((description, index) => ({
          fishConfigId: index + 1,
          description,
        })),
        corsair_event_1: '幸运转盘：免费转动一次，有机会让金币翻倍，或赢得话费、钻石和道具。',
        corsair_event_2: '海盗宝箱：停留60秒，击中有机会掉落金币，击破可获得剩余的全部金币。',
      }),
    },
  };
}
