/*
 * Turns the cannon tables into the rows of the upgrade and growth lists, and passes unlocking and
 * skin changes on to the kit. The lists are computed for each request from the player's current
 * cannon level, so an unlock shows in the next one. Pearl levels take no part in unlocking.
 */
import type { GrowUpRow } from '#src/room/endpoints.ts';
import type { GameServer } from '../game-server.ts';
import { ALL_UNLOCKED, contentsOf, grades, unlockCannon } from '../kit/cannons.ts';
import type { Feature } from '../kit/feature.ts';
import { isNoble } from '../kit/noble.ts';
import type { Items, Player } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { mayWear, wearSkin } from '../kit/skins.ts';
import { type Box, cannonLevels, pearlLevels, warheadLevel } from '../tables/cannons.ts';
import { items } from '../tables/items.ts';

const GROW_UP_PAGE = 5;

function describeBox(box: Box, level = '下一炮倍') {
  const list = Object.entries(box.items).map(
    ([name, count]) => `${items[name as keyof Items].name}x${count}`,
  );
  if (box.skinId) list.push(`炮台「${box.name}」`);
  return `解锁${level}即可获得：${list.join('、')}`;
}

/** A level of the growth path, with the box that unlocking it grants. */
function growUpRow(player: Player, grade: number): GrowUpRow {
  // Despite its name, lock is true for the levels that the player already has.
  const row = { grade, coin: cannonLevels[grade]!.coin, lock: grade <= player.cannonLevel };
  // A box is stored with the level before the one whose unlocking grants it. If the grades began
  // 1, 2, 5, the row for 5 would show the box of level 2. The first grade has no predecessor and
  // falls back to key 0, where a missing entry means no box.
  const box = cannonLevels[grades[grades.indexOf(grade) - 1] ?? 0]?.box;
  if (!box) return row;
  return {
    ...row,
    boxAward: contentsOf(box)
      .map(({ propId, propNum }) => `${propId}:${propNum}`)
      .join(','),
    awardIcon: `items/${box.picture}.svg`,
    awardRule: `${box.caption},${box.name},${box.kind}`,
    awardDesc: describeBox(box, `${grade}倍炮`),
  };
}

/** Cannon levels and skins. */
export default function cannons(server: GameServer): Feature {
  const { world, events } = server;
  // A skin that has expired is taken off before the room sees it.
  events.on('seatTaken', ({ player }) => {
    if (!mayWear(player, player.skin, world.now())) player.skin = 0;
  });
  return {
    userConfig: () => ({ bulletGrade: warheadLevel }),
    forPlayers: {
      // Shows each level's own box, which the player gets by unlocking the next level; hence the
      // default wording of describeBox. growUpRow shows the same box one level later.
      CannonUpgradeConfig: (player) =>
        grades.map((grade) => {
          const { jewel, coin, box } = cannonLevels[grade]!;
          return {
            grade,
            diamond: jewel,
            coin,
            lock: grade <= player.cannonLevel,
            boxRule: box ? `${box.caption},${box.name},${box.kind},${box.opened}` : '',
            boxDescr: box ? describeBox(box) : '',
            boxIcon: box ? `items/${box.picture}.svg` : '',
          };
        }),
      // Lists the next few levels above battery that cost coins. A missing or non-numeric battery
      // counts as 0, so the list then starts from the lowest such level.
      CannonGrowUp: (player, { battery }) =>
        grades
          .filter((grade) => grade > (Number(battery) || 0) && cannonLevels[grade]!.coin > 0)
          .slice(0, GROW_UP_PAGE)
          .map((grade) => growUpRow(player, grade)),
      CannonUpgradeLevel: (player) => unlockCannon(server, player),
      CannonAutoConfig: () => ({ autoUpLimit: 0 }),

      // Everybody who may enter the pearl room may use all of its levels.
      PearlCannonConfig: () => pearlLevels.map((grade) => ({ grade, diamond: 0, coin: 0, lock: true })),
      CannonUpgradePearlLevel() {
        throw new Refusal(ALL_UNLOCKED);
      },

      UseSkinCannon(player, { skinCannonId }) {
        wearSkin(world, player, Number(skinCannonId));
        // Read back from the player, so the reply gives the skin that is worn after the call.
        return { skinCannonId: player.skin };
      },

      // Sends 1 for players with a VIP level or a current noble status, and 0 for others.
      EnableAutoFire: (player) => ({ mark: Number(player.vipLevel > 0 || isNoble(player, world.now())) }),
    },
  };
}
