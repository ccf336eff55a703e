import type { GameServer } from '../game-server.ts';
import { type Box, cannonLevels } from '../tables/cannons.ts';
import type { Events } from './events.ts';
import { sendMail } from './mail.ts';
import { type Changes, countsOf, type Items, itemEntries, type Player } from './player.ts';
import { Refusal } from './refusal.ts';
import { grantSkin } from './skins.ts';

export const ALL_UNLOCKED = 10;

/** All cannon levels, the lowest first. */
export const grades = Object.keys(cannonLevels).map(Number);

/** A skin is listed under its own id, since the client shows no box without contents. */
export const contentsOf = ({ items, skinId }: Box) => [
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
