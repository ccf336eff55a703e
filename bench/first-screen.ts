import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { build, type Manifest } from 'vite';
import type { Benchmark } from '../tools/benchmark.ts';

/** The screens that a player sees first; they are fetched apart from the program's start. */
const FIRST_SCREENS = ['LoginScene'];

/** Builds the game as it is shipped, and adds up the scripts that a browser fetches before the first screen shows. */
async function sizeOfFirstScreen(): Promise<number> {
  const outDir = mkdtempSync(join(tmpdir(), 'game-build-'));
  await build({ logLevel: 'error', build: { outDir, manifest: true } });
  const read = (file: string) => readFileSync(join(outDir, file));
  const manifest: Manifest = JSON.parse(read('.vite/manifest.json').toString());

  const needed = new Set<string>();
  const need = (key: string) => {
    if (needed.has(key)) return;
    needed.add(key);
    manifest[key]?.imports?.forEach(need);
  };
  need('index.html');
  Object.keys(manifest)
    .filter((key) => FIRST_SCREENS.some((name) => key.endsWith(`/${name}.tsx`)))
    .forEach(need);
  const bytes = [...needed].map((key) => gzipSync(read((manifest[key] as { file: string }).file)).length);
  rmSync(outDir, { recursive: true });
  return bytes.reduce((sum, size) => sum + size) / 1024;
}

export default [
  {
    name: 'the script that the first screen needs, compressed',
    measure: sizeOfFirstScreen,
    unit: 'KB',
    aim: 350,
  },
] satisfies Benchmark[];
