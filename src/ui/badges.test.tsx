/*
 * Follows one red dot through changes to the badge types it is bound to, and to others. The raised
 * types are shared by the whole module, so they are cleared before each test.
 */
import { beforeEach, expect, test } from 'vitest';
import { build, stage } from '#engine';
import { play } from '../../test/play.ts';
import { NotifyBadge, notifyBadge, notifyClearAllBadge } from './badges.ts';

beforeEach(async () => {
  await play();
  notifyClearAllBadge();
});

test('a red dot is visible while one of its badge types is on', () => {
  // Raised before the dot exists, so the dot has to read the current state when it loads; no event
  // will tell it.
  notifyBadge('piggy', true);
  let dot!: NotifyBadge;
  stage.showScene(build(<NotifyBadge notifyTypes={['signin', 'piggy']} ref={(it) => (dot = it)} />));
  const shows = (type: string, isRaised: boolean | number) => {
    notifyBadge(type, isRaised);
    return dot.node.active;
  };
  expect(dot.node.active).toBe(true);
  expect(shows('signin', 5)).toBe(true);
  expect(shows('piggy', false)).toBe(true);
  expect(shows('signin', 0)).toBe(false);
  expect(shows('fund', true)).toBe(false);
  dot.bindNotifyTypes(['fund']);
  expect(dot.node.active).toBe(true);
  notifyClearAllBadge();
  expect(dot.node.active).toBe(false);
  // Binding to "fund" replaced the earlier list, so "signin" no longer has any effect.
  expect(shows('signin', true)).toBe(false);
  expect(shows('fund', true)).toBe(true);
});
