import type { Table } from '../../room/table.ts';
import { rooms } from '../../tables/rooms.ts';

const FIRST_ROOM = 1;

/** Seacraft and the sea reward count play everywhere but in the first room and in arena matches. */
export const countsForSeaEvents = ({ roomId }: Table) => roomId !== FIRST_ROOM && !rooms[roomId]?.match;
