import { world } from '#engine';

/** The storage keys of the tokens that log a player in again without a password. */
const LOGIN_TOKEN_KEYS = ['REQUEST_TOKEN', 'SMS_REQUEST_TOKEN'] as const;
export type LoginTokenKey = (typeof LOGIN_TOKEN_KEYS)[number];

/** Some devices have them in the ordinary storage. */
export const storedLoginToken = (key: LoginTokenKey) =>
  world.secrets.getItem(key) || world.storage.getItem(key) || undefined;

export function storeLoginToken(key: LoginTokenKey, token: string | undefined) {
  world.storage.removeItem(key);
  if (token) world.secrets.setItem(key, token);
  else world.secrets.removeItem(key);
}

/** Replaces a token that has been used. After a login by SMS code it is stored under both keys. */
export function renewLoginToken(used: string, token: string | undefined) {
  for (const key of LOGIN_TOKEN_KEYS) if (storedLoginToken(key) === used) storeLoginToken(key, token);
}

/** The last players on this device: a visitor, an account, or both. */
export const lastLogin = {
  /** Undefined if nobody has logged in yet. */
  get isVisitor() {
    const kept = world.storage.getItem('LAST_LOGIN_ISVISITOR');
    return kept === null ? undefined : kept === '1';
  },

  get visitor() {
    return world.storage.getItem('VISITOR_LOGIN_USER') || undefined;
  },

  get account() {
    return world.storage.getItem('ACCOUNT_LOGIN_USER') || undefined;
  },

  keepVisitor(name: string) {
    world.storage.setItem('LAST_LOGIN_ISVISITOR', '1');
    world.storage.setItem('VISITOR_LOGIN_USER', name);
  },

  /** Stores name and token together, so that an account without a token doesn't inherit the previous account's. */
  keepAccount(name: string, refreshToken: string | undefined) {
    world.storage.setItem('LAST_LOGIN_ISVISITOR', '0');
    world.storage.setItem('ACCOUNT_LOGIN_USER', name);
    storeLoginToken('REQUEST_TOKEN', refreshToken);
  },

  /** Called when the visitor has bound an account. */
  turnIntoAccount(name: string, refreshToken: string | undefined) {
    this.keepAccount(name, refreshToken);
    world.storage.removeItem('VISITOR_LOGIN_USER');
  },
};
