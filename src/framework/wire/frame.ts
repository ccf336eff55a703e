import { oneLine } from '../text.ts';
import type { Message, Received, Sent, SimpleType, Template } from './message.ts';

/**
 * A message's direction as the client sees it. The client writes "send" and reads "receive"; a server does the
 * opposite.
 */
type Direction = 'send' | 'receive';

/** The parts of a message definition needed to encode and decode it. */
type Layout = Pick<Message, 'id' | Direction | 'refusable' | 'requiredFields'>;

/** The header fields other than the message id. */
export interface Header {
  serviceId: number;
  seq: number;
}

const FIRST_HEADER: Header = { serviceId: 1, seq: 1 };
const HEADER_BYTES = 8;
const ID_OFFSET = 2;
/** The size of the largest number type. */
const NUMBER_BYTES = 8;
/** Strings and lists are prefixed with a signed 16-bit length. */
const MAX_LENGTH = 32767;

/** A template's field, preprocessed for fast reading and writing. */
interface Field {
  name: string;
  type: SimpleType | 'list';
  isOptional: boolean;
  /** The fields of each item, for a list. */
  items: Field[];
}

const preparedFields = new WeakMap<Template, Field[]>();

function fieldsOf(template: Template): Field[] {
  let fields = preparedFields.get(template);
  if (!fields) {
    fields = Object.entries(template).map(([name, type]) => {
      if (typeof type !== 'string') return { name, type: 'list', isOptional: false, items: fieldsOf(type) };
      return { name, type: type.replace('?', '') as SimpleType, isOptional: type.endsWith('?'), items: [] };
    });
    preparedFields.set(template, fields);
  }
  return fields;
}

type Values = Record<string, unknown>;

/** Encodes into one reused buffer that grows as needed. Each frame is returned as a copy of the exact size. */
class Writer {
  private size = 1024;
  private view = new DataView(new ArrayBuffer(this.size));
  private at = 0;

  write({ id, refusable = false }: Layout, fields: Field[], values: Values, header: Header): ArrayBuffer {
    this.at = HEADER_BYTES;
    this.view.setInt16(0, header.serviceId);
    this.view.setInt16(ID_OFFSET, id);
    this.view.setInt32(4, header.seq);
    this.writeRecord(refusable && values.code ? fields.slice(0, 1) : fields, values);
    return this.view.buffer.slice(0, this.at) as ArrayBuffer;
  }

  private writeRecord(fields: Field[], values: Values) {
    let next = 0;
    // Most records have their keys in field order. Iterating over them is much faster than looking each one up.
    for (const key in values) {
      const field = fields[next];
      if (field?.name !== key) break;
      this.writeValue(field, values[key]);
      next++;
    }
    for (; next < fields.length; next++) {
      const field = fields[next] as Field;
      this.writeValue(field, values[field.name]);
    }
  }

  /** `DataView` itself coerces values to numbers, truncates them and wraps them to the field's width. */
  private writeValue(field: Field, value: unknown) {
    this.makeRoom(NUMBER_BYTES);
    const { view, at } = this;
    switch (field.type) {
      case 'byte':
        view.setInt8(at, value as number);
        this.at = at + 1;
        break;
      case 'short':
        view.setInt16(at, value as number);
        this.at = at + 2;
        break;
      case 'int':
        view.setInt32(at, value as number);
        this.at = at + 4;
        break;
      case 'float':
        view.setFloat64(at, (value as number) ?? 0);
        this.at = at + 8;
        break;
      case 'string':
        this.writeText(field, String(value ?? ''));
        break;
      default:
        this.writeList(field, (value as unknown[]) ?? []);
    }
  }

  private writeText(field: Field, text: string) {
    const { length } = text;
    this.writeCount(field, length);
    this.makeRoom(2 * length);
    const { view } = this;
    let { at } = this;
    for (let i = 0; i < length; i++) {
      view.setUint16(at, text.charCodeAt(i));
      at += 2;
    }
    this.at = at;
  }

  private writeList(field: Field, list: unknown[]) {
    this.writeCount(field, list.length);
    const { items } = field;
    const only = items.length === 1 ? items[0] : undefined;
    for (const item of list) {
      if (only && typeof item !== 'object') this.writeValue(only, item);
      else this.writeRecord(items, item as Values);
    }
  }

  private writeCount(field: Field, count: number) {
    if (count > MAX_LENGTH) throw new RangeError(`"${field.name}" is too long to be sent: ${count}`);
    this.view.setInt16(this.at, count);
    this.at += 2;
  }

