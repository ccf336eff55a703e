/*
 * Tests the test driver itself: taps, reading, waiting, and the simulated servers, all in virtual
 * time. The first test puts a small scene on the stage and lets a tap start a 90-second timer. The
 * second sends HTTP requests and opens sockets, collects what each reports in `heard`, and
 * compares the whole sequence, so the order of events counts as well.
 */
import { expect, test } from 'vitest';
import { build, type HttpOutcome, Label, stage, world } from '#engine';
import { play } from './play.ts';

test('a player reads and taps, and time passes only as told', async () => {
  const game = await play();
  const begun = world.now();
  let label!: Label;
  stage.showScene(
    build(
      <node name="scene">
        <node
          name="button"
          width={200}
          height={80}
          x={300}
          click={() => label.after(90, () => (label.string = '到了'))}
        >
          <Label string="出发" ref={(it) => (label = it)} />
        </node>
      </node>,
    ),
  );
  expect(game.texts()).toEqual(['出发']);
  game.tap('出发');
  // The limit is raised to 100 seconds because the default of 60 would end before the 90-second
  // timer.
  await game.until(() => game.texts().includes('到了'), 100);
  expect((world.now() - begun) / 1000).toBeCloseTo(90, 0);
  // The old text is gone, so the tap fails, and its error must quote what the screen says now.
  expect(() => game.tap('出发')).toThrow('到了');
  await expect(game.until(() => false, 1)).rejects.toThrow('到了');
});

test('servers answer in virtual time, or not at all', async () => {
  const answers: Record<string, HttpOutcome> = {
    '/good': { status: 200, body: 'yes' },
    '/silent': 'timeout',
  };
  const game = await play({
    servers: {
      // A URL without an entry counts as offline, as `/nowhere` does.
      answer: ({ url }) => answers[url] ?? 'offline',
      accept(url, client) {
        if (url === '/room') client.onmessage = (frame) => client.send(frame);
        else client.close();
      },
    },
  });
  const heard: string[] = [];
  for (const url of ['/good', '/silent', '/nowhere']) {
    const sent = world.now();
    world.post({ url, headers: {}, timeout: 10_000 }, (outcome) => {
      const seconds = Math.round((world.now() - sent) / 1000);
      heard.push(`${url} after ${seconds} s: ${typeof outcome === 'string' ? outcome : outcome.body}`);
    });
  }
  for (const url of ['/room', '/full']) {
    const socket = world.openSocket(url);
    socket.onopen = () => socket.send(Uint8Array.of(7).buffer);
    socket.onmessage = (frame) => {
      heard.push(`${url} says ${new Uint8Array(frame)}`);
      socket.close();
    };
    socket.onerror = () => heard.push(`${url} fails`);
    socket.onclose = () => heard.push(`${url} closed`);
  }
  // One second more than the 10-second timeout, so that `/silent` is reported too.
  await game.step(11);
  expect(heard).toEqual([
    '/full fails',
    '/full closed',
    '/good after 0 s: yes',
    '/nowhere after 0 s: offline',
    '/room says 7',
    '/room closed',
    '/silent after 10 s: timeout',
  ]);
});
