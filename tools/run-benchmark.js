import { join } from 'node:path';
import { pathToFileURL } from 'node:url';

// Runs one of the benchmarks that bench.js has bundled, and prints its results.
const [folder, benchmark] = process.argv.slice(2);
const load = (name) => import(pathToFileURL(join(folder, `${name}.js`)).href);

// The game's logging would bury the results. An error that it catches and logs fails the run.
const { log, error } = console;
Object.assign(console, {
  log() {},
  warn() {},
  error(...parts) {
    error(...parts);
    process.exitCode = 1;
  },
});

await load('headless');
const { resultOf } = await load('benchmark');
for (const each of (await load(benchmark)).default) {
  const { value, unit, detail } = await resultOf(each);
  if (!Number.isFinite(value)) throw new Error(`"${each.name}" has measured ${value}.`);
  const mark = value <= each.aim ? '✓' : '✗';
  const figure = Number.isInteger(value) ? value : value.toPrecision(3);
  log(`${mark} ${each.name}: ${figure} ${unit} (aim: at most ${each.aim})${detail ? `; ${detail}` : ''}`);
}
process.exit();
