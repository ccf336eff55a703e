/*
 * Builds the status, switch and heartbeat replies from the player's own fields plus whatever the
 * features contribute through server.collect, so a feature can add fields without a change here.
 * Preferences travel both ways: the client's text is checked and stored as an object, then sent
 * back as text with the status.
 */
import { TENTHS_PER_YUAN } from '#src/ui/items.ts';
import type { GameServer } from '../game-server.ts';
import { timestampOf } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { parseObject } from '../kit/json.ts';
import type { Player } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { experienceFor } from '../tables/levels.ts';
import { switches } from '../tables/switches.ts';

const MAX_PREFERENCES_LENGTH = 32 * 1024;

/** The player's status, preferences and switches, and the heartbeat. */
export default function status(server: GameServer): Feature {
  // Collected switches are spread last, so a feature can override the table's value for one
  // player.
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
        recharge: player.paid / TENTHS_PER_YUAN,
        vipExp: player.vipExp,
        clientData: JSON.stringify(player.preferences),
        guideStep: player.guideStep,
        functonSwitch: switchesOf(player),
        ...server.collect((feature) => feature.status?.(player)),
      }),

      UserPreference(player, { content }) {
        // The new object replaces the old one whole, without merging. A refusal is thrown before
        // the assignment and leaves the old preferences in place.
        player.preferences = readPreferences(content);
      },

      GetSwitchState: switchesOf,

      HttpHeartBeat: (player) => ({
        timestamp: timestampOf(server.world.now()),
        ...server.collect((feature) => feature.heartbeat?.(player)),
      }),
    },
  };
}

function readPreferences(text: unknown): Record<string, unknown> {
  if (typeof text !== 'string') throw new Refusal('设置格式有误');
  // Measured before parsing, in UTF-16 units and not bytes; exactly 32768 still passes.
  if (text.length > MAX_PREFERENCES_LENGTH) throw new Refusal('设置内容过大');
  const preferences = parseObject(text);
  if (!preferences || Array.isArray(preferences)) throw new Refusal('设置格式有误');
  return preferences;
}
