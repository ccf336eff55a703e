import type { AppFiles } from '../update/app-files.ts';
import type { OperationName, PlatformTable } from './operations.ts';
import type { bridge } from './proxy.ts';

/** The app around the game. It puts itself into the page, as `nativeApp`, before the game starts. */
export interface NativeApp {
  /**
   * Calls a static method, named as its platform does: "exit()V" on Android, "openPay:" on iOS. Gives what it returns, if
   * anything.
   */
  call(className: string, method: string, ...args: unknown[]): unknown;
  /** Takes what the app answers and reports to. */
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

/** Makes operations of the methods that take the same arguments. */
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
