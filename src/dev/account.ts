import { gx } from '#framework';
import { AccountManager, propNames } from '#platform';
import { items } from '#server/tables/items.ts';

/** Logs in somebody who has heard of every item. */
export function haveAccount() {
  const account = new AccountManager();
  const prop = Object.entries(propNames).map(([id, name]) => ({
    propId: Number(id),
    propNum: 0,
    icon: name,
    ...items[name],
  }));
  account.propsConfig.initConfigData({ prop });
  gx.AccountManager = account;
  return account;
}
