/** The game survives an error in a component, a listener or a timer. A test doesn't. */
import './headless.ts';
import { afterEach } from 'vitest';

const { loop } = await import('#engine');
const errors: unknown[] = [];
loop.onError = (error) => errors.push(error);

afterEach(() => {
  const [first] = errors.splice(0);
  if (first) throw first;
});
