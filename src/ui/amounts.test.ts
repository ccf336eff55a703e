/*
 * Checks how award amounts become text and how award text becomes items. The expected strings are
 * written out in full, so a changed unit, threshold or rounding rule shows up as a different text.
 * Only the test of money items needs an account, because units can depend on the player's item
 * records.
 */
import { expect, test } from 'vitest';
import { haveAccount } from '../../test/account.ts';
import { type AmountStyle, countText, formatAmount, parseAwards } from './amounts.ts';

test.each<[AmountStyle, string]>([
  ['plain', '9999 10000 25678 11300'],
  ['wan', '9999 1万 2.5678万 1.13万'],
  ['wanAbove', '9999 10000 2.5678万 1.13万'],
  ['wanTwoDecimals', '9999 1万 2.56万 1.13万'],
  ['wanWhole', '9999 1万 2万 1万'],
  ['w', '9999 1W 2.5678W 1.13W'],
  ['wWhole', '9999 1W 2W 1W'],
  ['wWholeAbove', '9999 10000 2W 1W'],
])('the style "%s" formats as %s', (style, texts) => {
  // 9999 lies just below the first threshold, and 10000 tells "from" styles apart from "above"
  // ones. 25678 proves the rounding down: with two decimals it gives 2.56, not 2.57.
  expect([9999, 10_000, 25_678, 11_300].map((amount) => formatAmount(amount, style)).join(' ')).toBe(texts);
});

test('money items are shown in yuan, whether they come as items or as rows of a product', () => {
  haveAccount().propsConfig.initConfigData({
    prop: [
      { propId: 901, propNum: 0, name: '新年红包', icon: '', propType: 'RED_PACK' },
      { propId: 902, propNum: 0, name: '京东礼品卡', icon: '' },
    ],
  });
  // Units differ by item: 55 of item 3 is 5.5, but 5 of item 62 is 0.05. Item 19 is divided before
  // it is abbreviated, so 200000 becomes 20000 and then "2万".
  const items = parseAwards('3:55,19:200000,56:55,119:55,58:150,62:5,901:150,902:55,2:20000');
  expect(items.map((item) => countText(item)).join(' ')).toBe(
    'X5.5 X2万 X5.5 X5.5 X1.5 X0.05 X1.5 X5.5 X2万',
  );
  const row = { awardsType: 2, awardsNum: 55, awardsName: '', awardsImage: '' };
  const rows = [
    row,
    { ...row, awardsType: 10 },
    { ...row, awardsType: 10, propId: 3 },
    { ...row, propId: 19 },
  ];
  expect(rows.map((award) => countText(award))).toEqual(['X55', 'X5.5', 'X5.5', 'X5.5']);
});

test.each([
  ['2:5000,11:3', '2x5000 11x3'],
  [' 2 : 5000 ;11:3;', '2x5000 11x3'],
  ['2,5000#11,3', '2x5000 11x3'],
  [['2:5000', '11:3'], '2x5000 11x3'],
  ['2:,coin:5,:3,12,90:0', '90x0'],
  ['', ''],
  [null, ''],
])('the award text %j parses to "%s"', (text, awards) => {
  expect(
    parseAwards(text)
      .map(({ propId, propNum }) => `${propId}x${propNum}`)
      .join(' '),
  ).toBe(awards);
});
