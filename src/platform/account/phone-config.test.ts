/*
 * Changes the phone credit from either side, as an item count or as a progress reply, and compares
 * both counts and the events after each change.
 */
import { expect, test } from 'vitest';
import { haveAccount } from '../../../test/account.ts';
import { envelope, LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import { EVENT_PHONECHARGE_CHANGE } from './events.ts';

test('phone credit stays in sync with its item, and every increase emits one event', async () => {
  const server = new LocalServer();
  const game = await play({ servers: server });
  const account = haveAccount();
  const { phoneConfig, propsConfig } = account;
  const emitted: number[][] = [];
  const counts = () => [phoneConfig.fragmentNum, propsConfig.getPropById(3).propNum];
  account.on(EVENT_PHONECHARGE_CHANGE, () => emitted.push(counts()));
  const have = async (way: 'item' | 'progress', propNum: number) => {
    const progress = { fragmentNum: propNum, isFirst: true };
    server.intercept('GetPhChargeProgress', () => envelope({ code: 200, data: progress }));
    if (way === 'item') account.onPropsChange([{ propId: 3, propNum }]);
    else phoneConfig.refreshData();
    await game.step(0.1);
    // `splice` also empties the list, so each result holds only its own events.
    return [counts(), emitted.splice(0)];
  };
  propsConfig.initConfigData({ prop: [{ propId: 3, name: '话费', icon: '', propNum: 0 }] });
  propsConfig.initPropsNum([{ propId: 3, propNum: 20 }]);

  // The item already has 20, but the phone count still starts at 0, so this counts as an increase.
  expect(await have('progress', 20)).toEqual([[20, 20], [[20, 20]]]);
  expect(await have('progress', 35)).toEqual([[35, 35], [[35, 35]]]);
  expect(propsConfig.getPropById(3).propNumAdd).toBe(15);
  expect(await have('item', 40)).toEqual([[40, 40], [[40, 40]]]);
  expect(await have('progress', 40)).toEqual([[40, 40], []]);
  // The repeated 40 was not applied to the item again, which would have made this 0; it is still
  // 40 - 35.
  expect(propsConfig.getPropById(3).propNumAdd).toBe(5);
  // A decrease updates both counts silently.
  expect(await have('item', 0)).toEqual([[0, 0], []]);
  expect([phoneConfig.isFirst, phoneConfig.isSumFirst]).toEqual([true, false]);
});
