import type { World } from '#src/engine/world.ts';
import { DAY } from '../days.ts';
import type { Events } from '../events.ts';
import type { Feature } from '../feature.ts';
import type { GameServer } from '../game-server.ts';
import { type Changes, countsOf, type Items, type Player } from '../player.ts';
import { Refusal } from '../refusal.ts';
import { cannonLevels, pearlLevels } from '../tables/cannons.ts';
import { items } from '../tables/items.ts';
import { newPlayer } from '../tables/new-player.ts';

const ALL_UNLOCKED = 10;
const NO_SUCH_CANNON = 70;
/** The skin that everybody gets with a cannon level, and that level. */
const FREE_SKIN = { skinId: 3001, level: 20 };

const grades = Object.keys(cannonLevels).map(Number);

function describeBox(contents: Items) {
  const list = Object.entries(contents).map(([name, count]) => `${items[name as keyof Items].name}x${count}`);
  return `解锁下一炮倍即可获得：${list.join('、')}`;
}

/** Unlocks the player's next cannon level, and grants the box of the previous level if it has one. */
export function unlockCannon(
  { events }: { events: Events },
  player: Player,
): Changes & { boxAward: Changes['props'] } {
  const cannonLevel = grades.find((grade) => grade > player.cannonLevel);
  if (!cannonLevel) throw new Refusal(ALL_UNLOCKED);
  const { jewel, coin } = cannonLevels[cannonLevel]!;
  const contents = cannonLevels[player.cannonLevel]?.box?.items ?? {};
  const changes = player.change({ ...contents, jewel: -jewel, coin }, { cannonLevel });
  events.emit('cannonUnlocked', { player, level: cannonLevel });
  return { ...changes, boxAward: countsOf(contents) };
}

/** Equips a skin. Refuses one that the player doesn't own. */
export function wearSkin({ now }: Pick<World, 'now'>, player: Player, skinId: number) {
  const isOwned = player.skins.some(
    ({ skinCannonId, useEndTime }) =>
      skinCannonId === skinId && (!useEndTime || Date.parse(useEndTime) > now()),
  );
  const comesWithLevel =
    (Number.isInteger(skinId) && skinId >= 0 && skinId <= player.vipLevel) ||
    (skinId === FREE_SKIN.skinId && player.cannonLevel >= FREE_SKIN.level);
  if (!isOwned && !comesWithLevel) throw new Refusal(NO_SUCH_CANNON);
  player.skin = skinId;
}

/** Cannon levels and skins. */
export default function cannons(server: GameServer): Feature {
  const { world } = server;
  return {
    forPlayers: {
      CannonUpgradeConfig: (player) =>
        grades.map((grade) => {
          const { jewel, coin, box } = cannonLevels[grade]!;
          return {
            grade,
            diamond: jewel,
            coin,
            lock: grade <= player.cannonLevel,
            boxRule: box ? `${box.caption},${box.name},1,${box.opened}` : '',
            boxDescr: box ? describeBox(box.items) : '',
            boxIcon: box ? `items/${box.picture}.svg` : '',
          };
        }),
      CannonUpgradeLevel: (player) => unlockCannon(server, player),
      CannonAutoConfig: () => ({ autoUpLimit: 0 }),

      // Everybody who may enter the pearl room may use all of its levels.
      PearlCannonConfig: () => pearlLevels.map((grade) => ({ grade, diamond: 0, coin: 0, lock: true })),
      CannonUpgradePearlLevel() {
        throw new Refusal(ALL_UNLOCKED);
      },

      UseSkinCannon(player, { skinCannonId }) {
        wearSkin(world, player, Number(skinCannonId));
        return { skinCannonId: player.skin };
      },

      EnableAutoFire: ({ vipLevel, createTime }) => ({
        mark: vipLevel > 0 || world.now() < createTime + newPlayer.autoFireDays * DAY ? 1 : 0,
      }),
    },
  };
}
