/*
 * Stores passwords as `salt:digest` made with scrypt, and checks one by deriving the digest again
 * from the stored salt.
 */
import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

const BYTES = 32;

/** Returns a salted hash. */
export function hashPassword(password: string): string {
  const salt = randomBytes(16).toString('base64url');
  return `${salt}:${scryptSync(password, salt, BYTES).toString('base64url')}`;
}

/** Compares in constant time. */
export function matchesHash(password: string, hash: string): boolean {
  const [salt = '', digest = ''] = hash.split(':');
  const expected = Buffer.from(digest, 'base64url');
  // `timingSafeEqual` throws on buffers of unequal length, so the length check must come first; a
  // hash without a digest gives false.
  return expected.length === BYTES && timingSafeEqual(scryptSync(password, salt, BYTES), expected);
}
