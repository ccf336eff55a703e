import { expect, test } from 'vitest';
import { type Screen, stage } from '#engine';
import { screenFiles } from '../src/screens.gen.ts';
import { play } from './play.ts';

const sources = import.meta.glob<string>('../src/**/*.tsx', { query: '?raw', import: 'default' });

/** The fields that a screen's file declares with "!": its tree or `onLoad` promises to fill them. */
async function promisedFields(name: string) {
  const [, read] = Object.entries(sources).find(([file]) => file.endsWith(`/${name}.tsx`)) ?? [];
  return [...((await read?.()) ?? '').matchAll(/^ {2}(?:\w+ )*(\w+)!:/gm)].map(
    ([, field]) => field as string,
  );
}

test.each(Object.entries(screenFiles))('%s has all its parts', async (name, load) => {
  await play();
  const screen: Screen = (await load()).default;
  const root = screen.create();
  stage.showScene(root);
  const script = (root.script ?? {}) as unknown as Record<string, unknown>;
  const missing = (await promisedFields(name)).filter(
    (field) => field in script && script[field] === undefined,
  );
  expect(missing).toEqual([]);
});
