/**
 * The players' page has no `window.game`. This is an extra entry of the tests' build: it shares that page's modules, so
 * a test can add it to the running game.
 */
import { exposeGame } from '#src/dev/handle.ts';

exposeGame();
