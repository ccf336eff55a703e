import { type Changes, countsOf, type Player } from './player.ts';
import { experienceFor, levelAward, TOP_LEVEL } from './tables/levels.ts';

/** Lets a player learn from what he does. When that brings him to the next level, gives what comes with it. */
export function gainExperience(
  player: Player,
  experience: number,
): (Changes & { propInfos: Changes['props'] }) | undefined {
  player.exp += experience;
  const wanted = experienceFor(player.level);
  if (player.level >= TOP_LEVEL || player.exp < wanted) return undefined;
  player.exp -= wanted;
  const level = player.level + 1;
  const award = levelAward(level);
  return { ...player.change(award, { level }), propInfos: countsOf(award) };
}
