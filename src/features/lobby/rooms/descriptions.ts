import type { Room } from '#platform';
import { type FishKind, fishKinds } from '#src/room/fish/kinds.ts';
import { parseAwards } from '#ui';

/** The type of a room whose players choose one of several tables. */
export const WITH_TABLES = 2;

/** The VIP level that a room requires, 0 for none. */
export const vipOf = ({ roomExtraObj }: Room) => roomExtraObj?.enterVIP ?? 0;

/** The prizes that a room advertises. */
export const awardsOf = ({ awardDescr }: Room) => parseAwards(awardDescr);

/** A room's featured fish, with their display names. */
export const starsOf = ({ fishDescr }: Room) =>
  (fishDescr ?? '').split(',').flatMap((entry) => {
    const [kind = '', title = ''] = entry.split(':');
    return kind in fishKinds ? { kind: kind as FishKind, title } : [];
  });
