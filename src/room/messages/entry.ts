import { world } from '#src/engine/world.ts';
import { gx } from '#src/framework/gx.ts';
import { message, type Received } from '#src/framework/wire/message.ts';
import { godPlayers, joinPlayers, type RoomPlayer, seats } from './players.ts';
import { fishSpawn } from './records.ts';

/** The room's current state, for a player who enters or reconnects. */
const room = {
  /** 0, or an error code. */
  code: 'short',
  playerId: 'int',
  roomId: 'int',
  /** The room clock, in seconds. */
  timestamp: 'int',
  /** Seconds left of a running freeze. */
  freezeTime: 'int',
  roomPlayers: seats.roomPlayers,
  fishes: fishSpawn,
} as const;

/** Optional trailing fields: an older server's frame may end before any of them. */
const roomExtras = {
  playerExtras: seats.playerExtras,
  playerFights: seats.playerFights,
  redStoneNum: 'int',
  purpleStoneNum: 'int',
  yelloStoneNum: 'int',
  stoneKeyNum: 'int',
  /** The prize of a treasure box among the fish. */
  pirateBoxCoin: 'int',
  /** Seats with a drill cannon; state 1 is a running one, with `overTime` seconds. */
  drills: { place: 'byte', state: 'byte', overTime: 'int' },
} as const;

const entryExtras = {
  ...roomExtras,
  /** Cooldown of the pearl room's coral horn. */
  pearlCoolTime: 'int',
  godPlayers,
} as const;

type Fields = Received<typeof room> & Partial<Received<typeof entryExtras>>;

/** An accepted entry. */
export type RoomEntry = Omit<Fields, 'roomPlayers'> & {
  roomPlayers: RoomPlayer[];
  /** The local player's place. */
  playerPlace?: number;
};

function joinEntry(received: Fields): RoomEntry {
  const roomPlayers = joinPlayers(received);
  const playerPlace = roomPlayers.find((player) => player.id === received.playerId)?.place;
  return { ...received, roomPlayers, playerPlace };
}

export const EnterRoomMsg = message('EnterRoomMsg', 1, {
  send: { accessToken: 'string', enterRoomId: 'int', cannonLevel: 'int', selectRoomId: 'int' },
  receive: room,
  optional: entryExtras,
  refusable: true,
  parseResult(received) {
    const result = joinEntry(received);
    console.log('WS RECEIVE BY ENTERROOM ', 1, ' => ', result);
    return result;
  },
  getGuideTestData() {
    const account = gx.account;
    return joinEntry({
      code: 0,
      playerId: account.userId,
      roomId: 0,
      timestamp: world.now() / 1000,
      freezeTime: 0,
      roomPlayers: [
        {
          id: account.userId,
          place: 0,
          level: account.cannonLevel,
          coins: account.coins,
          jewels: account.jewels,
          name: account.userName,
          photo: account.userHead,
          vipLevel: account.vipLevel,
          vipSkin: 0,
        },
      ],
      fishes: [],
      playerExtras: [{ isNoble: 0, skinId: 0 }],
      playerFights: [{ shots: 0, score: 0 }],
    });
  },
});

/** Resumes the seat after a lost connection. */
export const ReconnectMsg = message('ReconnectMsg', -1, {
  send: { accessToken: 'string' },
  receive: room,
  optional: roomExtras,
  refusable: true,
  parseResult(received) {
    const result = joinEntry(received);
    console.log('WS RECEIVE BY RECONNECT ', -1, ' => ', result);
    return result;
  },
});

/** Somebody joined or left. */
export const ChangeRoomMsg = message('ChangeRoomMsg', 4, {
  receive: { roomPlayers: seats.roomPlayers },
  optional: { playerExtras: seats.playerExtras, playerFights: seats.playerFights, godPlayers },
  parseResult: (received) => ({ ...received, roomPlayers: joinPlayers(received) }),
});

export const ErrorCodeMsg = message('ErrorCodeMsg', 2, { receive: { code: 'short' } });
