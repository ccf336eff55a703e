/** How a field travels. A nested template is a list of records; one with a single field is a list of bare values. */
export type FieldType = 'byte' | 'short' | 'int' | 'float' | 'string' | Template;

/** Fields in the order in which they travel. */
export interface Template {
  readonly [field: string]: FieldType;
}

type OnlyKey<T> = { [K in keyof T]: Exclude<keyof T, K> extends never ? K : never }[keyof T];

type Value<Type> = Type extends 'string'
  ? string
  : Type extends string
    ? number
    : Type extends Template
      ? ListItem<Type>[]
      : never;

type ListItem<T extends Template> = [OnlyKey<T>] extends [never] ? Received<T> : Value<T[OnlyKey<T>]>;

/** The record that a template's fields are read into. A sender may leave out any number of fields at the end. */
export type Received<T extends Template> = { -readonly [Field in keyof T]: Value<T[Field]> };

/**
 * The record that a template's fields are written from; what is missing travels as 0, as an empty text or list. A list
 * of bare values may be given as such or as records.
 */
export type Sent<T extends Template> = {
  readonly [Field in keyof T]?: T[Field] extends Template
    ? readonly (Sent<T[Field]> | ListItem<T[Field]>)[]
    : Value<T[Field]> | boolean;
};

/** One kind of message between the client and a room server. */
export interface Message<
  Send extends Template = Template,
  Receive extends Template = Template,
  Params = Sent<Send>,
  Result = Received<Receive>,
> {
  readonly name: string;
  readonly id: number;
  readonly send: Send;
  readonly receive: Receive;
  /** Turns what the caller gives into the fields that travel. */
  parseParam?(params: Params): Sent<Send>;
  /** Turns the fields that came into what listeners get. */
  parseResult?(received: Received<Receive>): Result;
  /**
   * The answer may be a refusal: a `code` that isn't 0 and nothing after it. A refusal isn't reshaped, and listeners
   * don't get it: the link breaks off with it.
   */
  readonly refusable?: boolean;
  /** Older servers may leave out what stands behind this field of the answer. One that ends earlier is damaged. */
  readonly essential?: keyof Receive & string;
  /** The answer that the tutorial gives in the server's place. */
  getGuideTestData?(params: Params): { [Field in keyof Result]?: unknown };
}

// biome-ignore lint/suspicious/noExplicitAny: it stands for messages of every kind.
export type AnyMessage = Message<any, any, any, any>;

/** The parameters for sending a message; optional when all of its fields are. */
export type ParamsOf<M extends AnyMessage> =
  M extends Message<infer _Send, infer _Receive, infer Params, infer _Result>
    ? {} extends Params
      ? [params?: Params]
      : [params: Params]
    : never;

/** What the listeners of a message get. */
export type ResultOf<M extends AnyMessage> =
  M extends Message<infer _Send, infer _Receive, infer _Params, infer Result> ? Result : never;

/**
 * Describes a message. The records' types follow from the two templates.
 *
 * ```ts
 * export const CannonFireMsg = message('CannonFireMsg', 4, {
 *   send: { angle: 'float' },
 *   receive: { place: 'byte', angle: 'float' },
 * });
 * ```
 */
export function message<
  const Send extends Template,
  const Receive extends Template,
  Params = Sent<Send>,
  Result = Received<Receive>,
>(
  name: string,
  id: number,
  parts: {
    send?: Send;
    receive?: Receive;
    parseParam?: (params: Params) => Sent<Send>;
    parseResult?: (received: Received<Receive>) => Result;
    refusable?: boolean;
    essential?: keyof NoInfer<Receive> & string;
    getGuideTestData?: (params: NoInfer<Params>) => { [Field in keyof NoInfer<Result>]?: unknown };
  },
): Message<Send, Receive, Params, Result> {
  return { ...parts, name, id, send: parts.send ?? ({} as Send), receive: parts.receive ?? ({} as Receive) };
}
