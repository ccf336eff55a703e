import { type Changes, countsOf, type Player } from '../kit/player.ts';
import { experienceFor, levelAward, TOP_LEVEL } from '../tables/levels.ts';

/** Adds experience. On a level-up, grants the level's award and returns the changes. */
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
