/**
 * What a file in `bench/` exports, as a list. Its numbers are ratios of two things measured in one run, or sizes, so that
 * they mean the same on every machine.
 *
 * ```ts
 * export default [
 *   { name: 'reading a message, against reading its bytes by hand', run: readMessage, against: readBytes, aim: 2 },
 * ] satisfies Benchmark[];
 * ```
 */
export type Benchmark = Comparison | Measurement;

/** How many times as long one thing takes as another. */
interface Comparison {
  name: string;
  run(): void;
  against(): void;
  /** The result should not be higher. */
  aim: number;
}

/** Anything else that is a number. */
interface Measurement {
  name: string;
  measure(): number | Promise<number>;
  unit: string;
  aim: number;
}

/** Milliseconds for which each side runs before it counts, and then in each round. */
const WARM_UP = 200;
const ROUND = 4;
const ROUNDS = 150;

export async function resultOf(benchmark: Benchmark): Promise<{ value: number; unit: string }> {
  if ('measure' in benchmark) return { value: await benchmark.measure(), unit: benchmark.unit };
  const own = { work: benchmark.run, count: repetitions(benchmark.run), best: Number.POSITIVE_INFINITY };
  const other = { work: benchmark.against, count: repetitions(benchmark.against), best: own.best };
  // In turns, and by the quickest round: the others tell what else the machine was doing.
  for (let round = 0; round < ROUNDS; round++) {
    for (const side of [own, other]) side.best = Math.min(side.best, timeOf(side.work, side.count));
  }
  return { value: own.best / other.best, unit: 'times' };
}

/** How often a thing must be done to fill a round. */
function repetitions(work: () => void) {
  let count = 0;
  for (const end = performance.now() + WARM_UP; performance.now() < end; count++) work();
  return Math.ceil((count * ROUND) / WARM_UP);
}

/** Milliseconds for one of so many repetitions. */
function timeOf(work: () => void, count: number) {
  const begun = performance.now();
  for (let i = 0; i < count; i++) work();
  return (performance.now() - begun) / count;
}
