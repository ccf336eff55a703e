import { type HttpLink, type OnFailure, readList } from '#framework';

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
 * Takes a list's page from a response. A response without data is an empty page. `read` runs only for one with data, and
 * while the list still wants that page, so it may also fill other parts of the screen.
 */
export const fromReply = <Reply, Value>(
  link: HttpLink<Reply>,
  read: (reply: NonNullable<Reply>) => Value,
  onFailure: OnFailure | 'ignore' = 'ignore',
) =>
  new Pending<Value | undefined>((settle) => {
    let result: (() => Value | undefined) | undefined;
    link
      .finally(() => settle(result))
      .request((reply) => {
        const content = Array.isArray(reply) ? (readList(reply) as typeof reply | undefined) : reply;
        // A list whose entries are all damaged counts as failed.
        if (reply && !content) return;
        result = () => (content ? read(content) : undefined);
      }, onFailure);
  });
