import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

const BYTES = 32;

/** Turns a password into something that matchesHash it, but doesn't give it away. */
export function hashPassword(password: string): string {
  const salt = randomBytes(16).toString('base64url');
  return `${salt}:${scryptSync(password, salt, BYTES).toString('base64url')}`;
}

/** Whether it is the password that was concealed. */
export function matchesHash(password: string, hash: string): boolean {
  const [salt = '', digest = ''] = hash.split(':');
  const expected = Buffer.from(digest, 'base64url');
  return expected.length === BYTES && timingSafeEqual(scryptSync(password, salt, BYTES), expected);
}
