/*
 * Checks which cannon skins a player can equip, how expiry by the server clock changes that, and
 * when the table of skins is requested. Each test builds an account with haveAccount and reads the
 * result through its batteryConfig.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { dateOf, serverClock } from '#framework';
import { haveAccount } from '../../../test/account.ts';
import { play } from '../../../test/play.ts';

beforeEach(async () => {
  await play();
});

test('a skin can be equipped until it expires by the server clock', () => {
  const end = '2025-03-07 12:00:00';
  const account = haveAccount({
    batteryGrade: 20,
    vipLevel: 2,
    userSkinCannon: [{ skinCannonId: 5001 }, { skinCannonId: 5004, useEndTime: end }],
    skinCannonId: 5004,
  });
  const { batteryConfig: skins } = account;
  const row = { type: 5, cannonName: '', cannonDesc: '' };
  // The table may give an id as a string, as '5004' here; the bag must still return numbers.
  skins.initConfigData({ cannon: [5001, '5004'].map((skinId) => ({ ...row, skinId })) });
  const bag = () => skins.getBagBattery().map(({ skinId }) => skinId);
  const setClock = (seconds: number) => {
    const timestamp = dateOf(end).getTime() / 1000 + seconds;
    serverClock.set(timestamp);
  };

  // At the exact end the skin is still valid, because only an earlier end counts as expired. One
  // second later the base skin 0 takes its place.
  setClock(0);
  expect([skins.getEquipBattery(), bag()]).toEqual([5004, [5004, 5001, 0, 3001, 1, 2]]);
  setClock(1);
  expect([skins.getEquipBattery(), bag()]).toEqual([0, [0, 5001, 3001, 1, 2]]);
  // checkIsHave ignores the expiry, while getHasBatteryById respects it.
  expect([skins.getHasBatteryById(5004), skins.checkIsHave(5004)]).toEqual([undefined, true]);

  // Looking up an expired skin must not unequip another one.
  account.setEquipBattery(2);
  skins.getHasBatteryById(5004);
  expect([skins.getEquipBattery(), account.cannonConfig.skinId, bag()]).toEqual([
    2,
    2,
    [2, 5001, 0, 3001, 1],
  ]);
});

test('an owned skin that the table lacks is in the bag, once', () => {
  // No table is loaded, so neither id has a row. 7777 is listed with empty texts, and 3001 must
  // not appear twice if the player's level grants it as well.
  const userSkinCannon = [{ skinCannonId: 7777 }, { skinCannonId: 3001 }];
  const { batteryConfig } = haveAccount({ userSkinCannon });
  expect(batteryConfig.getBagBattery().map(({ skinId }) => skinId)).toEqual([0, 7777, 3001]);
});

test('the table of skins is requested only if it is not loaded', async () => {
  const cannon = [{ skinId: 5001, type: 5, cannonName: '', cannonDesc: '' }];
  const answer = vi.fn(() => ({ status: 200, body: JSON.stringify({ code: 200, data: { cannon } }) }));
  const game = await play({ servers: { answer, accept: () => {} } });
  const { batteryConfig: skins } = haveAccount();
  const done = vi.fn();
  skins.refreshData(done);
  await game.step(1);
  expect(skins.data).toEqual(cannon);
  // Forgets the earlier requests, so the count of 0 below belongs to the second refresh alone,
  // which still calls done.
  answer.mockClear();
  skins.refreshData(done);
  await game.step(1);
  expect([done.mock.calls.length, answer.mock.calls.length]).toEqual([2, 0]);
});
