import { gx, Toast } from '#framework';
import { AccountManager, bridge, propNames } from '#platform';
import { items } from '#server/tables/items.ts';

/** Creates an account that knows every item type. */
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

/** Logs a visitor in at the local server. Most screens show nothing without a player. */
export const logIn = () =>
  new Promise<void>((done) => {
    bridge('visitorLogin')
      .listen('RES_VISITOR_LOGIN')
      .called(({ detail: token }) => {
        const account = new AccountManager();
        gx.AccountManager = account;
        account.onLogin(token, done, (reason) => Toast(reason).show());
      });
  });
