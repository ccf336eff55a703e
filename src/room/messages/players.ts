import type { Received } from '#src/framework/wire/message.ts';

/** The seated players. The three lists are parallel: the same index describes the same player. */
export const seats = {
  roomPlayers: {
    /** 0 or below for a robot. */
    id: 'int',
    /** 0 and 1 at the bottom, 2 and 3 at the top. */
    place: 'byte',
    level: 'int',
    coins: 'int',
    jewels: 'int',
    name: 'string',
    photo: 'string',
    vipLevel: 'byte',
    vipSkin: 'byte',
  },
  playerExtras: { isNoble: 'byte', skinId: 'short' },
  /** Arena scores. */
  playerFights: { shots: 'int', score: 'int' },
} as const;

/** Players with a title, which is announced when they enter. */
export const godPlayers = { userId: 'int', place: 'byte', userName: 'string', title: 'int' } as const;

type Seats = Received<typeof seats>;

export type GodPlayer = Received<typeof godPlayers>;

export type RoomPlayer = Seats['roomPlayers'][number] &
  Partial<Seats['playerExtras'][number] & Seats['playerFights'][number]> & {
    /** Was seated before we entered, and so shows without sliding in. */
    isEnterRoom?: boolean;
  };

/** Merges the parallel lists into one record per player. */
export function joinPlayers({
  roomPlayers,
  playerExtras,
  playerFights,
}: Pick<Seats, 'roomPlayers'> & Partial<Seats>): RoomPlayer[] {
  return roomPlayers.map((player, k) => ({ ...player, ...playerExtras?.[k], ...playerFights?.[k] }));
}
