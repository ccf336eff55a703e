import { spawnSync } from 'node:child_process';
import { readdirSync } from 'node:fs';
import { basename, join } from 'node:path';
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
      output: {
        entryFileNames: '[name].js',
        // Else the packages could come to lie in a benchmark, and all others would begin with it.
        codeSplitting: { groups: [{ name: 'packages', test: /node_modules/ }] },
      },
    },
  },
});
// Each in a program of its own: what has run before changes how quickly the rest does.
for (const name of names) {
  spawnSync(process.execPath, [join(root, 'tools/run-benchmark.js'), outDir, name], { stdio: 'inherit' });
}
