import { fishKinds } from '#src/room/fish/kinds.ts';
import { recordProgress } from '../features/tasks.feature.ts';
import { gainExperience } from '../levels.ts';
import type { Fish } from './sea.ts';
import type { Seat } from './seat.ts';

export const typeOf = ({ kind }: Fish) => fishKinds[kind].type;

/** Takes a fish out of the sea for a player. It counts for his tasks and teaches him, whatever it pays. */
export function catchFish(seat: Seat, fish: Fish) {
  const { player, table } = seat;
  const type = typeOf(fish);
  table.sea.remove(fish);
  recordProgress(table.world, player, 'catch');
  if (type === 'AWARD') recordProgress(table.world, player, 'catchGold');
  if (type === 'BOSS') recordProgress(table.world, player, 'catchBoss');
  const news = gainExperience(player, fish.value);
  if (news) seat.report(news);
}
