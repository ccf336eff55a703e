/*
 * Drives tickers and countdowns with a simulated clock and a local server whose heartbeat answers
 * are set by each test. The first test follows one ticker through irregular frames and repeated
 * synchronisation. The second shows that several users share one synchronised clock, which changes
 * to the device's date don't disturb.
 */
import { expect, test } from 'vitest';
import { bus, GAME_SHOW, Node, setWorld, stage } from '#engine';
import { dateOf, serverClock } from '#framework';
import { envelope, LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import { CountdownLabel } from '../kit/countdown.ts';
import { TIME_TICK, TimeTick } from './time-tick.ts';

test('the ticker keeps the server’s time across slow frames, a pause and a network failure', async () => {
  const noon = dateOf('2025-03-07 12:00:00').getTime() / 1000;
  const server = new LocalServer();
  const beat = () => envelope({ code: 200, data: { timestamp: noon } });
  server.intercept('HttpHeartBeat', beat);
  const game = await play({ servers: server });
  const node = stage.root.addChild(new Node());
  const ticks: number[] = [];
  node.on(TIME_TICK, ({ detail }) => ticks.push(detail));
  const ticker = node.addComponent(TimeTick);
  // Empties `ticks` as it reads them, so each call lists the ticker's progress since noon and then
  // only the ticks since the previous call.
  const passed = () => [ticker.timestamp - noon, ...ticks.splice(0)];

  expect(ticker.timestamp).toBe(-1);
  await game.until(() => ticker.timestamp > 0);
  expect(passed()).toEqual([0, 0]);
  await game.step(2.1);
  expect(passed()).toEqual([2, 1, 1]);
  expect([ticker.time, ticker.setFormat('yyyy.MM.dd').time]).toEqual([noon + 2, '2025.03.07']);
  // The ticker stands at 12:00:02, which is 5 seconds after the first time and a day less 2
  // seconds before the second.
  expect([ticker.equalTime('11:59:57'), ticker.equalTime('2025-03-08 12:00:00')]).toEqual([5, 2 - 86_400]);

  // A single frame after a gap of 2.5 seconds.
  game.world.advance(2500);
  await game.step();
  // The missed seconds come as one tick of 2, not as two ticks.
  expect(passed()).toEqual([4, 2]);

  game.world.advance(600_000);
  server.intercept('HttpHeartBeat', () => 'offline');
  bus.emits(GAME_SHOW);
  await game.step(0.1);
  // Without an answer the clock runs on from the last synchronisation, and the pause arrives as a
  // single tick.
  expect(passed()).toEqual([604, 600]);

  server.intercept('HttpHeartBeat', beat);
  bus.emits(GAME_SHOW);
  await game.step(0.1);
  // The server still says noon, so the clock goes back by some ten minutes. The tick reports 0,
  // never a negative number.
  expect(passed()).toEqual([0, 0]);
});

test('tickers and countdowns share one request, and ignore the device’s clock', async () => {
  const server = new LocalServer();
  const game = await play({ servers: server });
  const start = game.world.now;
  let requests = 0;
  server.intercept('HttpHeartBeat', () => {
    requests++;
    return envelope({ code: 200, data: { timestamp: Math.floor(game.world.now / 1000) } });
  });
  // Shifts the time that the game reads, while `game.world.now` remains the true time behind the
  // server's answers.
  const setDeviceAhead = (days: number) => setWorld({ now: () => game.world.now + days * 86_400_000 });
  const addTicker = () => stage.root.addChild(new Node()).addComponent(TimeTick);

  setDeviceAhead(9);
  const tickers = [addTicker(), addTicker()];
  const label = stage.root.addChild(new Node()).addComponent(CountdownLabel);
  let ends = 0;
  label.countTo('2025-01-17 15:00:30', () => ends++);
  await game.step(1.5);
  // The clock is already synchronised, so this ticker sends no request and catches up with the
  // others at once.
  tickers.push(addTicker());
  setDeviceAhead(-9);
  await game.step(2);
  expect(tickers.map(({ timestamp }) => timestamp - Math.floor(start / 1000))).toEqual([3, 3, 3]);
  // 3.5 seconds have passed, hence 3 whole ones, even though the device's date jumped back 18 days
  // in between.
  expect([requests, serverClock.day, label.string, ends]).toEqual([1, '2025-01-15', '2天3小时', 0]);

  // A response in whole seconds doesn't set the clock back.
  const lead = serverClock.now - Math.floor(game.world.now);
  serverClock.sync();
  await game.step(0.2);
  expect(serverClock.now - Math.floor(game.world.now)).toBe(lead);

  label.countTo('12:00:06', () => ends++);
  expect(label.string).toBe('0分3秒');
  await game.step(4);
  expect([label.string, ends]).toEqual(['0分0秒', 1]);
});
