import { createHash } from 'node:crypto';
import { BUILT_IN_HEADS, type Player } from './player.ts';

export type SeededPlayer = Pick<Player, 'id' | 'name' | 'head'>;

/** Far above the ids of real players. */
const FIRST_ID = 900_001;

const PREFIXES = [
  '深海',
  '快乐',
  '追风',
  '无敌',
  '东海',
  '幸运',
  '逍遥',
  '金牌',
  '月光',
  '南湾',
  '乘风',
  '珊瑚',
];
const NOUNS = ['船长', '渔夫', '猎手', '小鲨鱼', '水手', '炮王', '海豚', '老舵手', '钓客', '龙王'];

/** The 120 made-up players who fill the rankings, so that a local server doesn't look deserted. */
export const seededPlayers: readonly SeededPlayer[] = PREFIXES.flatMap((prefix) =>
  NOUNS.map((noun) => prefix + noun),
).map((name, index) => ({ id: FIRST_ID + index, name, head: String(1 + (index % BUILT_IN_HEADS)) }));

export const seededPlayerById = (id: unknown) => seededPlayers.find((player) => player.id === id);

/** A share of the top score, above 0 and up to 1: few are high, most are low, and the same seed gives the same share. */
export function seededShare(seed: string, { id }: SeededPlayer): number {
  const chance = createHash('sha256').update(`${seed} ${id}`).digest().readUInt32BE() / 2 ** 32;
  return 0.002 ** chance;
}
