import { readdirSync } from 'node:fs';
import { basename, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { installPackages, root } from './setup.js';

/**
 * Runs the benchmarks in `bench/`, or those whose names are given: `npm run bench nodes`. They are bundled first, as the
 * game is, since the code runs slower in the form that tests use.
 */
if (!installPackages()) process.exit(1);
const { build } = await import('vite');
const wanted = process.argv.slice(2);
const names = readdirSync(join(root, 'bench'))
  .map((file) => basename(file, '.ts'))
  .filter((name) => !wanted.length || wanted.includes(name));

const outDir = join(root, '.cache/bench');
await build({
  root,
  logLevel: 'error',
  ssr: { noExternal: true, external: ['vite', 'playwright-core'] },
  build: {
    ssr: true,
    outDir,
    emptyOutDir: true,
    rollupOptions: {
      input: {
        headless: join(root, 'test/headless.ts'),
        benchmark: join(root, 'tools/benchmark.ts'),
        ...Object.fromEntries(names.map((name) => [name, join(root, `bench/${name}.ts`)])),
      },
      output: { entryFileNames: '[name].js' },
    },
  },
});
const load = (name) => import(pathToFileURL(join(outDir, `${name}.js`)).href);

await load('headless');
const { resultOf } = await load('benchmark');
for (const name of names) {
  for (const benchmark of (await load(name)).default) {
    const { value, unit } = await resultOf(benchmark);
    const mark = value <= benchmark.aim ? '✓' : '✗';
    console.log(`${mark} ${benchmark.name}: ${value.toPrecision(3)} ${unit} (aim: at most ${benchmark.aim})`);
  }
}
process.exit();
