/*
 * Compares the wire layout of the client's messages with the text kept in `wire.txt`. Each message
 * becomes a block of lines headed by its name and id, and one sample frame shows the encoding as
 * hex. Blank lines join the blocks and split the stored text again. Any difference fails the test;
 * comparing block by block only decides what the failure says.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { writeFrame } from '#src/framework/wire/frame.ts';
import { type FieldType, type Message, message, type Template } from '#src/framework/wire/message.ts';

const source = join(import.meta.dirname, '../src');
const layoutFile = join(import.meta.dirname, 'wire.txt');

/** Every message that a file below `src` defines. */
async function findMessages(): Promise<Message[]> {
  const files = readdirSync(source, { recursive: true, encoding: 'utf8' }).filter((file) =>
    /^(?!.*\.test\.).*\.tsx?$/.test(file),
  );
  const found: Message[] = [];
  for (const file of files) {
    // Counts lines rather than calls, so two messages defined on one line would fail the check
    // below. Lines that start with ` *` belong to doc comments.
    const calls = readFileSync(join(source, file), 'utf8').match(/^(?! \*).*\bmessage\(/gm);
    if (!calls) continue;
    const exported = Object.values<Message>(await import(join(source, file)));
    const messages = exported.filter((it) => it?.receive && it.id !== undefined);
    expect(messages, `src/${file} must export each of its messages`).toHaveLength(calls.length);
    found.push(...messages);
  }
  return found;
}

/**
 * Recurses through `fieldTexts`, so nested lists are written out in full: `{ item: 'byte' }`
 * becomes `list of { item: byte }`.
 */
const typeText = (type: FieldType): string =>
  typeof type === 'string' ? type : `list of { ${fieldTexts(type).join(', ')} }`;

const fieldTexts = (template: Template) =>
  Object.entries(template).map(([name, type]) => `${name}: ${typeText(type)}`);

/**
 * Position alone marks a received field as required: with `requiredFields` 2, the third is written
 * as `may receive`.
 */
function describeMessage({ name, id, send, receive, requiredFields, refusable }: Message) {
  return [
    `${name} ${id}${refusable ? ' (a refusal ends after its code)' : ''}`,
    ...fieldTexts(send).map((field) => `  send ${field}`),
    ...fieldTexts(receive).map((field, k) => `  ${k < requiredFields ? 'receive' : 'may receive'} ${field}`),
  ].join('\n');
}

/** Shows the header and how each type is encoded. */
function describeFrame() {
  const types = { byte: 'byte', short: 'short', int: 'int', float: 'float', string: 'string' } as const;
  // The values differ, so that two swapped fields would show in the hex.
  const values = { byte: 4, short: 5, int: 6, float: 7, string: '8', list: [9] };
  const example = message('', 2, { send: { ...types, list: { item: 'byte' } } });
  const frame = writeFrame(example, 'send', values, { serviceId: 1, seq: 3 });
  return `Frame with serviceId 1, id 2, seq 3, ${JSON.stringify(values)}\n  ${Buffer.from(frame).toString('hex')}`;
}

/** Whether a message is as before, but for additions to what is sent and to what may be received. */
function isUnderstood(before: string, now: string) {
  // Sent lines are compared apart from the rest, so a new last `send` line does not shift the
  // `receive` lines below it. The old lines must open the new list unchanged, which rules out
  // removing, renaming or reordering a field.
  return [/^ {2}send/, /^(?! {2}send)/].every((part) => {
    const [old, current] = [before, now].map((text) => text.split('\n').filter((line) => part.test(line)));
    const added = current!.slice(old!.length);
    return (
      old!.every((line, k) => line === current![k]) && !added.some((line) => line.startsWith('  receive'))
    );
  });
}

test('servers and older clients understand every message', async () => {
  const before = readFileSync(layoutFile, 'utf8').trimEnd().split('\n\n');
  // Sorting keeps the text independent of the order in which files are found.
  const now = [describeFrame(), ...(await findMessages()).map(describeMessage).sort()];
  const broken = before
    .filter((old) => !now.some((it) => isUnderstood(old, it)))
    .map((it) => it.split(' ')[0]);
  const effect = broken.length
    ? `Servers and older clients would no longer understand: ${broken.join(', ')}. ` +
      'A message may grow only by fields at its end, which must be `optional` if they are received.'
    : 'Messages are new or have got new fields at their end.';
  await expect(
    `${now.join('\n\n')}\n`,
    `${effect} If the servers have changed likewise, run "npx vitest run test/wire -u".`,
  ).toMatchFileSnapshot(layoutFile);
});
