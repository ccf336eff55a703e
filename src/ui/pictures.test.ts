/*
 * Compares the picture files and lists on disk with the catalogue, and then the names used in the
 * screens' source text with that catalogue.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join, parse } from 'node:path';
import { expect, test } from 'vitest';
import { pictureEntries } from '../../tools/emoji.js';
import { catalogue } from './pictures.ts';

const emoji = pictureEntries('emoji.json');
const root = join(import.meta.dirname, '../..');
const filesIn = (folder: string) => readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' });

test('every picture has a unique name and an existing file', () => {
  const drawings = filesIn('assets/pictures').filter((file) => /\.(svg|webp)$/.test(file));
  const names = [...drawings.map((file) => parse(file).name.split('@')[0]), ...emoji.map(([name]) => name)];
  expect(names.filter((name, index) => names.indexOf(name) !== index)).toEqual([]);

  const files = join(root, 'node_modules/@lobehub/fluent-emoji-3d/assets');
  const missing = emoji.filter(([, code]) => !existsSync(join(files, `${code}.webp`)));
  expect(missing).toEqual([]);
  // A border gets a slice only if a drawing has its name and both of its numbers are above zero.
  expect(pictureEntries('borders.json').filter(([name]) => !catalogue[name]?.slice)).toEqual([]);
});

test('screens refer only to pictures that exist', () => {
  // Finds only names written as plain attributes, such as icon="icon-gift". Names in braces are
  // not checked.
  const unknown = filesIn('src')
    .filter((file) => /(?<!\.test)\.tsx$/.test(file))
    .flatMap((file) =>
      Array.from(
        readFileSync(join(root, 'src', file), 'utf8').matchAll(/\b(?:picture|icon)="([^"]+)"/g),
        ([, name = '']) => ({ file, name }),
      ),
    )
    .filter(({ name }) => !(name in catalogue) && name !== 'white');
  expect(unknown).toEqual([]);
});
