import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { readdirSync } from 'node:fs';
import { basename, join } from 'node:path';
import { installPackages, root } from './setup.js';

/**
 * Runs the benchmarks in `bench/`, or the named ones: `npm run bench nodes`. They are bundled first, like the game,
 * because the modules that tests use run slower. It fails when a benchmark crashes; a missed aim is only marked.
 */
if (!installPackages()) process.exit(1);
const { build } = await import('vite');
const known = readdirSync(join(root, 'bench'))
  .filter((file) => file.endsWith('.ts'))
  .map((file) => basename(file, '.ts'));
const names = process.argv.length > 2 ? process.argv.slice(2) : known;
const unknown = names.filter((name) => !known.includes(name));
if (unknown.length) {
  console.error(`There is no benchmark "${unknown[0]}". Choose from: ${known.join(', ')}.`);
  process.exit(1);
}

const outDir = join(root, '.cache/bench');
await build({
  root,
  logLevel: 'error',
  ssr: { noExternal: true, external: ['vite', 'playwright-core'] },
  build: {
    ssr: true,
    ssrEmitAssets: true,
    outDir,
    emptyOutDir: true,
    rollupOptions: {
      input: {
        headless: join(root, 'test/headless.ts'),
        benchmark: join(root, 'tools/benchmark.ts'),
        ...Object.fromEntries(names.map((name) => [name, join(root, `bench/${name}.ts`)])),
      },
      output: {
        // `test/pictures.ts` finds the pictures' folder relative to its own file, so scripts go one folder deep.
        entryFileNames: 'scripts/[name].js',
        chunkFileNames: 'scripts/[name]-[hash].js',
        // Otherwise the packages may be bundled into one benchmark, which all the others would then run on import.
        codeSplitting: { groups: [{ name: 'packages', test: /node_modules/ }] },
      },
    },
  },
});

/** One process each: the code that has run before changes how the rest is optimised. */
async function run(name) {
  const runner = [join(root, 'tools/run-benchmark.js'), join(outDir, 'scripts'), name];
  const [status] = await once(spawn(process.execPath, runner, { cwd: root, stdio: 'inherit' }), 'exit');
  if (status === 0) return;
  console.error(`✗ The benchmark "${name}" has crashed.`);
  process.exitCode = 1;
}

/** These benchmarks measure counts and sizes, not times, so they can run in parallel. */
const UNTIMED = ['first-screen', 'long-play', 'trips'];
await Promise.all(names.filter((name) => UNTIMED.includes(name)).map(run));
for (const name of names.filter((name) => !UNTIMED.includes(name))) await run(name);
