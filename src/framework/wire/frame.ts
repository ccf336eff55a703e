import type { FieldType, Message, Received, Sent, Template } from './message.ts';

/**
 * Which half of a message travels, as the client sees it. The client writes what it sends and reads what it receives; a
 * server does it the other way round.
 */
export type Way = 'send' | 'receive';

/** What a frame needs to know of its message. */
type Layout = Pick<Message, 'id' | Way | 'refusable' | 'essential'>;

/** What stands before the fields, beside the message's id. */
export interface Header {
  serviceId: number;
  seq: number;
}

const FIRST_HEADER: Header = { serviceId: 1, seq: 1 };
const HEADER_BYTES = 8;
const ID_AT = 2;
/** The widest number. */
const NUMBER_BYTES = 8;
/** Texts and lists travel behind a signed 16-bit count. */
const LONGEST = 32767;

/** A template's field, made ready for quick reading and writing. */
interface Field {
  name: string;
  type: Exclude<FieldType, Template> | 'list';
  /** What each item of a list consists of. */
  items: Field[];
}

const preparedFields = new WeakMap<Template, Field[]>();

function fieldsOf(template: Template): Field[] {
  let fields = preparedFields.get(template);
  if (!fields) {
    fields = Object.entries(template).map(([name, type]) =>
      typeof type === 'string' ? { name, type, items: [] } : { name, type: 'list', items: fieldsOf(type) },
    );
    preparedFields.set(template, fields);
  }
  return fields;
}

type Values = Record<string, unknown>;

/** Fills one block of memory, which grows with the largest frame so far; each frame leaves as a copy of its own size. */
class Writer {
  private size = 1024;
  private view = new DataView(new ArrayBuffer(this.size));
  private at = 0;

  write({ id, refusable = false }: Layout, fields: Field[], values: Values, header: Header): ArrayBuffer {
    this.at = HEADER_BYTES;
    this.view.setInt16(0, header.serviceId);
    this.view.setInt16(ID_AT, id);
    this.view.setInt32(4, header.seq);
    this.writeRecord(refusable && values.code ? fields.slice(0, 1) : fields, values);
    return this.view.buffer.slice(0, this.at) as ArrayBuffer;
  }

  private writeRecord(fields: Field[], values: Values) {
    let next = 0;
    // Most records have their keys in the order of the fields. Walking them is far quicker than looking each one up.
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

  /** The view itself turns what it is given into a number, cuts it toward zero and wraps it into its width. */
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
    if (count > LONGEST) throw new RangeError(`"${field.name}" is too long to be sent: ${count}`);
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

/** Walks through one frame. Reading over its end throws a RangeError. */
class Reader {
  private at = HEADER_BYTES;
  private readonly end: number;
  /** Whether the frame has ended before its last field. */
  private isShort = false;

  constructor(private readonly view: DataView) {
    this.end = view.byteLength;
  }

  readRecord(fields: Field[], refusable = false, essential = ''): Values {
    const values: Values = {};
    for (const field of fields) {
      const { name } = field;
      const value = this.readValue(field);
      values[name] = value;
      if (refusable && name === 'code' && value) break;
      if (this.isShort && name === essential) throw new RangeError(`The frame ends before "${name}" does.`);
    }
    return values;
  }

  private readValue(field: Field): unknown {
    const { view, at } = this;
    if (at === this.end) {
      console.warn('Read DataView Out of Length', field.name);
      this.isShort = true;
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

  private readText() {
    const units = new Array<number>(this.readCount());
    const { view } = this;
    let { at } = this;
    for (let i = 0; i < units.length; i++) {
      units[i] = view.getUint16(at);
      at += 2;
    }
    this.at = at;
    return String.fromCharCode.apply(null, units);
  }

  private readList(items: Field[]) {
    const count = this.readCount();
    const only = items.length === 1 ? items[0] : undefined;
    const list: unknown[] = [];
    for (let i = 0; i < count; i++) {
      const isMissing = this.at === this.end;
      list.push(only ? this.readValue(only) : this.readRecord(items));
      // Stop here, whatever the list's declared length.
      if (isMissing) break;
    }
    return list;
  }
}

const writer = new Writer();

/**
 * Makes the frame of a message. A server answers with the half that the client receives:
 *
 * ```ts
 * socket.send(writeFrame(CannonFireMsg, 'receive', { place: 2, rotation: 30 }));
 * ```
 */
export function writeFrame<M extends Layout, W extends Way>(
  message: M,
  way: W,
  values: Sent<M[W]>,
  header = FIRST_HEADER,
): ArrayBuffer {
  return writer.write(message, fieldsOf(message[way]), values as Values, header);
}

/**
 * Reads the fields of a frame. Fields missing at its end are absent, and more than the message knows of is passed over;
 * a frame that ends inside a field, or without what is essential, throws.
 *
 * ```ts
 * if (messageIdOf(frame) === EnterRoomMsg.id) seat(readFrame(EnterRoomMsg, 'send', frame));
 * ```
 */
export function readFrame<M extends Layout, W extends Way>(
  message: M,
  way: W,
  frame: ArrayBuffer,
): Received<M[W]> {
  const { refusable, essential } = message;
  const reader = new Reader(new DataView(frame));
  return reader.readRecord(fieldsOf(message[way]), refusable, essential) as Received<M[W]>;
}

/** Returns a frame's message id, or `undefined` if the frame is too short. */
export function messageIdOf(frame: ArrayBuffer): number | undefined {
  return frame.byteLength < ID_AT + 2 ? undefined : new DataView(frame).getInt16(ID_AT);
}

export function readHeader(frame: ArrayBuffer): Header {
  const view = new DataView(frame);
  return { serviceId: view.getInt16(0), seq: view.getInt32(4) };
}
