import { world } from '#engine';
import { Toast } from '#framework';
import { isFishKind } from '#src/room/fish/kinds.ts';
import { FishInfo, FishPath, type KindInfo } from '#src/room/fish/tables.ts';
import { type GroupType, isKind, sortOf, type Variants } from './records.ts';

const KEY = 'fishdata';

interface Tables {
  FishInfo: Record<string, FishInfo>;
  FishPath: Record<string, Variants>;
}

/** The store can't be read or written. The message is meant for the author. */
class StoreError extends Error {}

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const isNumbers = (list: unknown, length: number) =>
  Array.isArray(list) && list.length === length && list.every(Number.isFinite);

const isGroup = (group: unknown) => isObject(group) && isNumbers(group.index, 2);

const isInfo = (info: unknown) =>
  isObject(info) &&
  typeof info.name === 'string' &&
  (info.group === undefined || [info.group].flat().every(isGroup));

function isPath(path: unknown) {
  if (!isObject(path) || !Array.isArray(path.lengths)) return false;
  const segments = path.lengths.length;
  return (
    segments > 0 &&
    Number.isFinite(path.velocity) &&
    isNumbers(path.lengths, segments) &&
    [path.pointxs, path.pointys].every((values) => isNumbers(values, 3 * segments))
  );
}

const isVariants = (variants: unknown) => Array.isArray(variants) && variants.flat().every(isPath);

const isTable = (table: unknown, isEntry: (entry: unknown) => boolean) =>
  table === undefined || (isObject(table) && Object.values(table).every(isEntry));

function parse(text: string): Partial<Tables> | undefined {
  try {
    const tables: unknown = JSON.parse(text);
    if (isObject(tables) && isTable(tables.FishInfo, isInfo) && isTable(tables.FishPath, isVariants))
      return tables;
  } catch {
    // Not JSON.
  }
  return undefined;
}

/** The tables of the save in progress, which are written once at its end. */
let pending: Tables | undefined;

function read(): Tables {
  if (pending) return pending;
  const tables = parse(world.storage.getItem(KEY) ?? '{}');
  if (!tables) throw new StoreError(`本地存储中的 ${KEY} 已损坏，未作改动。请修复或删除它后刷新页面`);
  // Authors choose the keys, so "constructor" and "__proto__" must be names like any other.
  return {
    ...tables,
    FishInfo: Object.assign(Object.create(null), tables.FishInfo),
    FishPath: Object.assign(Object.create(null), tables.FishPath),
  };
}

function write(tables: Tables) {
  if (pending) {
    pending = tables;
    return;
  }
  try {
    world.storage.setItem(KEY, JSON.stringify(tables));
  } catch (cause) {
    throw new StoreError('保存失败：浏览器的本地存储已满或不可用', { cause });
  }
}

function change(edit: (tables: Tables) => void) {
  const tables = read();
  edit(tables);
  write(tables);
}

/**
 * The author's work: one item of device storage, in the layout of the room's fish tables. Every operation reads the
 * item again, and throws a `StoreError` rather than overwrite a damaged one.
 */
export const EditStorage = {
  /** Starts an absent store with the built-in tables, and checks an existing one. */
  seed() {
    if (world.storage.getItem(KEY) === null) write({ FishInfo, FishPath });
    else read();
  },

  getStorageData: <Key extends keyof Tables>(key: Key) => read()[key],

  setStorageData<Key extends keyof Tables>(key: Key, value: Tables[Key]) {
    write({ ...read(), [key]: value });
  },

  getAllInfoData: () => read().FishInfo,
  getAllPathData: () => read().FishPath,
  getInfoData: (name: string) => read().FishInfo[name],
  getPathData: (name: string) => read().FishPath[name],

  setInfoData(name: string, info?: FishInfo) {
    if (info)
      change((tables) => {
        tables.FishInfo[name] = info;
      });
  },

  setPathData(name: string, paths?: Variants) {
    if (paths)
      change((tables) => {
        tables.FishPath[name] = paths;
      });
  },

  /** Removes an entry with its paths. Groups that name a removed kind stay. */
  removeInfoData(name: string) {
    change((tables) => {
      delete tables.FishInfo[name];
      delete tables.FishPath[name];
    });
  },

  removePathData(name: string, index: number) {
    change((tables) => tables.FishPath[name]?.splice(index, 1));
  },
};

/** Runs a task that uses the store. If the store fails, reports why and returns `undefined`. */
export function withStore<Result>(task: () => Result, report = (message: string) => Toast(message).show()) {
  try {
    return task();
  } catch (error) {
    if (!(error instanceof StoreError)) throw error;
    report(error.message);
    return undefined;
  }
}

/** Stores all of a task's changes or none, so that a record never ends up with another's paths. Reports the outcome. */
export function save(task: () => void) {
  withStore(() => {
    let tables: Tables;
    pending = read();
    try {
      task();
      tables = pending;
    } finally {
      pending = undefined;
    }
    write(tables);
    Toast('已保存').show();
  });
}

/** A kind's stored record, or the room's if it has been deleted from the store. */
export function kindInfoOf(name: string): KindInfo | undefined {
  const info = withStore(() => EditStorage.getInfoData(name)) ?? FishInfo[name];
  return info && isKind(info) && isFishKind(name) ? info : undefined;
}

/**
 * Returns whether a group or shoal may be saved under a name, and shows the reason if not. It may only overwrite an
 * entry of the same sort.
 */
export function checkName(name: string, sort: Exclude<GroupType, 'single'> | 'shoal') {
  return withStore(() => {
    const stored = EditStorage.getInfoData(name);
    const isTaken = isFishKind(name) || (stored && sortOf(stored) !== sort);
    const problem = !name.trim() ? '请输入名称' : isTaken ? '这个名称已被其他类型的数据使用' : undefined;
    Toast(problem).show();
    return !problem;
  });
}
