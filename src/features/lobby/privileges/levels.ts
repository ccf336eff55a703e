import type { Component } from '#engine';
import { gx, isDebugMode, Linker, usableRows } from '#framework';
import { loadContent } from '#ui';
import type { PrivilegeLevel } from './endpoints.ts';

const SLICE = 'accountPrivileges';
const CACHE_KEY = 'ACCOUNT_PRIVILEGES_CONFIG';

/** Throws if there are no levels, so that the device keeps only a list that can be used. */
const sorted = (levels: PrivilegeLevel[]) => [...usableRows(levels)!].sort((a, b) => a.level - b.level);

function readCache(): PrivilegeLevel[] | undefined {
  const { localVersion, remoteVersion } = gx.account;
  if (isDebugMode() || !localVersion[SLICE] || localVersion[SLICE] !== remoteVersion[SLICE]) return undefined;
  try {
    return sorted(JSON.parse(gx.GameManager.getLocalStorage(CACHE_KEY) ?? ''));
  } catch {
    return undefined;
  }
}

/** Provides the privilege levels in ascending order: from the device while they are current, else from the server. */
export function loadLevels(owner: Component, done: (levels: PrivilegeLevel[]) => void) {
  const cached = readCache();
  if (cached) {
    done(cached);
    return;
  }
  loadContent(owner, Linker('GetAccountPrivilegesConfig').showLoading(true), ({ config }) => {
    const levels = sorted(config);
    gx.GameManager.setLocalStorage(CACHE_KEY, JSON.stringify(levels));
    gx.account.saveConfigVersion(SLICE);
    done(levels);
  });
}
