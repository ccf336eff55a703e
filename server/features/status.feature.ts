import type { Feature } from '../feature.ts';
import type { GameServer } from '../game-server.ts';
import type { Player } from '../player.ts';
import { Refusal } from '../refusal.ts';
import { experienceFor } from '../tables/levels.ts';
import { switches } from '../tables/switches.ts';

/** What the client keeps asking about: how the player stands, and how late it is. */
export default function status(server: GameServer): Feature {
  const switchesOf = (player: Player) => ({
    ...switches,
    ...server.collect((feature) => feature.switches?.(player)),
  });

  return {
    forPlayers: {
      GetUserStatusNew: (player) => ({
        userId: player.id,
        username: player.name,
        headImg: player.head,
        visitor: player.account ? 0 : 1,
        createTime: player.createTime,
        coin: player.coins,
        diamond: player.count('jewel'),
        userProp: player.props,
        userSkinCannon: player.skins,
        skinCannonId: player.skin,
        level: player.level,
        exp: player.exp,
        upgradeExp: experienceFor(player.level),
        batteryGrade: player.cannonLevel,
        vipLevel: player.vipLevel,
        recharge: player.paid / 10,
        vipExp: player.paid,
        clientData: JSON.stringify(player.preferences),
        functonSwitch: switchesOf(player),
        ...server.collect((feature) => feature.status?.(player)),
      }),

      UserPreference(player, { content }) {
        player.preferences = readRecord(content);
      },

      GetSwitchState: switchesOf,

      HttpHeartBeat: (player) => ({
        timestamp: Math.floor(server.world.now() / 1000),
        ...server.collect((feature) => feature.heartbeat?.(player)),
      }),
    },
  };
}

function readRecord(text: unknown): Record<string, unknown> {
  try {
    const record = JSON.parse(String(text));
    if (record && typeof record === 'object' && !Array.isArray(record)) return record;
  } catch {
    // Refused below.
  }
  throw new Refusal('设置格式有误');
}
