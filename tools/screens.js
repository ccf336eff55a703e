import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { basename, join, relative } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('..', import.meta.url));
const source = join(root, 'src');
const target = join(source, 'screens.gen.ts');

/**
 * Screens needed at startup. They are bundled into the main script, since one file loads sooner and compresses better.
 */
const FIRST_SCREENS = ['LoginScene', 'ToastDefault', 'ToastDialogPop', 'TransferLayer', 'WaitingSign'];

/**
 * Generates the list of all screens, with a loader and a type for each name. A screen is any `.tsx` file whose default
 * export is created by `screen(...)`; its name is the file's. The path editor's screens are excluded, so that they
 * aren't shipped to players.
 */
export function writeScreenList() {
  const files = readdirSync(source, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.tsx') && !file.endsWith('.test.tsx'))
    .map((file) => relative(source, join(source, file)).replaceAll('\\', '/'))
    .filter((file) => !file.startsWith('features/editor/'))
    .filter((file) => /^export default screen\(/m.test(readFileSync(join(source, file), 'utf8')))
    .sort((a, b) => (basename(a) < basename(b) ? -1 : 1));
  const names = files.map((file) => basename(file, '.tsx'));
  const double = names.find((name, index) => names.indexOf(name) !== index);
  if (double)
    throw new Error(`Two screens are called "${double}"; they are opened by name, so names must be unique.`);
  const part = names.find((name) => !/^[A-Z]/.test(name));
  if (part)
    throw new Error(
      `"${part}" is not named like a screen. If it is only a part of others, export it by name instead.`,
    );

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
    // The file doesn't exist on the first run.
  }
  if (before !== list) writeFileSync(target, list);
}

/** Keeps the list up to date while the game is served, tested or built. */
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
