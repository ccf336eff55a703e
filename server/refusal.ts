import { ErrorCode } from '#src/framework/http/errors.ts';

/** Bad input, without a code that the client knows. */
const BAD_REQUEST = 400;

/** Rejects a request, with a message or with an error code that the client has a text for. */
export class Refusal extends Error {
  readonly code: number;

  constructor(reason: string | number, code = BAD_REQUEST) {
    super(typeof reason === 'number' ? ErrorCode[reason] : reason);
    this.code = typeof reason === 'number' ? reason : code;
  }
}
