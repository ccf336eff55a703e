/*
 * Compares the whole symbol for one eight-digit text with fixed rows, each read as a binary number
 * and written in hexadecimal.
 */
import { expect, test } from 'vitest';
import { qrModules } from './qr-code.ts';

test("a QR code's modules match the standard", () => {
  const rows = qrModules('20261226').map((row) => Number.parseInt(row.map(Number).join(''), 2).toString(16));
  expect(rows.join(' ')).toBe(
    '1fcd7f 105241 174f5d 17475d 175f5d 104a41 1fd57f 0 154d12 61219 de15 823bb 105e59 1059 1fcd11 10487a 175958 174692 1752d1 10438a 1fd2db',
  );
});
