/*
 * Checks the kit's moving parts, the wheel, the ring, the digit columns and the news line, by
 * where they stop and what they report. `show` builds a component into a fresh scene, and
 * `answered` scripts the reply to its next request where it needs one. The tests then step time on
 * until the motion ends and compare the final state with the events recorded on the way.
 */
import { beforeEach, expect, test } from 'vitest';
import { build, type Component, type ComponentClass, type Element, Node, stage } from '#engine';
import { type HttpLink, Linker } from '#framework';
import { envelope, LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import { MultiNumScroller } from './multi-num-scroller.tsx';
import { EventHorseLamp, NewsLine, type NewsMessage } from './news-line.tsx';
import { PrizeRing, ringPlaces } from './prize-ring.tsx';
import { PrizeWheel, Wheel } from './prize-wheel.tsx';

let game: Awaited<ReturnType<typeof play>>;
let server: LocalServer;
beforeEach(async () => {
  server = new LocalServer();
  game = await play({ servers: server });
  stage.showScene(new Node('scene'));
});

const show = <C extends Component>(type: ComponentClass<C>, element: Element) =>
  stage.scene!.addChild(build(element)).getComponent(type)!;

/** A request with a scripted outcome; any endpoint will do. */
function answered<Reply>(outcome: Reply | 'offline') {
  server.intercept('HttpHeartBeat', () =>
    outcome === 'offline' ? 'offline' : envelope({ code: 200, data: outcome }),
  );
  // The cast replaces the endpoint's own reply type with that of the scripted outcome.
  return Linker('HttpHeartBeat') as unknown as HttpLink<Reply>;
}

test('a wheel stops on the drawn sector in every draw, and also stops without a result', async () => {
  const wheel = show(Wheel, <PrizeWheel sectors={[...'abcdefg'].map((text) => ({ text }))} />);
  const heightOf = (index: number) => game.find(`sector-${index}`)!.toWorld({ x: 0, y: 0 }).y;
  // Finds the winner from the actual positions on the screen, independently of `wheel.index`: the
  // sector whose origin is highest in the world.
  const topSector = () => [0, 1, 2, 3, 4, 5, 6].sort((a, b) => heightOf(b) - heightOf(a))[0];
  for (const outcome of [
    { cell: 2 },
    { cell: 2 },
    'offline',
    { cell: 0 },
    { cell: -1 },
    { cell: 6 },
  ] as const) {
    const ends: unknown[] = [];
    const draw = () =>
      wheel.draw(
        answered<{ cell: number }>(outcome),
        ({ cell }) => cell,
        (reply) => ends.push(reply),
      );
    // The wheel is already spinning at the second call, which must be refused and add no end of
    // its own.
    expect([draw(), draw()]).toEqual([true, false]);
    await game.until(() => !wheel.isSpinning, 6);
    const isWon = outcome !== 'offline' && outcome.cell >= 0;
    // A failed request still ends the draw, with undefined. A cell of -1 delivers its reply, but
    // like a failure it leaves the highlight off.
    expect([ends, wheel.highlight.node.active]).toEqual([
      [outcome === 'offline' ? undefined : outcome],
      isWon,
    ]);
    // Cell 2 is drawn twice in a row, so a draw must also work when the wheel already rests on the
    // target.
    if (isWon) expect([topSector(), wheel.index]).toEqual([outcome.cell, outcome.cell]);
  }
});

test('a ring lights its cells in order, after a long wait and in a given rhythm', async () => {
  const lit: number[] = [];
  const ring: PrizeRing = show(
    PrizeRing,
    <PrizeRing laps={0} onLight={(cell, isLit) => isLit && lit.push(ring.node.children.indexOf(cell))}>
      {ringPlaces(3, 3, 100).map((place) => (
        <node width={90} height={90} {...place} />
      ))}
    </PrizeRing>,
  );
  ring.spin();
  await game.step(3);
  ring.stopOn(5);
  await game.until(() => !ring.isSpinning, 5);
  // The border of a 3 by 3 grid has 8 cells. Lighting must start at cell 0 and go round without a
  // gap or a repeat, through the wait and the stop alike.
  expect(lit).toEqual(lit.map((_, step) => step % 8));
  expect(lit.at(-1)).toBe(5);

  // Steps shorter than a frame keep their pace.
  ring.step(Array(40 + ring.stepsTo(2)).fill(0.01));
  // From cell 5 to cell 2 it is 5 steps, and the 40 more are five full rounds. 45 steps of 0.01
  // seconds take 0.45, so they fit into this half second only if one frame can make several steps.
  await game.step(0.5);
  expect([ring.isSpinning, lit.at(-1)]).toEqual([false, 2]);
});

test.each([30, 144])('digit columns land on the number in the same time at %i frames a second', (rate) => {
  const counter = show(MultiNumScroller, <MultiNumScroller />);
  const shown = () => counter.nums.map(({ position }) => position % 10);
  const times: number[] = [];
  let time = 0;
  const finish = () => {
    // Steps the stage by hand to control the frame rate; the limit of 60 seconds ends the loop if
    // the columns never stop.
    for (; counter.isScrolling && time < 60; time += 1 / rate) stage.step(1 / rate);
  };
  counter.setCallback(() => times.push(time)).scrollTo(52, () => times.push(time));
  finish();
  // The columns run from the lowest digit up, so 52 reads as 2, 5 and leading zeros.
  expect(shown()).toEqual([2, 5, 0, 0]);
  // Both callbacks have run, about 4 and 6 seconds after the start. Rounding absorbs the
  // differences that the length of a frame makes.
  expect(times.map((seconds) => seconds.toFixed(0))).toEqual(['4', '6']);

  counter.rollTo(7, () => times.push(time));
  counter.continueTo(908_141);
  finish();
  // The new target takes over from the roll to 7, whose callback must not run: the count of times
  // stays at 2. Six digits also need more columns than the four before.
  expect([shown(), times.length]).toEqual([[1, 4, 1, 8, 0, 9], 2]);
  expect(() => counter.show(Number.NaN)).toThrow('NaN');
});

/** Shows a news line whose polls get these replies, and then empty ones. */
function showNews(byPriority: boolean, ...replies: NewsMessage[][]) {
  // Each call takes the next scripted reply, and an empty list once they have run out.
  const link = () => answered({ messages: replies.shift() ?? [] });
  const lamp = show(EventHorseLamp, <NewsLine link={link} byPriority={byPriority} />);
  const played: string[] = [];
  let lastX = Number.NEGATIVE_INFINITY;
  lamp.every(0, () => {
    const { node, string } = lamp.horseLampLabel;
    // The text moves to the left, so a jump to the right means that another pass has begun.
    if (string && node.x > lastX) played.push(string);
    if (string) lastX = node.x;
  });
  return { played, line: lamp.horseLampNode };
}

test('a news line repeats its messages, finishes them after an empty poll, and then hides', async () => {
  const { played, line } = showNews(false, [
    { content: 'A', playTime: 11 },
    { content: 'B', playTime: 1 },
  ]);
  await game.step(61);
  expect(line.active).toBe(true);
  await game.until(() => !line.active, 20);
  // Each message plays as often as its `playTime` says: A eleven times, then B once.
  expect(played.join('')).toBe('AAAAAAAAAAAB');
});

test('a news line with priorities plays urgent messages first, and an empty poll hides it immediately', async () => {
  // 30 messages with 5 plays each are 150 passes, enough to keep the line busy up to the last
  // poll.
  const low = Array(30).fill({ content: 'l', type: 10, playTime: 5 });
  const { played, line } = showNews(
    true,
    [...low, { content: 'A', type: 11 }],
    [
      { content: 'C', type: 4 },
      { content: 'B', type: 3 },
    ],
  );
  await game.step(119);
  // Type 11 goes before type 10. The second poll's types 3 and 4 then cut in, in that order and
  // not in the order of the reply, and the waiting messages go on after them.
  expect(played.join('')).toMatch(/^Al+BCl+$/);
  expect(line.active).toBe(true);
  await game.step(2);
  // The line was still playing two seconds ago, so it hides without finishing its remaining
  // passes.
  expect(line.active).toBe(false);
});
