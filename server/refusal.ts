import { ErrorCode } from '#src/framework/http/errors.ts';

/** Bad input, without a code that the client knows. */
const BAD_REQUEST = 400;

/** Thrown where the client can't have what it asks for. It is told a reason, or one of the codes that it has texts for. */
export class Refusal extends Error {
  readonly code: number;

  constructor(reason: string | number, code = BAD_REQUEST) {
    super(typeof reason === 'number' ? ErrorCode[reason] : reason);
    this.code = typeof reason === 'number' ? reason : code;
  }
}
