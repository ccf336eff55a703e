import type { AppFiles } from '../update/app-files.ts';
import type { OperationName, PlatformTable } from './operations.ts';
import type { bridge } from './proxy.ts';

/** The native app that embeds the game. It injects `nativeApp` into the page before the game starts. */
interface NativeApp {
  /**
   * Calls a static method by its platform's naming: "exit()V" on Android, "openPay:" on iOS. Returns its result, if
   * any.
   */
  call(className: string, method: string, ...args: unknown[]): unknown;
  /** Registers the callbacks for the app's responses and notifications. */
  connect(
    game: Pick<typeof bridge, 'onSuccess' | 'onFailed' | 'kickOut' | 'onIsFrozen' | 'switchAccount'>,
  ): void;
  files: AppFiles;
}

declare global {
  var nativeApp: NativeApp | undefined;
}

export const callApp = (className: string, method: string, ...args: unknown[]) =>
  globalThis.nativeApp?.call(className, method, ...args);

/** Builds operations from native methods that take the same arguments as the operation. */
export function methodsOf(
  className: string,
  methods: { [Name in OperationName]?: string },
): PlatformTable['operations'] {
  const operations = Object.entries(methods).map(([name, method]) => [
    name,
    (...args: unknown[]) => callApp(className, method, ...args),
  ]);
  return Object.fromEntries(operations);
}

/** The apps' logs take only text. */
export const logText = (message: string | object) =>
  typeof message === 'string' ? message : JSON.stringify(message);
