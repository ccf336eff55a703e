import { type FishKind, type FishType, fishKinds } from '#src/room/fish/kinds.ts';
import { fishNames } from '#src/room/fish/names.ts';
import { FishInfo } from '#src/room/fish/tables.ts';

/** The types that are listed, the first ones highest. */
const TYPES: FishType[] = ['BOSS', 'SPECIAL', 'AWARD', 'NORMAL'];

/** A boss that the table doesn't list. */
const UNLISTED: FishKind = 'fish_shenhaijulong';

export interface FishEntry {
  kind: FishKind;
  name: string;
  type: FishType;
  value?: number;
  remark?: string;
}

/** The fish with their current values: bosses first, and within a type the most valuable first. */
export function listFish(): FishEntry[] {
  return (Object.keys(fishKinds) as FishKind[])
    .filter((kind) => TYPES.includes(fishKinds[kind].type) && kind !== UNLISTED)
    .map((kind) => {
      const { value, remark } = FishInfo[kind]!;
      return { kind, name: fishNames[kind], type: fishKinds[kind].type, value, remark };
    })
    .sort((a, b) => TYPES.indexOf(a.type) - TYPES.indexOf(b.type) || (b.value ?? 0) - (a.value ?? 0));
}
