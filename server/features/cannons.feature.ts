import type { World } from '#src/engine/world.ts';
import type { GrowUpRow } from '#src/room/endpoints.ts';
import type { GameServer } from '../game-server.ts';
import type { Events } from '../kit/events.ts';
import type { Feature } from '../kit/feature.ts';
import { sendMail } from '../kit/mail.ts';
import { isNoble } from '../kit/noble.ts';
import { type Changes, countsOf, type Items, itemEntries, type Player } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { grantSkin } from '../kit/skins.ts';
import { type Box, cannonLevels, pearlLevels, warheadLevel } from '../tables/cannons.ts';
import { items } from '../tables/items.ts';

export const ALL_UNLOCKED = 10;
const NO_SUCH_CANNON = 70;
/** The skin that everybody gets with a cannon level, and that level. */
const FREE_SKIN = { skinId: 3001, level: 20 };
const NOBLE_SKIN = 1001;
const GROW_UP_PAGE = 5;

const grades = Object.keys(cannonLevels).map(Number);

function describeBox(box: Box, level = '下一炮倍') {
  const list = Object.entries(box.items).map(
    ([name, count]) => `${items[name as keyof Items].name}x${count}`,
  );
  if (box.skinId) list.push(`炮台「${box.name}」`);
  return `解锁${level}即可获得：${list.join('、')}`;
}

/** A skin is listed under its own id, since the client shows no box without contents. */
const contentsOf = ({ items, skinId }: Box) => [
  ...countsOf(items),
  ...(skinId ? [{ propId: skinId, propNum: 1 }] : []),
];

/** Unlocks the player's next cannon level, and grants the box of the previous level if it has one. */
export function unlockCannon(
  { events }: { events: Events },
  player: Player,
): Changes & { boxAward: Changes['props'] } {
  const cannonLevel = grades.find((grade) => grade > player.cannonLevel);
  if (!cannonLevel) throw new Refusal(ALL_UNLOCKED);
  const { jewel, coin } = cannonLevels[cannonLevel]!;
  const box = cannonLevels[player.cannonLevel]?.box;
  const changes = player.change({ ...box?.items, jewel: -jewel, coin }, { cannonLevel });
  if (box?.skinId) grantSkin(player, box.skinId);
  events.emit('cannonUnlocked', { player, level: cannonLevel });
  return { ...changes, boxAward: box ? contentsOf(box) : [] };
}

/** Unlocks every level up to this one for free. What the levels grant comes by mail, except for the skins. */
export function raiseCannon(server: GameServer, player: Player, level: number) {
  const awards: Items = {};
  for (const cannonLevel of grades.filter((grade) => grade > player.cannonLevel && grade <= level)) {
    const { box } = cannonLevels[player.cannonLevel] ?? {};
    const reward = { ...box?.items, coin: cannonLevels[cannonLevel]!.coin };
    if (box?.skinId) grantSkin(player, box.skinId);
    for (const [name, count] of itemEntries(reward)) {
      awards[name] = (awards[name] ?? 0) + count;
    }
    player.change({}, { cannonLevel });
    server.events.emit('cannonUnlocked', { player, level: cannonLevel });
  }
  if (!itemEntries(awards).length) return;
  sendMail(server, player, {
    title: '炮解锁奖励',
    content: `您已直升${level}倍炮，请查收解锁奖励。`,
    attachment: awards,
  });
}

function mayWear(player: Player, skinId: number, now: number) {
  if (skinId === NOBLE_SKIN) return isNoble(player, now);
  if (skinId === FREE_SKIN.skinId) return player.cannonLevel >= FREE_SKIN.level;
  if (Number.isInteger(skinId) && skinId >= 0 && skinId <= player.vipLevel) return true;
  return player.skins.some(
    ({ skinCannonId, useEndTime }) =>
      skinCannonId === skinId && (!useEndTime || Date.parse(useEndTime) > now),
  );
}

/** Equips a skin that the player is entitled to. */
export function wearSkin({ now }: Pick<World, 'now'>, player: Player, skinId: number) {
  if (!mayWear(player, skinId, now())) throw new Refusal(NO_SUCH_CANNON);
  player.skin = skinId;
}

/** A level of the growth path, with the box that unlocking it grants. */
function growUpRow(player: Player, grade: number): GrowUpRow {
  const row = { grade, coin: cannonLevels[grade]!.coin, lock: grade <= player.cannonLevel };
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
        return { skinCannonId: player.skin };
      },

      EnableAutoFire: (player) => ({ mark: Number(player.vipLevel > 0 || isNoble(player, world.now())) }),
    },
  };
}
