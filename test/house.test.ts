/*
 * Reads the text of the source files under `src` and `server`, finds their imports with regular
 * expressions and checks the resulting graph. The graph is built once while the module loads and
 * is shared by the tests, which only read it. The folder rule also counts type-only and dynamic
 * imports; the other tests follow just those with `isLoaded`. A target without an entry in the
 * graph, such as a package or a generated file, is a dead end for the walks.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, relative } from 'node:path';
import { expect, test } from 'vitest';
import packageFile from '../package.json' with { type: 'json' };

/** Each of these folders imports only from itself and from those listed before it. Features may import from all of them. */
const FLOORS = ['engine', 'framework', 'ui', 'platform', 'room'].map((folder) => `src/${folder}`);

interface Import {
  /** A file of the project, or the name of a package. */
  target: string;
  /** False for type-only and dynamic imports. */
  isLoaded: boolean;
}

const root = join(import.meta.dirname, '..');
const files = ['src', 'server'].flatMap((folder) =>
  readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.tsx?$/.test(file) && !/\.(test|gen)\.|\bsamples\.ts$/.test(file))
    .map((file) => join(folder, file)),
);
const imports = new Map(files.map((file) => [file, importsOf(file)]));

function importsOf(file: string): Import[] {
  const code = readFileSync(join(root, file), 'utf8');
  // The type group matches only directly after the keyword, so `import { type A, b } from
  // './c.ts'` counts as loaded. Specifiers must be in single quotes; a list of names may span
  // lines.
  const atTheTop = code.matchAll(/^(?:import|export)\s+(type\s)?(?:[^'";]*?\sfrom\s+)?'([^']+)'/gm);
  const inside = code.matchAll(/\bimport\(\s*'([^']+)'/g);
  return [
    ...[...atTheTop].map(([, type, name = '']) => ({ target: resolve(file, name), isLoaded: !type })),
    ...[...inside].map(([, name = '']) => ({ target: resolve(file, name), isLoaded: false })),
  ];
}

function resolve(file: string, name: string) {
  if (name.startsWith('.')) return join(dirname(file), name);
  for (const [alias, path] of Object.entries(packageFile.imports)) {
    const [start = '', end] = alias.split('*');
    if (end === undefined ? name === alias : name.startsWith(start)) {
      return relative('.', path.replace('*', name.slice(start.length)));
    }
  }
  return name;
}

test('floors import only from those below, and no feature imports another', () => {
  const placeOf = (file: string) =>
    /^src\/features\/[^/]+/.exec(file)?.[0] ?? FLOORS.find((floor) => file.startsWith(`${floor}/`));
  const wrong = [...imports].flatMap(([file, list]) => {
    const own = placeOf(file);
    if (!own) return [];
    // `slice` leaves out the floor itself: for `src/ui`, at index 2, the result is `src/engine`
    // and `src/framework`.
    const below = own.startsWith('src/features/') ? FLOORS : FLOORS.slice(0, FLOORS.indexOf(own));
    // A project target outside the floors and features has no place and turns into '', which is in
    // no list, so it is reported. Packages pass.
    return list
      .filter(
        ({ target }) => /^(src|server)\//.test(target) && ![own, ...below].includes(placeOf(target) ?? ''),
      )
      .map(({ target }) => `${file} imports ${target}`);
  });
  expect(wrong).toEqual([]);
});

test('there are no circular imports', () => {
  const circles: string[] = [];
  const done = new Set<string>();
  const walk = (file: string, path: string[]) => {
    // With the path a, b, c, arriving at b again reports b → c → b.
    if (path.includes(file)) {
      circles.push([...path.slice(path.indexOf(file)), file].join(' → '));
      return;
    }
    if (done.has(file)) return;
    for (const { target, isLoaded } of imports.get(file) ?? []) if (isLoaded) walk(target, [...path, file]);
    done.add(file);
  };
  for (const file of files) walk(file, []);
  expect(circles).toEqual([]);
});

test('the local server loads neither screens nor the renderer', () => {
  const reached = new Map<string, string>();
  const walk = (file: string, from: string) => {
    if (reached.has(file)) return;
    reached.set(file, from);
    for (const { target, isLoaded } of imports.get(file) ?? []) if (isLoaded) walk(target, file);
  };
  for (const file of files.filter((file) => file.startsWith('server'))) walk(file, '');
  const wrong = [...reached].filter(([file]) => file.endsWith('.tsx') || file === 'pixi.js');
  expect(wrong.map(([file, from]) => `${from} imports ${file}`)).toEqual([]);
});

/** The files that these entries import statically, each with the file that imports it. */
function loadedWith(entries: string[]) {
  const reached = new Map(entries.map((file) => [file, '']));
  // A Map's iteration also visits entries added during it, so this one loop follows the imports to
  // the end.
  for (const [file] of reached) {
    for (const { target, isLoaded } of imports.get(file) ?? []) {
      if (isLoaded && !reached.has(target)) reached.set(target, file);
    }
  }
  return [...reached];
}

test("install files keep the room out of the first screen's script", () => {
  const entries = ['src/main.ts', ...files.filter((file) => /^src\/.*\/install\.ts$/.test(file))];
  // Entries have an empty `from` and are exempt; only what they pull in counts.
  const wrong = loadedWith(entries).filter(([file, from]) => from && file.startsWith('src/room/'));
  expect(wrong.map(([file, from]) => `${from} imports ${file}`)).toEqual([]);
});

test("the features' sounds load only the synthesiser", () => {
  const entries = files.filter((file) => /^src\/.*\/sounds\.ts$/.test(file));
  const wrong = loadedWith(entries).filter(([file, from]) => from && !file.startsWith('src/ui/sounds/'));
  expect(wrong.map(([file, from]) => `${from} imports ${file}`)).toEqual([]);
});
