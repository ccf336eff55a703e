import { ROOM } from '#src/framework/rooms.ts';
import type { Table } from '../../room/table.ts';
import { rooms } from '../../tables/rooms.ts';

/** Seacraft and the sea reward count play everywhere but in the first room and in arena matches. */
export const countsForSeaEvents = ({ roomId }: Table) => roomId !== ROOM.first && !rooms[roomId]?.match;
