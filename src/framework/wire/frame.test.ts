/*
 * Pins down the binary frames that messages are turned into, by round trips, by exact bytes in hex
 * and by damaged input. A frame is an eight-byte header, whose second pair of bytes is the message
 * id, followed by the fields in the order of their declaration. The tests either write a frame and
 * inspect it, or put a handmade body behind a fixed header with `withBody` and read that.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { messageIdOf, readFrame, readHeader, writeFrame } from './frame.ts';
import { message } from './message.ts';

/**
 * A nested object declares a list. With several fields its items are objects, while with a single
 * field, as in `skins` and `dead`, they are plain values.
 */
const RoomMsg = message('RoomMsg', -1, {
  send: { token: 'string', targets: { fishId: 'int', order: 'byte' } },
  receive: {
    code: 'short',
    players: { name: 'string', coins: 'int', skins: { id: 'short' } },
    dead: { order: 'int' },
    angle: 'float',
  },
  refusable: true,
});

/**
 * Holds edge values: a character outside the 16-bit range, an empty name and list, the largest
 * int, and a fraction that binary stores exactly.
 */
const room = {
  code: 0,
  players: [
    { name: '捕鱼达人🐟', coins: -5, skins: [1, 300] },
    { name: '', coins: 2 ** 31 - 1, skins: [] },
  ],
  dead: [7, 8],
  angle: -12.5,
};

const hex = (frame: ArrayBuffer) => Buffer.from(frame).toString('hex');
const withBody = (body: string) => {
  const bytes = Buffer.from(`0001000500000001${body}`, 'hex');
  // A small Buffer can be a view into a larger shared pool, so its own range is copied out.
  return bytes.buffer.slice(bytes.byteOffset, bytes.byteOffset + bytes.length) as ArrayBuffer;
};

const warn = vi.spyOn(console, 'warn');
beforeEach(() => {
  // The reset clears the calls, so each test counts only its own warnings, and the stub is then
  // set again to keep the console quiet.
  warn.mockReset().mockReturnValue();
});

test('frames round-trip in both directions', () => {
  const request = { token: '口令', targets: [{ fishId: 70000, order: 2 }] };
  expect(readFrame(RoomMsg, 'send', writeFrame(RoomMsg, 'send', request))).toEqual(request);

  const frame = writeFrame(RoomMsg, 'receive', room, { serviceId: 3, seq: 9 });
  expect(readFrame(RoomMsg, 'receive', frame)).toEqual(room);
  expect([messageIdOf(frame), readHeader(frame)]).toEqual([-1, { serviceId: 3, seq: 9 }]);

  // 32767 is the largest signed 16-bit length, so one more character must throw.
  const long = { token: '海'.repeat(32767) };
  expect(readFrame(RoomMsg, 'send', writeFrame(RoomMsg, 'send', long)).token).toBe(long.token);
  const broken = writeFrame(RoomMsg, 'send', { token: '海\n\r\n浪' });
  expect(readFrame(RoomMsg, 'send', broken).token).toBe('海 浪');
  expect(() => writeFrame(RoomMsg, 'send', { token: `${long.token}!` })).toThrow('"token" is too long');
});

test('the encoded bytes match the servers’ wire format', () => {
  const beat = message('BeatMsg', 7, {});
  expect(hex(writeFrame(beat, 'send', {}))).toBe('0001000700000001');

  const bytesOf = (type: 'byte' | 'short' | 'int' | 'float' | 'string', value: unknown) => {
    const probe = message('ProbeMsg', 7, { send: { value: type } });
    return hex(writeFrame(probe, 'send', { value: value as never })).slice(16);
  };
  // Numbers keep their low bits, so 70000 (0x11170) becomes 1170 as a short. Fractions are cut
  // towards zero, a float takes eight bytes, and a string is its length in 16-bit units followed
  // by those units.
  expect([
    bytesOf('byte', -1),
    bytesOf('short', 70000),
    bytesOf('int', 3.9),
    bytesOf('int', -3.9),
    bytesOf('int', '12'),
    bytesOf('byte', true),
    bytesOf('int', undefined),
    bytesOf('float', 1),
    bytesOf('float', undefined),
    bytesOf('string', 'ab'),
    bytesOf('string', undefined),
  ]).toEqual([
    'ff',
    '1170',
    '00000003',
    'fffffffd',
    '0000000c',
    '01',
    '00000000',
    '3ff0000000000000',
    '0000000000000000',
    '000200610062',
    '0000',
  ]);
});

const ListMsg = message('ListMsg', 5, { receive: { code: 'short' }, optional: { list: { index: 'int' } } });

// Running out of data between values drops the optional list with a warning, even when its count
// promises 32767 items and one arrives. Ending inside a number throws instead. The count ffff
// reads as -1 and gives an empty list.
test.each([
  ['extra bytes at the end', '00000002000000050000000600', { code: 0, list: [5, 6] }, 0],
  ['a missing field at the end', '0000', { code: 0, list: undefined }, 1],
  ['a count below zero', '0000ffff', { code: 0, list: [] }, 0],
  ['fewer items than its count', '00007fff00000005', { code: 0, list: undefined }, 1],
  ['a number cut short', '00000001000000', undefined, 0],
  ['a count cut short', '000000', undefined, 0],
])('a body with %s: %s', (_, body, expected, warnings) => {
  const read = () => readFrame(ListMsg, 'receive', withBody(body));
  if (expected) expect(read()).toEqual(expected);
  else expect(read).toThrow(RangeError);
  expect(warn).toHaveBeenCalledTimes(warnings);
});

test('a frame that ends before its last required field is invalid', () => {
  const NewsMsg = message('NewsMsg', 5, {
    receive: { list: { id: 'int', name: 'string' } },
    optional: { more: 'int' },
  });
  const read = (body: string) => readFrame(NewsMsg, 'receive', withBody(body));
  expect(read('0001000000070000')).toEqual({ list: [{ id: 7, name: '' }], more: undefined });
  // The data ends cleanly after the id 7, but `name` is required, so this throws where an optional
  // field would only be left undefined.
  expect(() => read('000100000007')).toThrow(RangeError);
  expect(() => read('')).toThrow(RangeError);
});

test('a refusal ends with its code', () => {
  // The other fields of `room` are passed in too, yet a nonzero code ends the body after its two
  // bytes, and the reader accepts that without a warning.
  const refusal = writeFrame(RoomMsg, 'receive', { ...room, code: 5 });
  expect(hex(refusal).slice(16)).toBe('0005');
  expect(readFrame(RoomMsg, 'receive', refusal)).toEqual({ code: 5 });
  expect(warn).not.toHaveBeenCalled();
});
