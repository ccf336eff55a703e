import { world } from '#engine';

/** Where the device keeps the tokens that let a player in again without a password. */
export type LoginTokenKey = 'REQUEST_TOKEN' | 'SMS_REQUEST_TOKEN';

/** Older versions kept them with everything else. */
export const storedLoginToken = (key: LoginTokenKey) =>
  world.secrets.getItem(key) || world.storage.getItem(key) || undefined;

export function storeLoginToken(key: LoginTokenKey, token: string | undefined) {
  world.storage.removeItem(key);
  if (token) world.secrets.setItem(key, token);
  else world.secrets.removeItem(key);
}

/** Who has played on this device last: a visitor, the owner of an account, or first the one and then the other. */
export const lastLogin = {
  /** Absent while nobody has. */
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

  /** Name and token belong together: without a token of its own, an account doesn't inherit that of the one before. */
  keepAccount(name: string, refreshToken: string | undefined) {
    world.storage.setItem('LAST_LOGIN_ISVISITOR', '0');
    world.storage.setItem('ACCOUNT_LOGIN_USER', name);
    storeLoginToken('REQUEST_TOKEN', refreshToken);
  },

  /** The visitor has got an account, and is no visitor any more. */
  turnIntoAccount(name: string, refreshToken: string | undefined) {
    this.keepAccount(name, refreshToken);
    world.storage.removeItem('VISITOR_LOGIN_USER');
  },
};
