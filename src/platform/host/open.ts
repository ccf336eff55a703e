/*
 * Chooses the host's table of operations by the globals present on the page, installs it in the
 * bridge, and returns a narrow interface whose calls go through that bridge.
 */
import { world } from '#engine';
import type { Host } from '#framework';
import { androidHost } from './android.ts';
import { type BaiduHost, openBaiduHost } from './baidu.ts';
import { iosHost } from './ios.ts';
import { type JdHost, openJdHost } from './jd.ts';
import type { ArgsOf, OperationName, PlatformTable } from './operations.ts';
import type { PageSettings } from './page-device.ts';
import { bridge, useHost } from './proxy.ts';
import { openPageHost } from './web.ts';
import { openWechatHost, type WechatHost } from './wechat.ts';

/** Mini-game hosts expose their APIs as these globals. */
declare global {
  var wx: WechatHost | undefined;
  var swan: BaiduHost | undefined;
  var jd: JdHost | undefined;
}

/** Detects the host that the game runs in, and returns the framework's interface to it. */
export function openHost(page: PageSettings): Host {
  // The table must be in place first: `connect` hands the bridge to the app, which may call it
  // from then on.
  useHost(findHost(page));
  globalThis.nativeApp?.connect(bridge);
  return {
    getDeviceInfo: (answer) =>
      bridge('getDeviceInfo')
        .listen('UPDATE_DEVICE_INFO')
        .called(({ detail }) => answer(detail)),
    isType: bridge.isType,
    // Listens for no response, so the caller gets just what the operation returns at once.
    call: (operation, ...args) =>
      bridge(operation as OperationName, ...(args as ArgsOf<OperationName>)).called(),
  };
}

/**
 * The first match wins, in the order native app, WeChat, Baidu, JD. With none of these globals the
 * game runs as an ordinary page.
 */
function findHost(page: PageSettings): PlatformTable {
  const { nativeApp, wx, swan, jd } = globalThis;
  if (nativeApp) return world.device.system === 'ios' ? iosHost : androidHost;
  if (wx) return openWechatHost(wx, page);
  if (swan) return openBaiduHost(swan);
  if (jd) return openJdHost(jd, page);
  return openPageHost(page);
}
