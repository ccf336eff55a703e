/*
 * Creates every registered screen and reports script fields that were declared with `!` but never
 * filled. The type checker trusts such a declaration, so the names are read from the source text
 * and looked up on the live script.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { type Component, stage } from '#engine';
import { screenFiles } from '../src/screens.gen.ts';
import { haveAccount } from './account.ts';
import { play } from './play.ts';

const source = join(import.meta.dirname, '../src');

/** The fields declared like `title!: Label`, by class name. */
const declared = new Map<string, string[]>();
for (const file of readdirSync(source, { recursive: true, encoding: 'utf8' })) {
  if (!/\.tsx?$/.test(file)) continue;
  // A class body ends at the first `}` that starts a line, and fields count at an indentation of
  // two spaces, so this depends on the sources' formatting.
  for (const [, name = '', body = ''] of readFileSync(join(source, file), 'utf8').matchAll(
    /^(?:export )?(?:abstract )?class (\w+)(.*?)^}/gms,
  )) {
    declared.set(
      name,
      Array.from(body.matchAll(/^ {2}(?:[a-z]+ )*(\w+)!:/gm), ([, part = '']) => part),
    );
  }
}

function missingParts(script: Component): string[] {
  const missing: string[] = [];
  // Climbs through the parent classes, whose fields count too, and stops at `Function.prototype`,
  // whose name is empty.
  for (let type = script.constructor; type.name; type = Object.getPrototypeOf(type)) {
    const parts = declared.get(type.name) ?? [];
    missing.push(...parts.filter((part) => Reflect.get(script, part) === undefined));
  }
  return missing;
}

test('every screen fills the parts that its script declares', async () => {
  await play();
  haveAccount();
  const faults: string[] = [];
  for (const [name, load] of Object.entries(screenFiles)) {
    const root = (await load()).default.create();
    const { script } = root;
    if (script && missingParts(script).length) {
      // Fields that the tree doesn't set must be set by `onLoad`.
      stage.root.addChild(root);
      const missing = missingParts(script);
      if (missing.length) faults.push(`${name}: ${missing.join(', ')}`);
    }
    root.destroy();
  }
  // Compared once at the end, so a single run names all incomplete screens.
  expect(faults).toEqual([]);
});
