import { gx } from '#src/framework/gx.ts';
import { message, type Received, type ResultOf } from '#src/framework/wire/message.ts';
import type { RoomPlayer } from '#src/room/messages/players.ts';

/** A seated player. `level` is their bet size; `cannonLevel` is the level that they have unlocked. */
const roomPlayers = {
  place: 'byte',
  id: 'int',
  level: 'int',
  coins: 'int',
  jewels: 'int',
  vipLevel: 'int',
  name: 'string',
  cannonLevel: 'int',
} as const;

/** The totals of one bet in this round. The world's total is a string because it can exceed 32 bits. */
const betInfos = { betId: 'int', userTotalBet: 'int', worldTotalBet: 'string' } as const;

/** A past round and the id of its outcome. */
const lastMatchInfo = { roundNum: 'string', result: 'int' } as const;

export type DuelRoomPlayer = RoomPlayer & Received<typeof roomPlayers>;
export type DuelBetInfo = Received<typeof betInfos>;
export type DuelMatchInfo = Received<typeof lastMatchInfo>;

/** The table's snapshot, sent whenever somebody enters. Its per-player totals are those of `enterUserId`. */
export const DuelEnterRoomMsg = message('DuelEnterRoomMsg', 56, {
  send: { accessToken: 'string' },
  receive: {
    roundNum: 'string',
    remainTimeSec: 'int',
    roomPlayers,
    betInfos,
  },
  optional: {
    lastMatchInfo,
    enterUserId: 'int',
    commonSkinId: 'int',
  },
  parseResult: (table) => ({
    ...table,
    lastMatchInfo: table.lastMatchInfo ?? [],
    roomPlayers: table.roomPlayers.map(
      (player): DuelRoomPlayer => ({ ...player, skinId: table.commonSkinId, photo: '', vipSkin: 0 }),
    ),
    playerPlace: table.roomPlayers.find(({ id }) => id === gx.account.userId)?.place,
  }),
});

/** A bet by anybody at the table. `coins` is the bettor's balance after the bet. */
export const DuelBetMsg = message('DuelBetMsg', 57, {
  send: { betId: 'int', betCoins: 'int' },
  receive: { userId: 'int', place: 'byte', coins: 'int', ...betInfos },
});

/** The bet ids that have won. The response does not name its round. */
export const DuelResultMsg = message('DuelResultMsg', 58, {
  send: { roundNum: 'string' },
  receive: { result: 'int', weaponRed: 'int', weaponBlue: 'int' },
  optional: { awardPlayers: { id: 'int', place: 'byte', gainCoins: 'int', coins: 'int' } },
  parseResult: (round) => ({ ...round, awardPlayers: round.awardPlayers ?? [] }),
});

export const DuelInfoMsg = message('DuelInfoMsg', 59, {
  receive: { roundNum: 'string', remainTimeSec: 'int', betInfos },
  optional: { lastMatchInfo },
  parseResult: (info) => ({ ...info, lastMatchInfo: info.lastMatchInfo ?? [] }),
});

/** Each text is "name,head,score". */
export const WorldPlayersMsg = message('WorldPlayersMsg', 60, { optional: { data: { player: 'string' } } });

export const DuelCannonLevelMsg = message('DuelCannonLevelMsg', 61, {
  send: { level: 'int' },
  receive: { place: 'byte', level: 'int' },
});

export const DuelUserQuitMsg = message('DuelUserQuitMsg', 62, { receive: { place: 'byte' } });

export type DuelSnapshot = ResultOf<typeof DuelEnterRoomMsg>;
export type DuelBet = ResultOf<typeof DuelBetMsg>;
export type DuelResult = ResultOf<typeof DuelResultMsg>;
export type DuelInfo = ResultOf<typeof DuelInfoMsg>;
export type DuelAwardPlayer = DuelResult['awardPlayers'][number];
