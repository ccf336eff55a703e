/*
 * Feeds the wheel successive states and checks the days shown together with the running number of
 * refresh events.
 */
import { expect, test } from 'vitest';
import { haveAccount } from '../../../test/account.ts';
import { play } from '../../../test/play.ts';
import { EVENT_REFRESH_PAYTURNTABLE } from './pay-turntable-config.ts';

const DAY = 86_400_000;

test('the wheel shows the days left, counting today until its spin is used', async () => {
  await play();
  const { payTurntableConfig: wheel } = haveAccount();
  let emitted = 0;
  wheel.on(EVENT_REFRESH_PAYTURNTABLE, () => emitted++);
  const stand = (remainingSec: number, isDrawed: boolean) => {
    wheel.initConfigData({ lottery: { remainingSec, isDrawed } });
    return [wheel.curDay, emitted];
  };
  expect(stand(0, false)).toEqual([0, 0]);
  expect(stand(3 * DAY, false)).toEqual([3, 1]);
  // Rounding down would give 2, but the shown 3 stays while today's spin is unused.
  expect(stand(3 * DAY - 1, false)).toEqual([3, 2]);
  expect(stand(3 * DAY - 1, true)).toEqual([2, 3]);
  // An identical state emits nothing.
  expect(stand(3 * DAY - 1, true)).toEqual([2, 3]);
});
