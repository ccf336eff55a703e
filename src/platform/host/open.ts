import { world } from '#engine';
import type { Host } from '#framework';
import { androidHost } from './android.ts';
import { iosHost } from './ios.ts';
import type { ArgsOf, OperationName } from './operations.ts';
import { Proxy as bridge, useHost } from './proxy.ts';
import { openPageHost, type PageSettings } from './web.ts';

/** Finds out what the game runs in, and gives the framework its way there. */
export function openHost(page: PageSettings): Host {
  const { nativeApp } = globalThis;
  if (!nativeApp) useHost(openPageHost(page));
  else useHost(world.device.system === 'ios' ? iosHost : androidHost);
  nativeApp?.connect(bridge);
  return {
    getDeviceInfo: (answer) =>
      bridge('getDeviceInfo')
        .listen('UPDATE_DEVICE_INFO')
        .called(({ detail }) => answer(detail)),
    isType: bridge.isType,
    call: (operation, ...args) =>
      bridge(operation as OperationName, ...(args as ArgsOf<OperationName>)).called(),
  };
}
