/*
 * Builds the client's configuration rows from the server's tables and serves them in slices, each
 * with a version. The rows are built once when the module loads, and the prop and task versions
 * once for each server. The base slice also takes in what other features contribute, so it is
 * assembled and hashed again for each GetUserConfig. Answers that depend on the player, such as
 * item counts and VIP claims, stay outside the versioned slices.
 */
import { createHash } from 'node:crypto';
import type { PropRow } from '#src/platform/account/props-config.ts';
import type { RoomRow } from '#src/platform/account/room-config.ts';
import { fishKinds } from '#src/room/fish/kinds.ts';
import { FEN_PER_YUAN, type PropName, unitsOf } from '#src/ui/items.ts';
import type { GameServer } from '../game-server.ts';
import type { Feature } from '../kit/feature.ts';
import { itemsText, type Player, propIds } from '../kit/player.ts';
import { bagItems, giftableItems } from '../tables/bag.ts';
import { items } from '../tables/items.ts';
import { rooms } from '../tables/rooms.ts';
import { skins } from '../tables/skins.ts';
import { vipLevels } from '../tables/vip.ts';
import { taskRows } from './tasks.feature.ts';
import { vipClaimsOf } from './vip/privileges.feature.ts';

/**
 * The requirements come straight from the room table, with a minimum of 0 coins where none is set.
 * extendedParams is a JSON string inside the row, so the client has to parse it separately. The
 * VIP requirement is sent both there and in roomExtraObj.
 */
const roomConfig: RoomRow[] = Object.entries(rooms).map(([id, room]) => ({
  id: Number(id),
  name: room.name,
  type: room.tables ? 2 : 1,
  roomType: room.match && 'MATCH',
  enterBatteryLv: room.levels[0],
  enterMaxBatteryLv: room.levels[1],
  enterMinMoney: room.coins ?? 0,
  extendedParams: JSON.stringify({
    mark: `room${id}`,
    enterVIP: room.vip,
    music: room.music,
    background: id,
  }),
  roomExtraObj: { enterVIP: room.vip },
  roomDescr: room.about,
  awardDescr: itemsText(room.prizes, ';'),
  fishDescr: room.stars.map((kind) => `${kind}:${fishKinds[kind].name}`).join(','),
}));

/**
 * A level is its position in the table plus one, so reordering vipLevels renumbers the levels.
 * recharge is ten times paid: 6 becomes 60.
 */
const vip = {
  config: vipLevels.map(({ paid, openSkillArray, privileges, daily, upgrade }, index) => ({
    vipLevel: index + 1,
    recharge: paid * 10,
    openSkillArray,
    desc: privileges.join('<br/>'),
    extraField: JSON.stringify({ dailyAward: itemsText(daily), upgradeAward: itemsText(upgrade) }),
  })),
};

const GIFTABLE = 16;

/** All items, with the counts of a player if one is given. The bag lists them from the last to the first. */
const listItems = (player?: Player): PropRow[] =>
  (Object.keys(items) as PropName[]).reverse().map((name) => ({
    propId: propIds[name],
    propNum: player?.count(name) ?? 0,
    icon: name,
    show: Number(bagItems.includes(name)),
    effectType: giftableItems.includes(name) ? GIFTABLE : 0,
    propType: unitsOf(propIds[name]) === FEN_PER_YUAN ? 'RED_PACK' : undefined,
    ...items[name],
  }));

/** The client caches these on the device until their version changes. */
const slices = {
  base: { room: { roomConfig }, cannon: skins, vip },
  prop: { prop: listItems() },
  task: { tasks: taskRows },
};

/** A hash of the content, so that edits to the tables invalidate the cache. */
const versionOf = (slice: object) =>
  createHash('sha256').update(JSON.stringify(slice)).digest().readUInt32BE();

/** The client's configuration, built from the server's tables. */
export default function configuration(server: GameServer): Feature {
  // Features are spread last, so a feature that returns room, cannon or vip replaces the table's
  // own entry.
  const base = () => ({ ...slices.base, ...server.collect((feature) => feature.baseConfig) });
  // Hashed once, since these slices don't change while the server runs. The prop slice is listed
  // without a player, so its counts are 0 and its version is the same for everybody.
  const versions = { prop: versionOf(slices.prop), task: versionOf(slices.task) };

  return {
    forPlayers: {
      // dataVersion comes last, so no feature can overwrite it. Its base version hashes the result
      // of the same function that answers GetBaseConfig, which keeps version and content in step.
      GetUserConfig: (player) => ({
        ...server.collect((feature) => feature.userConfig?.(player)),
        dataVersion: { base: versionOf(base()), ...versions },
      }),
      GetBaseConfig: base,
      GetPropConfig: () => slices.prop,
      GetTaskConfig: () => slices.task,

      // Sends the table's rooms alone, without anything that features add to the base slice.
      GetRoomConfig: () => slices.base.room,
      GetBatteryList: () => ({ cannon: skins }),
      GetVipConfig: (player) => ({ ...vip, ...vipClaimsOf(player, server.world.now()) }),
      GetPropsList: (player) => ({ prop: listItems(player) }),
      GetStaticTask: () => slices.task,
    },
  };
}
