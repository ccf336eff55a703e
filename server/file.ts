import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import type { PlayerStore } from './players.ts';

/** Stores text in one file. Writes are atomic: after a crash the file holds either the old text or the new one. */
export function openFile(path: string): PlayerStore {
  return {
    location: path,
    read: () => (existsSync(path) ? readFileSync(path, 'utf8') : undefined),
    write(text) {
      mkdirSync(dirname(path), { recursive: true });
      writeFileSync(`${path}.new`, text, { flush: true });
      renameSync(`${path}.new`, path);
    },
  };
}
