import { bus, defineEvent, world } from '#engine';
import { CCGlobal } from './global.ts';
import { gx } from './gx.ts';

/** Emitted on the bus with the text of every error that `trycatch` has caught. */
export const ERROR_CAUGHT = defineEvent<string>('ERROR_CAUGHT');

const REPORT_TIMEOUT = 15000;

/**
 * Runs a callback whose errors must not reach the caller: they are logged and reported to the data server. Returns the
 * callback's result, or `undefined` if it throws.
 */
export function trycatch<Result>(
  callback: () => Result,
  onError?: (error: unknown) => void,
): Result | undefined {
  try {
    return callback();
  } catch (error) {
    reportError(error);
    if (onError) trycatch(() => onError(error));
    return undefined;
  }
}

/** Logs an error and reports it to the data server. */
export function reportError(error: unknown) {
  const text = error instanceof Error ? error.stack || error.message : String(error);
  console.error('[js error]', text);
  post(text);
  bus.emits(ERROR_CAUGHT, text);
}

function post(text: string) {
  const { HTTPURL, appChannel } = CCGlobal;
  if (!HTTPURL.dataUrl) return;
  world.post(
    {
      url: `${HTTPURL.dataUrl}/log/collection`,
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({
        logCentent: text,
        type: 0,
        date: world.now(),
        extend: `userId:${gx.AccountManager?.userId ?? ''}`,
        appName: 'qm_game_velquin',
        channel: appChannel ?? '',
      }),
      timeout: REPORT_TIMEOUT,
    },
    () => {},
  );
}
