import type { Room } from '#platform';
import { type FishKind, fishKinds } from '../../room/fish/kinds.ts';

/** The type of a room whose players choose one of several tables. */
export const WITH_TABLES = 2;

/** The VIP level that a room requires, 0 for none. */
export const vipOf = ({ roomExtraObj }: Room) => roomExtraObj?.enterVIP ?? 0;

/** The entries of a text such as "2:5000;3:1", each cut into its halves. */
const entriesOf = (text = '', sign: ';' | ',') =>
  text
    .split(sign)
    .filter(Boolean)
    .map((entry) => entry.split(':') as [string, string]);

/** What players may win in a room, to make them curious. */
export const awardsOf = ({ awardDescr }: Room) =>
  entriesOf(awardDescr, ';').map(([id, count]) => ({ propId: Number(id), count: Number(count) }));

/** A room's featured fish, with their display names. */
export const starsOf = ({ fishDescr }: Room) =>
  entriesOf(fishDescr, ',').flatMap(([kind, title]) =>
    kind in fishKinds ? { kind: kind as FishKind, title } : [],
  );
