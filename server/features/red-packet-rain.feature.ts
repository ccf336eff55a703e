/*
 * Works out from the clock when red packets rain and lets each player snatch a limited number of
 * them per rain. No rain is scheduled or stored: windowAt computes the running or next one
 * whenever it is needed, for the configuration, the countdown and the snatching alike. The only
 * state is each player's count, tagged with the start of the rain it belongs to.
 */
import type { GameServer } from '../game-server.ts';
import { MINUTE } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { countsOf, type Player, playerState } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { ruleUrlOf } from '../kit/rule-picture.ts';
import { draw } from '../room/chance.ts';
import { rain } from '../tables/red-packet-rain.ts';

/** Milliseconds after the end in which the last packets are still falling or their requests are in flight. */
const GRACE = 5000;
const NO_RAIN = '红包雨还没有开始';

const snatchesOf = playerState('redPacketRain', () => ({ startTime: 0, count: 0 }));

/** Red packets rain on everybody at the same time, every few minutes. */
export default function redPacketRain({ options, world }: GameServer): Feature {
  /** The rain that is running at a time, or else the next one. */
  function windowAt(player: Player, time: number) {
    if (options.hasRain === false) return undefined;
    const [period, length] = [rain.everyMinutes * MINUTE, rain.seconds * 1000];
    // Rains start at multiples of the period. With a period of 600000 and a length of 30000, time
    // 620000 gives 590001, rounded up to the running rain at 600000. At 630000 that rain is over,
    // and 600001 rounds up to 1200000. The second bound keeps new players waiting for their quiet
    // minutes.
    const earliest = Math.max(time - length + 1, player.createTime + rain.quietMinutes * MINUTE);
    const startTime = Math.ceil(earliest / period) * period;
    return { startTime, endTime: startTime + length };
  }

  const configOf = (player: Player) => ({
    redpacket: { ...windowAt(player, world.now()), packetNum: rain.packets, img: ruleUrlOf('redPacketRain') },
  });

  return {
    userConfig: configOf,
    rules: {
      redPacketRain: [
        `每${rain.everyMinutes}分钟降下一场红包雨，每场持续${rain.seconds}秒，共${rain.packets}个红包。`,
        '在大厅、渔场或对决中点击落下的红包，有机会获得现金红包、金币和道具。',
        '抢到的奖励立即到账。',
      ],
    },

    forPlayers: {
      GetRedPacketConfig: configOf,

      GetRedPacketInfo(player) {
        const now = world.now();
        const next = windowAt(player, now);
        if (!next) throw new Refusal(NO_RAIN);
        // Both times are relative to now, so startTime is zero or negative while it rains.
        return { startTime: next.startTime - now, endTime: next.endTime - now };
      },

      SnatchRedPacket(player) {
        const now = world.now();
        // Looking from a little earlier still finds a rain that ended less than GRACE ago. The
        // start is then compared with the real time, so a rain that hasn't begun is refused.
        const { startTime } = windowAt(player, now - GRACE) ?? {};
        if (startTime === undefined || now < startTime) throw new Refusal(NO_RAIN);
        const snatches = snatchesOf(player);
        // A count left from another rain is worth nothing, so each rain begins at 0 without a
        // reset.
        const count = snatches.startTime === startTime ? snatches.count : 0;
        if (count >= rain.packets) throw new Refusal('本场红包已经抢完了');
        const [items] = draw(world, rain.contents, ([, weight]) => weight);
        const changes = player.change(items);
        Object.assign(snatches, { startTime, count: count + 1 });
        return { ...changes, propInfos: countsOf(items) };
      },
    },
  };
}
