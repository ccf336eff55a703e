import { type FishKind, type FishType, fishKinds } from '#src/room/fish/kinds.ts';
import { FishInfo } from '#src/room/fish/tables.ts';

/** The types that are listed, the first ones highest. */
const TYPES: FishType[] = ['BOSS', 'SPECIAL', 'AWARD', 'NORMAL'];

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
    .filter((kind) => TYPES.includes(fishKinds[kind].type) && !fishKinds[kind].unlisted)
    .map((kind) => {
      const { name, type } = fishKinds[kind];
      const { value, remark } = FishInfo[kind]!;
      return { kind, name, type, value, remark };
    })
    .sort((a, b) => TYPES.indexOf(a.type) - TYPES.indexOf(b.type) || (b.value ?? 0) - (a.value ?? 0));
}
