import { expect, test } from 'vitest';
import { Component } from './component.ts';
import { defineEvent } from './events.ts';
import { Node } from './node.ts';

const SCORED = defineEvent<{ points: number }>('scored');
const PAUSED = defineEvent('paused');

test('a listener receives the event’s name and payload', () => {
  const node = new Node();
  const received: [string, number][] = [];
  node.on(SCORED, ({ type, detail }) => received.push([type, detail.points]));
  node.emits(SCORED, { points: 3 });
  node.addChild(new Node()).emitEvent(SCORED, { points: 4 });
  expect(received).toEqual([
    ['scored', 3],
    ['scored', 4],
  ]);
});

// Checked by `tsc`, which fails if a marked line compiles.
test('a misspelt event and a wrong or missing payload do not compile', () => {
  const node = new Node();
  // @ts-expect-error: a plain string is not an event type
  node.on('scroed', () => {});
  // @ts-expect-error: a plain string is not an event type
  node.addComponent(Component).listen(node, 'scroed', () => {});
  // @ts-expect-error: a plain string is not an event type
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
