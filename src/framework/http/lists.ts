/** Removes damaged entries from a list. Returns `undefined` if all were damaged; a list that came empty is valid. */
export function readList<Row>(rows: Row[] | undefined): Row[] | undefined {
  if (!Array.isArray(rows)) return undefined;
  const usable = rows.filter(Boolean);
  return usable.length || !rows.length ? usable : undefined;
}

/**
 * The same for a list that must have entries, such as the rooms: an empty one returns `undefined` too. Lists that are kept
 * for later go through here, so that one that can't be used counts as missing and is requested again.
 */
export function usableRows<Row>(rows: Row[] | undefined): Row[] | undefined {
  const list = readList(rows);
  return list?.length ? list : undefined;
}
