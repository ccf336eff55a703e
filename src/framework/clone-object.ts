type Filter = (key: string | number, value: unknown, owner: object) => boolean;

/** Copies an array or object, recursively if `deep`. The filter selects the entries to copy. */
export function cloneObject<T>(original: T, deep = false, filter: Filter = () => true): T {
  const copy = (value: unknown) => (deep ? cloneObject(value, deep, filter) : value);
  if (Array.isArray(original)) {
    return original.filter((value, index) => filter(index, value, original)).map(copy) as T;
  }
  if (typeof original !== 'object') return original;
  const entries = Object.entries(original ?? {}).filter(([key, value]) =>
    filter(key, value, original as object),
  );
  return Object.fromEntries(entries.map(([key, value]) => [key, copy(value)])) as T;
}
