import { getUrlParams, gx, SdkLinker, Toast } from '#framework';
import { AccountManager, bridge, type TokenReply } from '#platform';
import { items } from '#server/tables/items.ts';
import { propNames } from '#ui';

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

/** Gets a token from the local server: a fresh veteran's, a new player's, or else that of this browser's visitor. */
export async function fetchToken(as: string | undefined): Promise<TokenReply> {
  if (as === 'veteran' || as === 'extreme') return createVeteran(as);
  return new Promise((done) => {
    if (as === 'new') {
      SdkLinker('SdkAccessToken', { deviceType: '', requestToken: '' }).request(
        ({ accessToken }) => done({ accessToken }),
        'ignore',
      );
      return;
    }
    bridge('visitorLogin')
      .listen('RES_VISITOR_LOGIN')
      .called(({ detail }) => done(detail));
  });
}

async function createVeteran(kind: 'veteran' | 'extreme'): Promise<TokenReply> {
  const response = await fetch(`/api/dev/${kind}`, { method: 'POST' });
  const page = new DOMParser().parseFromString(await response.text(), 'text/html');
  const accessToken = page.querySelector('output')?.textContent;
  if (!accessToken) throw new Error('The server creates no veterans while NODE_ENV is "production".');
  return { accessToken };
}

/** Logs a visitor in without opening a scene, or a veteran with `&as=veteran`. Most screens show nothing without a player. */
export async function logIn(as = getUrlParams().as) {
  const token = await fetchToken(as);
  const account = new AccountManager();
  gx.AccountManager = account;
  await new Promise<void>((done) => account.onLogin(token, done, (reason) => Toast(reason).show()));
}
