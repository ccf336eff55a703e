/** The game survives an error in a component, a listener, a timer or a callback. A test doesn't. */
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
 * Declares that the game will catch an error with this message during the running test, once or more. The test fails if
 * none comes.
 */
export function expectError(message: string | RegExp) {
  expected.push(message);
}

/** The same for an error that may or may not come, as in a table of cases or over a randomly bad network. */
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
