import { ErrorCode } from '#src/framework/http/errors.ts';

/** Bad input, without a code that the client knows. */
const BAD_REQUEST = 400;

// The codes of `ErrorCode` that several features refuse with.
export const TOO_LOW_VIP = 19;
export const NOT_ALLOWED = 38;
export const NO_BOSS_HERE = 51;
export const TOO_LOW_CANNON = 62;
export const SHORT_OF_ITEMS = 87;

/** Rejects a request, with a message or with an error code that the client has a text for. */
export class Refusal extends Error {
  readonly code: number;

  constructor(reason: string | number, code = BAD_REQUEST) {
    super(typeof reason === 'number' ? ErrorCode[reason] : reason);
    this.code = typeof reason === 'number' ? reason : code;
  }
}
