import { join } from 'node:path';
import { pathToFileURL } from 'node:url';

// Runs one of the benchmarks that bench.js has bundled, and prints its results.
const [folder, benchmark] = process.argv.slice(2);
const load = (name) => import(pathToFileURL(join(folder, `${name}.js`)).href);

// What the game says meanwhile would hide the results.
const { log } = console;
Object.assign(console, { log() {}, warn() {} });

await load('headless');
const { resultOf } = await load('benchmark');
for (const each of (await load(benchmark)).default) {
  const { value, unit } = await resultOf(each);
  const mark = value <= each.aim ? '✓' : '✗';
  log(`${mark} ${each.name}: ${value.toPrecision(3)} ${unit} (aim: at most ${each.aim})`);
}
process.exit();
