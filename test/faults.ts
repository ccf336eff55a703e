/** The game catches errors in components, listeners, timers and callbacks. This makes them fail the test. */
import './headless.ts';
import { afterEach } from 'vitest';

const { bus, loop } = await import('#engine');
const { ERROR_CAUGHT } = await import('../src/framework/trycatch.ts');

const errors: unknown[] = [];
const expected: (string | RegExp)[] = [];
const allowed: (string | RegExp)[] = [];

loop.onError = (error) => errors.push(error);
bus.on(ERROR_CAUGHT, ({ detail: stack }) => {
  errors.push(Object.assign(new Error(String(stack).split('\n')[0]), { stack }));
});

/**
 * Declares that the game will catch an error with this message during the current test, once or more. The test fails if
 * it doesn't.
 */
export function expectError(message: string | RegExp) {
  expected.push(message);
}

/** Allows an error without requiring it, e.g. in a table of cases or over a randomly failing network. */
export function allowError(message: string | RegExp) {
  allowed.push(message);
}

const matches = (error: unknown, message: string | RegExp) =>
  typeof message === 'string' ? String(error).includes(message) : message.test(String(error));

afterEach(() => {
  const caught = errors.splice(0);
  const messages = expected.splice(0);
  const tolerated = [...messages, ...allowed.splice(0)];
  for (const error of caught) {
    if (!tolerated.some((message) => matches(error, message))) throw error;
  }
  for (const message of messages) {
    if (!caught.some((error) => matches(error, message))) throw new Error(`No error was caught: ${message}`);
  }
});
