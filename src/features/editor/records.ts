import { sum } from '#engine';
import type { FishGroup } from '#src/room/fish/groups.ts';
import { type FishDeath, FishType } from '#src/room/fish/kinds.ts';
import type { FishInfo, KindInfo, ShoalInfo } from '#src/room/fish/tables.ts';
import type { Curve, PathRecord } from '#src/room/paths/bezier.ts';

/** The invisible kind that leads every shoal. */
export const CARRIER = 'fish_shoal';

/** How many variants a fish, and how many streams a shoal, may have. */
export const MAX_ROWS = 6;

/** A fish by itself, fish that follow each other, or a formation. */
export type GroupType = 'single' | 'queue' | 'border';

/** The fish or group whose paths are being edited. */
export interface Subject {
  type: GroupType;
  /** The key in the tables: the kind, or the group's name. */
  name: string;
  info: KindInfo;
  group?: FishGroup;
}

/** A path that may not have a curve yet. */
export type DraftPath = Omit<PathRecord, keyof Curve> & Partial<Curve>;

export type Variants = PathRecord[] | PathRecord[][];

export interface SavedEntry {
  name: string;
  info: FishInfo;
  path: Variants;
}

/** The values of a setting, each with its label. */
export type Choices<Value> = readonly (readonly [value: Value, text: string])[];

const TYPE_TEXTS = [
  '普通',
  '奖金',
  '特殊',
  '话费',
  '魔晶',
  '扑克',
  'BOSS',
  '海盗',
  '海盗宝箱',
  '激光',
  '骰子',
  '炸弹',
];

export const FISH_TYPES: Choices<FishType> = FishType.map((type, index) => [type, TYPE_TEXTS[index]!]);
export const FISH_STANDS: Choices<boolean> = [
  [false, '旋转'],
  [true, '不旋转'],
];
export const FISH_SHADOW: Choices<boolean> = [
  [true, '有影子'],
  [false, '不要影子'],
];
export const FISH_DEATHS: Choices<FishDeath> = [
  ['S', '快速游动'],
  ['M', '旋转半圈'],
  ['L', '放大快速旋转'],
];

/** A value that the editor doesn't offer, such as the mermaid's type, is shown as it is stored. */
export const textOf = <Value>(choices: Choices<Value>, value: Value) =>
  choices.find(([choice]) => choice === value)?.[1] ?? String(value);

export const isKind = (info: FishInfo): info is KindInfo => !info.group;

export const isShoal = (info: FishInfo): info is ShoalInfo => Array.isArray(info.group);

export function groupTypeOf(group?: FishGroup): GroupType {
  if (!group) return 'single';
  return group.delay ? 'queue' : 'border';
}

export const sortOf = (info: FishInfo) => (isShoal(info) ? 'shoal' : groupTypeOf(info.group));

export const hasCurve = (path: DraftPath): path is PathRecord => path.pointxs !== undefined;

export const GetMoveLongness = ({ lengths = [] }: DraftPath) => sum(lengths);

/** In seconds. */
export const GetMoveDuration = (path: DraftPath) => GetMoveLongness(path) / path.velocity;

/** Rounds to some decimals, and never to -0. */
export const rounded = (value: number, decimals: number) =>
  Math.round(value * 10 ** decimals) / 10 ** decimals || 0;
