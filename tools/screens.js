import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { basename, join, relative } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('..', import.meta.url));
const source = join(root, 'src');
const target = join(source, 'screens.gen.ts');

/** The start waits for these screens, so they are part of its script: one file loads sooner and compresses better. */
const FIRST_SCREENS = ['LoginScene', 'ToastDefault', 'ToastDialogPop', 'TransferLayer', 'WaitingSign'];

/**
 * Writes the list of all screens: how to load each by its name, and its type. A screen is any `.tsx` file whose default
 * export is made by `screen(...)`; its name is the file's. The path editor's are left out, so that players
 * never get them.
 */
export function writeScreenList() {
  const files = readdirSync(source, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.tsx') && !file.endsWith('.test.tsx'))
    .map((file) => relative(source, join(source, file)).replaceAll('\\', '/'))
    .filter((file) => !file.startsWith('editor/'))
    .filter((file) => /^export default screen\(/m.test(readFileSync(join(source, file), 'utf8')))
    .sort((a, b) => (basename(a) < basename(b) ? -1 : 1));
  const names = files.map((file) => basename(file, '.tsx'));
  const double = names.find((name, index) => names.indexOf(name) !== index);
  if (double)
    throw new Error(`Two screens are called "${double}"; they are opened by name, so each needs its own.`);

  const entry = (index, text) => `  ${JSON.stringify(names[index])}: ${text};`;
  const loader = (name, file) =>
    FIRST_SCREENS.includes(name) ? `async () => ({ default: ${name} })` : `() => import('./${file}')`;
  const list = [
    '// Made by tools/screens.js from the files it lists; changes here are lost.',
    ...FIRST_SCREENS.map((name) => `import ${name} from './${files[names.indexOf(name)]}';`),
    '',
    'export const screenFiles = {',
    ...files.map((file, index) => `${entry(index, loader(names[index], file)).slice(0, -1)},`),
    '};',
    '',
    "declare module '#src/framework/screens.ts' {",
    '  interface Screens {',
    ...files.map((file, index) => `  ${entry(index, `typeof import('./${file}').default`)}`),
    '  }',
    '}',
    '',
  ].join('\n');
  let before = '';
  try {
    before = readFileSync(target, 'utf8');
  } catch {
    // The first run finds none.
  }
  if (before !== list) writeFileSync(target, list);
}

/** Keeps the list right while the game is served, tested or built. */
export function screenList() {
  return {
    name: 'screen-list',
    configResolved: writeScreenList,
    configureServer({ watcher, config }) {
      watcher.on('all', (_event, file) => {
        if (!file.endsWith('.tsx')) return;
        try {
          writeScreenList();
        } catch (error) {
          config.logger.error(error.message);
        }
      });
    },
  };
}

if (process.argv[1] === fileURLToPath(import.meta.url)) writeScreenList();
