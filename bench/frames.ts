/*
 * Compares the general frame writer and reader with code written by hand for a single message. The
 * same sample room is encoded by both writers, and the frame from `writeByHand` is decoded by both
 * readers, so the layout here must be the one that `readFrame` expects. Numbers are big-endian,
 * the default of `DataView`, and each text or list is preceded by its length in 16 bits.
 */
import { readFrame, writeFrame } from '#src/framework/wire/frame.ts';
import type { Received } from '#src/framework/wire/message.ts';
import { EnterRoomMsg } from '#src/room/messages/entry.ts';
import type { Benchmark } from '../tools/benchmark.ts';

/**
 * Derived from the message definition, so the compiler checks both the sample and the result of
 * `readByHand` against it.
 */
type Room = Received<typeof EnterRoomMsg.receive>;

/** Four players in a room with two shoals. */
const room: Room = {
  code: 0,
  playerId: 1,
  roomId: 1,
  timestamp: 1000,
  freezeTime: 0,
  roomPlayers: [0, 1, 2, 3].map((place) => ({
    id: place + 1,
    place,
    level: 1000,
    coins: 123456,
    jewels: 33,
    name: '海洋猎人',
    photo: 'heads/1024.png',
    vipLevel: 3,
    vipSkin: 0,
  })),
  fishes: Array.from({ length: 120 }, (_, id) => ({
    type: 1,
    id,
    name: ['fish_xiaochouyu', 'fish_jinshayu', 'fish_shayu'][id % 3] as string,
    time: 1000 + id,
    path: id % 10,
    dead: id % 5 ? [] : [1, 2],
  })),
  playerExtras: [0, 1, 2, 3].map(() => ({ isNoble: 0, skinId: 0 })),
  playerFights: [],
  redStoneNum: 0,
  purpleStoneNum: 0,
  yelloStoneNum: 0,
  stoneKeyNum: 0,
  pirateBoxCoin: 0,
  drills: [],
  pearlCoolTime: 0,
  godPlayers: [],
};

// The baseline: a hand-written encoder and decoder for this one message.

const memory = new DataView(new ArrayBuffer(65536));

/**
 * Fills the shared buffer from the start on each call and returns a copy of the used part, so a
 * later call can't change an earlier frame. A message beyond 65536 bytes would make `DataView`
 * throw.
 */
function writeByHand(): ArrayBuffer {
  let at = 8;
  const byte = (value: number) => {
    memory.setInt8(at, value);
    at += 1;
  };
  const short = (value: number) => {
    memory.setInt16(at, value);
    at += 2;
  };
  const int = (value: number) => {
    memory.setInt32(at, value);
    at += 4;
  };
  // The length counts UTF-16 units, not bytes: the four characters of the player's name take 2 + 4
  // * 2 = 10 bytes.
  const text = (value: string) => {
    short(value.length);
    for (let i = 0; i < value.length; i++) short(value.charCodeAt(i));
  };
  // These three fields take 2 + 2 + 4 = 8 bytes, which is why `at` starts at 8 in both functions.
  memory.setInt16(0, 1);
  memory.setInt16(2, 1);
  memory.setInt32(4, 1);
  short(room.code);
  int(room.playerId);
  int(room.roomId);
  int(room.timestamp);
  int(room.freezeTime);
  short(room.roomPlayers.length);
  for (const player of room.roomPlayers) {
    int(player.id);
    byte(player.place);
    int(player.level);
    int(player.coins);
    int(player.jewels);
    text(player.name);
    text(player.photo);
    byte(player.vipLevel);
    byte(player.vipSkin);
  }
  short(room.fishes.length);
  for (const fish of room.fishes) {
    byte(fish.type);
    int(fish.id);
    text(fish.name);
    int(fish.time);
    short(fish.path);
    short(fish.dead.length);
    for (const order of fish.dead) int(order);
  }
  short(room.playerExtras.length);
  for (const extra of room.playerExtras) {
    byte(extra.isNoble);
    short(extra.skinId);
  }
  // The sample has no fights, drills or god players, so their zero counts are all there is to
  // write. If entries are added to the sample, their fields must be written here in the order in
  // which `readByHand` takes them.
  short(room.playerFights.length);
  int(room.redStoneNum);
  int(room.purpleStoneNum);
  int(room.yelloStoneNum);
  int(room.stoneKeyNum);
  int(room.pirateBoxCoin);
  short(room.drills.length);
  int(room.pearlCoolTime);
  short(room.godPlayers.length);
  return memory.buffer.slice(0, at) as ArrayBuffer;
}

function readByHand(frame: ArrayBuffer): Room {
  const view = new DataView(frame);
  let at = 8;
  const byte = () => view.getInt8(at++);
  const short = () => {
    // Moving on first allows reading in the return statement: from 8, `at` becomes 10 and bytes 8
    // and 9 are read.
    at += 2;
    return view.getInt16(at - 2);
  };
  const int = () => {
    at += 4;
    return view.getInt32(at - 4);
  };
  const text = () => {
    let value = '';
    // `getInt16` is signed, so a unit of 0xffff arrives as -1; the mask turns it back.
    for (let left = short(); left > 0; left--) value += String.fromCharCode(short() & 0xffff);
    return value;
  };
  // Calls `item` as often as the leading count says, each call continuing where the last one
  // stopped. A count of zero gives an empty list.
  const list = <Item>(item: () => Item) => {
    const items: Item[] = [];
    for (let left = short(); left > 0; left--) items.push(item());
    return items;
  };
  // Properties are evaluated from top to bottom, and each one moves `at`. Their order is therefore
  // the byte order of the frame, and swapping two of them would misread what follows.
  return {
    code: short(),
    playerId: int(),
    roomId: int(),
    timestamp: int(),
    freezeTime: int(),
    roomPlayers: list(() => ({
      id: int(),
      place: byte(),
      level: int(),
      coins: int(),
      jewels: int(),
      name: text(),
      photo: text(),
      vipLevel: byte(),
      vipSkin: byte(),
    })),
    fishes: list(() => ({
      type: byte(),
      id: int(),
      name: text(),
      time: int(),
      path: short(),
      dead: list(int),
    })),
    playerExtras: list(() => ({ isNoble: byte(), skinId: short() })),
    playerFights: list(() => ({ shots: int(), score: int() })),
    redStoneNum: int(),
    purpleStoneNum: int(),
    yelloStoneNum: int(),
    stoneKeyNum: int(),
    pirateBoxCoin: int(),
    drills: list(() => ({ place: byte(), state: byte(), overTime: int() })),
    pearlCoolTime: int(),
    godPlayers: list(() => ({ userId: int(), place: byte(), userName: text(), title: int() })),
  };
}
/**
 * Encoded once in advance, so that the reading benchmark doesn't include any writing.
 */
const frame = writeByHand();

export default [
  {
    name: 'writing the largest room message, against writing its bytes by hand',
    run: () => writeFrame(EnterRoomMsg, 'receive', room),
    against: writeByHand,
    aim: 2,
  },
  {
    name: 'reading the largest room message, against reading its bytes by hand',
    run: () => readFrame(EnterRoomMsg, 'receive', frame),
    against: () => readByHand(frame),
    aim: 2,
  },
] satisfies Benchmark[];
