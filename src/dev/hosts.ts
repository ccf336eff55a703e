import type { BaiduHost } from '#src/platform/host/baidu.ts';
import { openBaiduHost } from '#src/platform/host/baidu.ts';
import { openJdHost } from '#src/platform/host/jd.ts';
import { down } from '#src/platform/host/mini-game.ts';
import type { PlatformTable } from '#src/platform/host/operations.ts';
import { useHost } from '#src/platform/host/proxy.ts';
import { openPageHost } from '#src/platform/host/web.ts';
import { openWechatHost, type WechatHost } from '#src/platform/host/wechat.ts';
import { page } from '../settings.ts';

const api = { getSystemInfoSync: () => ({ system: 'Android 14' }) };

const hosts: Record<string, () => PlatformTable> = {
  web: () => openPageHost(page),
  wechat: () => openWechatHost(api as WechatHost, page),
  baidu: () => openBaiduHost(api as BaiduHost),
  jd: () => openJdHost({ miniProgram: { navigateBack() {} } }, page),
};

/** Shows the game as it looks in a mini-game host. Logins and payments stay those of the page. */
export function lookLike(name: string) {
  const open = hosts[name];
  if (!open) throw new Error(`"host" is one of ${Object.keys(hosts).join(', ')}, not "${name}".`);
  const { isType, tweaks, corner } = open();
  useHost({ ...openPageHost(page), isType, tweaks, corner });
}

/** Lets screens make way for the buttons of a host, which may be added and removed while they are open. */
export function expectHostButtons() {
  const table = openPageHost(page);
  useHost({ ...table, tweaks: { ...table.tweaks, down } });
}
