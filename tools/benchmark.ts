/**
 * What a file in `bench/` exports, as a list. Where possible, a result is a count or a ratio of two times from one run,
 * so that it means the same on every machine.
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

/** Any other figure. */
interface Measurement {
  name: string;
  measure(): number | Figure | Promise<number | Figure>;
  unit: string;
  aim: number;
}

/** A result with a remark that is printed after it. */
interface Figure {
  value: number;
  detail?: string;
}

/** Milliseconds that each side runs to warm up, and then in each round. */
const WARM_UP = 200;
const ROUND = 4;
const ROUNDS = 150;

export async function resultOf(benchmark: Benchmark): Promise<Figure & { unit: string }> {
  if ('measure' in benchmark) {
    const result = await benchmark.measure();
    return { ...(typeof result === 'number' ? { value: result } : result), unit: benchmark.unit };
  }
  const own = { work: benchmark.run, count: repetitions(benchmark.run), best: Number.POSITIVE_INFINITY };
  const other = { work: benchmark.against, count: repetitions(benchmark.against), best: own.best };
  // The sides alternate, and the fastest round counts: it is the least disturbed by other programs.
  for (let round = 0; round < ROUNDS; round++) {
    for (const side of [own, other]) side.best = Math.min(side.best, timeOf(side.work, side.count));
  }
  return { value: own.best / other.best, unit: 'times' };
}

/** How many repetitions fill a round. */
function repetitions(work: () => void) {
  let count = 0;
  for (const end = performance.now() + WARM_UP; performance.now() < end; count++) work();
  return Math.ceil((count * ROUND) / WARM_UP);
}

/** The mean time of one repetition, in milliseconds. */
export function timeOf(work: () => void, count = 1) {
  const begun = performance.now();
  for (let i = 0; i < count; i++) work();
  return (performance.now() - begun) / count;
}

export const median = (values: number[]) => [...values].sort((a, b) => a - b)[values.length >> 1]!;

/** Compares two times that were taken in alternating rounds, by the median of the rounds' ratios. */
export function ratioOf(rounds: { own: number; bare: number }[]): Figure {
  const time = (side: 'own' | 'bare') => `${median(rounds.map((round) => round[side])).toPrecision(3)} ms`;
  return {
    value: median(rounds.map(({ own, bare }) => own / bare)),
    detail: `${time('own')} against ${time('bare')}`,
  };
}
