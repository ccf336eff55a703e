/*
 * Opens the error log the way a tester does, by tapping the version on the login screen, then
 * checks its entries, its limits and its closing. Errors go through `trycatch`, so the path over
 * the bus is covered too.
 */
import { expect, test, vi } from 'vitest';
import { Node, stage } from '#engine';
import { gx, trycatch } from '#framework';
import { expectError } from '../../../test/faults.ts';
import { play } from '../../../test/play.ts';
import type { DebugLogView } from './DebugLogView.tsx';

const SEPARATOR = '==========try catch error==========';

/**
 * Replaces the stack with the message, so that the logged text has no file paths and can be
 * compared exactly.
 */
function fail(message: string) {
  trycatch(() => {
    const error = new Error(message);
    error.stack = message;
    throw error;
  });
}

test('five quick taps on the version open the error log, which stays until closed and masks secrets', async () => {
  expectError(/lost|the token/);
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  const game = await play();
  gx.SceneManager.loadScene('LoginScene');
  const version = await game.until(() => game.find('VersionLabel'));
  await game.step(1);
  // The pause of 1.5 seconds breaks the series after three taps. The four that follow aren't
  // enough; the next one is the fifth.
  for (const pause of [0.1, 0.1, 1.5, 0.1, 0.1, 0.1, 0.1]) {
    game.tap(version);
    await game.step(pause);
  }
  expect(game.find('DebugLogView')).toBeUndefined();
  game.tap(version);
  const view = (await game.until(() => game.find('DebugLogView'))).getScript<DebugLogView>()!;
  stage.showScene(new Node('HomeScene'));
  const shown = () => game.texts().filter((text) => !['错误日志', '清空'].includes(text));

  for (const error of ['lost', 'lost', 'the token eyJhbGciOiJIUzI1NiIsInR5cCI6IkpXVCJ9 is bad']) fail(error);
  // "lost" appears twice because the separator between them makes the repeats non-consecutive.
  expect(shown()).toEqual([SEPARATOR, 'lost', SEPARATOR, 'lost', SEPARATOR, 'the token … is bad']);
  view.onClear();
  view.log('a', 'a', { b: 1 }, 'a');
  expect(shown()).toEqual(['a', '{"b":1}', 'a']);
  // Entries with two-digit numbers have 900 characters, so 11 of them (9900) fit into the limit of
  // 10,000.
  for (let i = 0; i < 100; i++) view.log(`${i} `.repeat(300));
  expect(view.listText.children.length).toBeLessThan(12);

  await game.press('DebugLogView/close');
  expect(game.find('DebugLogView')).toBeUndefined();
});
