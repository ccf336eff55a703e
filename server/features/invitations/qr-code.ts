/** The smallest QR code: version 1, error correction M, byte mode, mask 0. */
const SIZE = 21;
const DATA_BYTES = 16;
const CORRECTION_BYTES = 10;
/** Level M with mask 0, with its own error correction. */
const FORMAT = 0b101010000010010;
const QUIET_ZONE = 4;
const PIXELS = 8;

/** Multiplies in the field GF(256) of QR codes. */
function multiply(a: number, b: number) {
  let product = 0;
  for (let bit = 7; bit >= 0; bit--)
    product = (product << 1) ^ ((product >> 7) * 0x11d) ^ (((b >> bit) & 1) * a);
  return product;
}

/** The Reed-Solomon remainder. */
function correctionOf(data: number[]) {
  let generator = [1];
  for (let root = 1; generator.length <= CORRECTION_BYTES; root = multiply(root, 2)) {
    const shifted = [0, ...generator];
    generator = [...generator, 0].map((term, index) => term ^ multiply(shifted[index]!, root));
  }
  let rest = Array<number>(CORRECTION_BYTES).fill(0);
  for (const byte of data) {
    const factor = byte ^ rest[0]!;
    rest = [...rest.slice(1), 0].map((term, index) => term ^ multiply(generator[index + 1]!, factor));
  }
  return rest;
}

const bitsOf = (bytes: number[]) => bytes.map((byte) => byte.toString(2).padStart(8, '0')).join('');

function encode(text: string) {
  const bytes = [...Buffer.from(text)];
  if (bytes.length > DATA_BYTES - 2) throw new Error(`"${text}" is too long for the smallest QR code.`);
  const data = `0100${bitsOf([bytes.length, ...bytes])}0000`
    .match(/.{8}/g)!
    .map((byte) => Number.parseInt(byte, 2));
  for (let pad = 0; data.length < DATA_BYTES; pad++) data.push(pad % 2 ? 0x11 : 0xec);
  return bitsOf([...data, ...correctionOf(data)]);
}

/** The modules by row; true is dark. */
export function qrModules(text: string): boolean[][] {
  const rows = Array.from({ length: SIZE }, (): boolean[] => []);
  const set = (x: number, y: number, isDark: boolean) => {
    if (x >= 0 && x < SIZE && rows[y]) rows[y][x] = isDark;
  };

  // Timing lines, then the three finder squares with their light borders.
  for (let index = 0; index < SIZE; index++) {
    set(6, index, index % 2 === 0);
    set(index, 6, index % 2 === 0);
  }
  for (const [x, y] of [
    [3, 3],
    [SIZE - 4, 3],
    [3, SIZE - 4],
  ] as const) {
    for (let dy = -4; dy <= 4; dy++) {
      for (let dx = -4; dx <= 4; dx++)
        set(x + dx, y + dy, ![2, 4].includes(Math.max(Math.abs(dx), Math.abs(dy))));
    }
  }

  // The format bits are placed twice: around the first finder, and beside the other two.
  for (let bit = 0; bit < 15; bit++) {
    const isDark = Boolean((FORMAT >> bit) & 1);
    if (bit < 8) {
      set(8, bit < 6 ? bit : bit + 1, isDark);
      set(SIZE - 1 - bit, 8, isDark);
    } else {
      set(bit === 8 ? 7 : 14 - bit, 8, isDark);
      set(8, SIZE - 15 + bit, isDark);
    }
  }
  set(8, SIZE - 8, true);

  // The data runs up and down in pairs of columns, from the right, and skips the timing column.
  const bits = encode(text);
  let next = 0;
  for (const [pair, right] of [20, 18, 16, 14, 12, 10, 8, 5, 3, 1].entries()) {
    for (let step = 0; step < SIZE; step++) {
      const y = pair % 2 ? step : SIZE - 1 - step;
      for (const x of [right, right - 1]) {
        if (rows[y]![x] === undefined) set(x, y, (bits[next++] === '1') !== ((x + y) % 2 === 0));
      }
    }
  }
  return rows;
}

/** Draws a text of up to 14 bytes as an SVG picture. */
export function drawQrCode(text: string): string {
  const side = SIZE + 2 * QUIET_ZONE;
  const squares = qrModules(text).flatMap((row, y) =>
    row.map((isDark, x) => (isDark ? `M${x + QUIET_ZONE} ${y + QUIET_ZONE}h1v1h-1z` : '')),
  );
  const size = `width="${side * PIXELS}" height="${side * PIXELS}" viewBox="0 0 ${side} ${side}"`;
  return `<svg xmlns="http://www.w3.org/2000/svg" ${size}><rect width="${side}" height="${side}" fill="#fff"/><path d="${squares.join('')}"/></svg>`;
}
