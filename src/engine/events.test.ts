import { expect, test } from 'vitest';
import { Component } from './component.ts';
import { defineEvent } from './events.ts';
import { Node } from './node.ts';

const SCORED = defineEvent<{ points: number }>('scored');
const PAUSED = defineEvent('paused');

test('an event keeps its text and brings its payload to the listener', () => {
  const node = new Node();
  const heard: [string, number][] = [];
  node.on(SCORED, ({ type, detail }) => heard.push([type, detail.points]));
  node.emits(SCORED, { points: 3 });
  node.addChild(new Node()).emitEvent(SCORED, { points: 4 });
  expect(heard).toEqual([
    ['scored', 3],
    ['scored', 4],
  ]);
});

// The type check is the test here: it fails on any of these lines that compiles.
test('a misspelt event and a wrong or missing payload do not compile', () => {
  const node = new Node();
  // @ts-expect-error: a plain text is no event
  node.on('scroed', () => {});
  // @ts-expect-error: a plain text is no event
  node.addComponent(Component).listen(node, 'scroed', () => {});
  // @ts-expect-error: a plain text is no event
  node.emits('scroed');
  // @ts-expect-error: the payload is missing
  node.emits(SCORED);
  // @ts-expect-error: the payload has the wrong type
  node.emits(SCORED, { points: '3' });
  // @ts-expect-error: the payload has the wrong type
  node.emitEvent(SCORED, 3);
  // @ts-expect-error: this event has no payload
  node.emits(PAUSED, 3);
  // @ts-expect-error: the payload has no such field
  node.once(SCORED, ({ detail }) => detail.coins);
});