  private makeRoom(bytes: number) {
    const needed = this.at + bytes;
    if (needed <= this.size) return;
    this.size = 2 * needed;
    const larger = new Uint8Array(this.size);
    larger.set(new Uint8Array(this.view.buffer));
    this.view = new DataView(larger.buffer);
  }
}

/** Decodes one frame. Reading past its end throws a RangeError. */
class Reader {
  private at = HEADER_BYTES;
  private readonly end: number;

  constructor(private readonly view: DataView) {
    this.end = view.byteLength;
  }

  /** Reads a message's fields. Optional fields are `undefined` if the frame ends before them. */
  readMessage(fields: Field[], required: number, refusable = false): Values {
    const values: Values = {};
    let count = 0;
    for (const field of fields) {
      const { name } = field;
      const value = this.readValue(field);
      if (value === undefined && count < required)
        throw new RangeError(`The frame is cut off in the required field "${name}".`);
      values[name] = value;
      count++;
      if (refusable && name === 'code' && value) break;
    }
    return values;
  }

  /** Returns `undefined` if the frame ends before the record's last required field. */
  private readRecord(fields: Field[]): Values | undefined {
    const values: Values = {};
    for (const field of fields) {
      const value = this.readValue(field);
      if (value === undefined && !field.isOptional) return undefined;
      values[field.name] = value;
    }
    return values;
  }

  private readValue(field: Field): unknown {
    const { view, at } = this;
    if (at === this.end) {
      console.warn('Read DataView Out of Length', field.name);
      return undefined;
    }
    switch (field.type) {
      case 'byte':
        this.at = at + 1;
        return view.getInt8(at);
      case 'short':
        this.at = at + 2;
        return view.getInt16(at);
      case 'int':
        this.at = at + 4;
        return view.getInt32(at);
      case 'float':
        this.at = at + 8;
        return view.getFloat64(at);
      case 'string':
        return this.readText();
      default:
        return this.readList(field.items);
    }
  }

  private readCount() {
    const count = this.view.getInt16(this.at);
    this.at += 2;
    return Math.max(count, 0);
  }

  /** Texts are one line in every message: names, what players write, ids. */
  private readText() {
    const units = new Array<number>(this.readCount());
    const { view } = this;
    let { at } = this;
    for (let i = 0; i < units.length; i++) {
      units[i] = view.getUint16(at);
      at += 2;
    }
    this.at = at;
    return oneLine(String.fromCharCode.apply(null, units));
  }

  /** Returns `undefined` if the frame ends before the list does, so that no listener gets an incomplete item. */
  private readList(items: Field[]) {
    const count = this.readCount();
    const only = items.length === 1 ? items[0] : undefined;
    const list: unknown[] = [];
    for (let i = 0; i < count; i++) {
      const item = only ? this.readValue(only) : this.readRecord(items);
      if (item === undefined) return undefined;
      list.push(item);
    }
    return list;
  }
}

const writer = new Writer();

/**
 * Encodes a message. A server responds with the "receive" direction:
 *
 * ```ts
 * socket.send(writeFrame(CannonFireMsg, 'receive', { place: 2, rotation: 30 }));
 * ```
 */
export function writeFrame<M extends Layout, W extends Direction>(
  message: M,
  direction: W,
  values: Sent<M[W]>,
  header = FIRST_HEADER,
): ArrayBuffer {
  return writer.write(message, fieldsOf(message[direction]), values as Values, header);
}

/**
 * Decodes a frame. Optional fields that are missing at its end are absent, and extra bytes are ignored. A
 * frame that ends inside a number or a text, or before a required field, throws. What a client sends is all required.
 *
 * ```ts
 * if (messageIdOf(frame) === EnterRoomMsg.id) seat(readFrame(EnterRoomMsg, 'send', frame));
 * ```
 */
export function readFrame<M extends Layout, W extends Direction>(
  message: M,
  direction: W,
  frame: ArrayBuffer,
): Received<M[W]> {
  const fields = fieldsOf(message[direction]);
  const required = direction === 'receive' ? message.requiredFields : fields.length;
  return new Reader(new DataView(frame)).readMessage(fields, required, message.refusable) as Received<M[W]>;
}

/** Returns a frame's message id, or `undefined` if the frame is too short. */
export function messageIdOf(frame: ArrayBuffer): number | undefined {
  return frame.byteLength < ID_OFFSET + 2 ? undefined : new DataView(frame).getInt16(ID_OFFSET);
}

export function readHeader(frame: ArrayBuffer): Header {
  const view = new DataView(frame);
  return { serviceId: view.getInt16(0), seq: view.getInt32(4) };
}
