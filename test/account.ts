import { vi } from 'vitest';
import { CCGlobal, gx } from '#framework';
import { AccountManager } from '#src/platform/account/account-manager.ts';
import type { UserStatus } from '#src/platform/account/account-status.ts';

export const ordinary: UserStatus = {
  userId: 42,
  username: '阿海',
  headImg: '3',
  coin: 500,
  diamond: 5,
  level: 4,
  exp: 10,
  upgradeExp: 20,
  batteryGrade: 50,
  vipLevel: 0,
  recharge: 0,
  vipExp: 0,
  skinCannonId: 0,
};

/** Logs a player in without a server. The test sets up anything beyond the status. */
export function haveAccount(status: Partial<UserStatus> = {}): AccountManager {
  // In a browser, calls to the host app are only logged.
  vi.spyOn(console, 'log').mockReturnValue();
  const account = new AccountManager();
  gx.AccountManager = account;
  CCGlobal.accessToken = 'T';
  account.onRefreshAccount({ ...ordinary, ...status });
  return account;
}
