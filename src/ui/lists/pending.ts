import type { HttpLink } from '#framework';

/** A lazily requested value. The request is sent only when a list needs it. */
export class Pending<Value> {
  /** `send` calls `settle` exactly once: with a function that reads the value, or with nothing on failure. */
  constructor(readonly send: (settle: (read?: () => Value) => void) => void) {}

  map<Next>(convert: (value: Value) => Next): Pending<Next> {
    return new Pending((settle) => this.send((read) => settle(read && (() => convert(read())))));
  }
}

/** A value that is already available, or one that must be requested. */
export type Loadable<Value> = Value | Pending<Value>;

export const toPending = <Value>(source: Loadable<Value>): Pending<Value> =>
  source instanceof Pending ? source : new Pending((settle) => settle(() => source));

/**
 * Takes a list's page from a response. `read` runs only while the list still wants that page, so it may also fill other
 * parts of the screen.
 */
export const fromReply = <Reply, Value>(
  link: HttpLink<Reply>,
  read: (reply: Reply) => Value,
  onFailure?: (message: string, code?: number) => void,
) =>
  new Pending<Value>((settle) => {
    let result: (() => Value) | undefined;
    link
      .finally(() => settle(result))
      .request((reply) => {
        result = () => read(reply);
      }, onFailure);
  });
