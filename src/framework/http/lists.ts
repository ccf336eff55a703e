/** A list without its damaged entries, or `undefined` if none is left of them. A list that came empty is valid. */
export function readList<Row>(rows: Row[] | undefined): Row[] | undefined {
  if (!Array.isArray(rows)) return undefined;
  const usable = rows.filter(Boolean);
  return usable.length || !rows.length ? usable : undefined;
}

/**
 * The same for a list that is never rightly empty, such as the rooms. What is kept for later goes through here, so that a
 * list that can't be used counts as missing and is requested again.
 */
export function usableRows<Row>(rows: Row[] | undefined): Row[] | undefined {
  const list = readList(rows);
  return list?.length ? list : undefined;
}
