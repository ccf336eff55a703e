/*
 * Launches scenes in a running game and records when feature installers run, and what happens when
 * loading one fails. Both tests replace the real features through `features.install`, which also
 * empties the cache of loaded installers.
 */
import { expect, test, vi } from 'vitest';
import { Component, type Node, stage } from '#engine';
import { features, launchScene } from '#framework';
import { useEmptyScenes } from '../../test/empty-scenes.tsx';
import { play } from '../../test/play.ts';

test('a scene waits for its features, which are installed before it loads, each time', async () => {
  const game = await play();
  const log: string[] = [];
  class Room extends Component {
    override onLoad() {
      log.push('onLoad');
    }
  }
  useEmptyScenes(['GameScene', 'HomeScene'], Room);
  // The delay makes the first launch wait; otherwise `onLoad` could not show that it comes after
  // the installer.
  const slowFile = async () => {
    await new Promise((done) => setTimeout(done, 20));
    return { default: (scene: Node) => log.push(scene.name) };
  };
  features.install([{ start: () => log.push('start') }, { scenes: { GameScene: slowFile } }]);
  for (const name of ['GameScene', 'HomeScene', 'GameScene'] as const) {
    launchScene(name);
    await game.step();
  }
  // "HomeScene" has no installer, so it adds a lone "onLoad". The second "GameScene" runs its
  // cached installer again on the new scene.
  expect(log).toEqual(['start', 'GameScene', 'onLoad', 'onLoad', 'GameScene', 'onLoad']);
});

test('a scene whose feature fails to load does not start, and can be retried', async () => {
  const game = await play();
  useEmptyScenes(['GameScene']);
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Only the first call rejects. A failure is not cached, so the second launch asks for the file
  // again.
  const file = vi.fn(async () => ({ default: () => {} })).mockRejectedValueOnce('offline');
  features.install([{ scenes: { GameScene: file } }]);
  const results: unknown[] = [];
  for (let attempt = 0; attempt < 2; attempt++) {
    launchScene('GameScene', (launched) => results.push([launched, stage.scene?.name]));
    await game.step();
  }
  errors.mockRestore();
  expect(results).toEqual([
    [false, undefined],
    [true, 'GameScene'],
  ]);
});
