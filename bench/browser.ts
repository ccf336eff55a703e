import { type Benchmark, median, ratioOf } from '../tools/benchmark.ts';
import { withBenchPage } from './support/open-page.ts';

// The benchmarks that need a browser. The measurements are taken in `page/main.ts`.

/** Milliseconds from which browsers report a task as long, because users notice it. */
const HITCH = 50;
/** How many of the slowest popups are opened again in a fresh page: other programs can delay any single frame. */
const SUSPECTS = 12;

const { lobbyDrawCalls, room, popups } = await withBenchPage(async (open) => {
  const first = await open();
  const lobbyDrawCalls = await first.evaluate(() => window.bench.lobbyDrawCalls());
  const survey = await first.evaluate(() => window.bench.timePopups());
  await first.close();

  const second = await open();
  const suspects = new Map(survey.slice(0, SUSPECTS));
  const again = await second.evaluate((names) => window.bench.timePopups(names), [...suspects.keys()]);
  const popups = [...again.map(([name, time]) => ({ name, time: Math.min(time, suspects.get(name)!) }))].sort(
    (a, b) => b.time - a.time,
  );
  return { lobbyDrawCalls, popups, room: await second.evaluate(() => window.bench.measureRoom()) };
});

const heaviest = popups[0]!;
const scriptTime = median(room.rounds.map(({ script }) => script));

export default [
  {
    name: 'the fullest moment of a real room with drawing, in the browser, against the bare renderer',
    measure: () => ratioOf(room.rounds),
    unit: 'times',
    aim: 3,
  },
  {
    name: 'the busiest frame of that moment, also when it is frozen',
    measure: () => Math.max(room.frozenDrawCalls, ...room.rounds.map(({ drawCalls }) => drawCalls)),
    unit: 'draw calls',
    aim: 59,
  },
  {
    name: "the busiest frame of a veteran's lobby",
    measure: () => lobbyDrawCalls,
    unit: 'draw calls',
    aim: 59,
  },
  {
    name: 'the longest frame in the first opening of the heaviest popup',
    measure: () => ({
      value: heaviest.time,
      detail: `${heaviest.name}, as long as the script of ${(heaviest.time / scriptTime).toFixed(0)} frames of that moment`,
    }),
    unit: 'ms',
    aim: HITCH,
  },
] satisfies Benchmark[];
