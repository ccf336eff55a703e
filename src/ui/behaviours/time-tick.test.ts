import { expect, test } from 'vitest';
import { bus, GAME_SHOW, Node, stage } from '#engine';
import { dateOf } from '#framework';
import { envelope, LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import { TIME_TICK, TimeTick } from './time-tick.ts';

test('the ticker keeps the server’s time over slow frames, a pause and a lost network', async () => {
  const noon = dateOf('2025-03-07 12:00:00').getTime() / 1000;
  const server = new LocalServer();
  const beat = () => envelope({ code: 200, data: { timestamp: noon } });
  server.intercept('HttpHeartBeat', beat);
  const game = await play({ servers: server });
  const node = stage.root.addChild(new Node());
  const ticks: number[] = [];
  node.on(TIME_TICK, ({ detail }) => ticks.push(detail));
  const ticker = node.addComponent(TimeTick);
  const passed = () => [ticker.timestamp - noon, ...ticks.splice(0)];

  expect(ticker.timestamp).toBe(-1);
  await game.until(() => ticker.timestamp > 0);
  expect(passed()).toEqual([0, 0]);
  await game.step(2.1);
  expect(passed()).toEqual([2, 1, 1]);
  expect([ticker.time, ticker.setFormat('yyyy.MM.dd').time]).toEqual([noon + 2, '2025.03.07']);
  expect([ticker.equalTime('11:59:57'), ticker.equalTime('2025-03-08 12:00:00')]).toEqual([5, 2 - 86_400]);

  // One frame, after 2.5 seconds without any.
  game.world.advance(2500);
  await game.step();
  expect(passed()).toEqual([4, 2]);

  game.world.advance(600_000);
  server.intercept('HttpHeartBeat', () => 'offline');
  bus.emits(GAME_SHOW);
  await game.step(0.1);
  expect(passed()).toEqual([604, 600]);

  server.intercept('HttpHeartBeat', beat);
  bus.emits(GAME_SHOW);
  await game.step(0.1);
  expect(passed()).toEqual([0, 0]);
});
