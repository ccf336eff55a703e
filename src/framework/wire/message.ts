export type SimpleType = 'byte' | 'short' | 'int' | 'float' | 'string';

/**
 * A field's wire type. A nested template is a list of records; one with a single field is a list of bare values. In a
 * list, "int?" is a field that the last record may lack because the frame ends there.
 */
export type FieldType = SimpleType | `${SimpleType}?` | Template;

/** Fields in wire order. */
export interface Template {
  readonly [field: string]: FieldType;
}

type OnlyKey<T> = { [K in keyof T]: Exclude<keyof T, K> extends never ? K : never }[keyof T];

type Value<Type> = Type extends 'string'
  ? string
  : Type extends SimpleType
    ? number
    : Type extends `${infer Known extends SimpleType}?`
      ? Value<Known> | undefined
      : Type extends Template
        ? ListItem<Type>[]
        : never;

type ListItem<T extends Template> = [OnlyKey<T>] extends [never] ? Received<T> : Value<T[OnlyKey<T>]>;

/** The record that a template's fields are read into. */
export type Received<T extends Template> = { -readonly [Field in keyof T]: Value<T[Field]> };

/** The same with optional fields at the end. */
type ReceivedWith<T extends Template, Optional extends Template> = Received<T> & Partial<Received<Optional>>;

/**
 * The record that a template's fields are written from. Missing fields are sent as 0, an empty string or an empty list.
 * A list of bare values may be given as values or as records.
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
  /** All fields of the response, the optional ones too. */
  readonly receive: Receive;
  /** How many of the leading fields a frame must contain. A shorter frame is invalid. */
  readonly requiredFields: number;
  /** Converts the caller's parameters into the fields to send. */
  parseParam?(params: Params): Sent<Send>;
  /** Converts the received fields into the value passed to listeners. */
  parseResult?(received: Received<Receive>): Result;
  /**
   * Whether the response may be a refusal: a non-zero `code` with nothing after it. A refusal skips `parseResult` and
   * the listeners, and ends the link.
   */
  readonly refusable?: boolean;
  /** The response that the tutorial simulates instead of the server. */
  getGuideTestData?(params: Params): { [Field in keyof Result]?: unknown };
}

// biome-ignore lint/suspicious/noExplicitAny: it must match every message type.
export type AnyMessage = Message<any, any, any, any>;

/** The parameters for sending a message; optional when all of its fields are. */
export type ParamsOf<M extends AnyMessage> =
  M extends Message<infer _Send, infer _Receive, infer Params, infer _Result>
    ? {} extends Params
      ? [params?: Params]
      : [params: Params]
    : never;

/** The value that a message's listeners receive. */
export type ResultOf<M extends AnyMessage> =
  M extends Message<infer _Send, infer _Receive, infer _Params, infer Result> ? Result : never;

/**
 * Describes a message. The records' types follow from the templates. `optional` continues `receive` with the fields that
 * an older server may leave out at the end; a frame that lacks any other field is dropped as damaged.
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
  const Receive extends Template = Record<never, never>,
  const Optional extends Template = Record<never, never>,
  Params = Sent<Send>,
  Result = ReceivedWith<Receive, Optional>,
>(
  name: string,
  id: number,
  parts: {
    send?: Send;
    receive?: Receive;
    optional?: Optional;
    parseParam?: (params: Params) => Sent<Send>;
    parseResult?: (received: ReceivedWith<Receive, Optional>) => Result;
    refusable?: boolean;
    getGuideTestData?: (params: NoInfer<Params>) => { [Field in keyof NoInfer<Result>]?: unknown };
  },
): Message<Send, Receive & Optional, Params, Result> {
  const { send = {} as Send, receive = {} as Receive, optional = {} as Optional, ...rest } = parts;
  const requiredFields = Object.keys(receive).length;
  return { ...rest, name, id, send, receive: { ...receive, ...optional }, requiredFields };
}
