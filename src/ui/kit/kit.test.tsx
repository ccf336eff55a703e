/*
 * Exercises the countdown, the popup frame and the side of the close button in a simulated game.
 * Each test starts its own game, acts through taps or direct calls, and steps time forward before
 * it compares the texts or the recorded events.
 */
import { expect, test } from 'vitest';
import { build, type Element, stage } from '#engine';
import { CLOSE } from '#framework';
import { lookLike } from '#src/dev/hosts.ts';
import { play } from '../../../test/play.ts';
import { arriveInLobby } from '../../../test/session.ts';
import { CornerFix } from '../behaviours/corner-fix.ts';
import { Countdown } from './countdown.ts';
import { PopupFrame } from './frame.tsx';

const show = (scene: Element) => stage.showScene(build(scene));

test('a countdown ends once, and a new one replaces the old', async () => {
  const game = await play();
  let countdown!: Countdown;
  show(<Countdown ref={(it) => (countdown = it)} />);
  const ends: string[] = [];
  countdown.countDown(2, () => ends.push('first'));
  await game.step(1);
  // Replaces the first countdown a second before its end, so "first" must not be pushed. 3661
  // seconds show as 01:01:01.
  countdown.countDown(3600 + 61, () => ends.push('second'));
  expect(countdown.string).toBe('01:01:01');
  // The game was hidden: no frame ran, but the clock did.
  game.world.advance(3600 * 1000);
  // 3661 - 3600 - 0.2 leaves 60.8 seconds, which are shown rounded up.
  await game.step(0.2);
  expect(countdown.string).toBe('00:01:01');
  await game.step(70);
  expect(ends).toEqual(['second']);
});

test.each([
  { showsZero: false, shown: ['2', '1', 'ended', 'ended'] },
  { showsZero: true, shown: ['2', '1', '0', 'ended'] },
])('a countdown with showsZero $showsZero goes through $shown', async ({ showsZero, shown }) => {
  const game = await play();
  let countdown!: Countdown;
  show(<Countdown ref={(it) => (countdown = it)} write={String} />);
  countdown.countDown(2, () => (countdown.string = 'ended'), { showsZero });
  // The half second puts each sample between two changes: 1.5 seconds left show as 2, and 0.5 as
  // 1. With `showsZero` the end comes a second later.
  await game.step(0.5);
  for (const text of shown) {
    expect(countdown.string).toBe(text);
    await game.step(1);
  }
});

test('a popup frame reports a tab change once, and closes its screen', async () => {
  const game = await play();
  const events: unknown[] = [];
  show(
    <PopupFrame
      title="排行榜"
      width={700}
      height={500}
      tabs={['今日', '昨日']}
      onTab={(page) => events.push(page)}
    />,
  );
  stage.scene?.on(CLOSE, () => events.push('closed'));
  // The second tap on the same tab selects nothing new, so it must add no event.
  for (const target of ['昨日', '昨日', '今日', 'close']) {
    game.tap(target);
    await game.step(0.1);
  }
  expect(events).toEqual([1, 0, 'closed']);
});

test("a close button changes sides where the host's own buttons would cover it, also in a cached popup", async () => {
  const { game } = await arriveInLobby({ prepare: () => lookLike('wechat') });
  // The first round closes the popup again, so that the second one gets it from the cache.
  for (let opening = 1; opening <= 2; opening++) {
    await game.press('ShopButton');
    const close = game.find('ShopPop')!.getComponentsBelow(CornerFix)[0]!.node;
    expect(close.worldBox.x).toBeLessThan(-500);
    await game.press(close);
  }
});
