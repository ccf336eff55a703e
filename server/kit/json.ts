const MAX_DEPTH = 16;

/**
 * Parses a JSON object from a client. Returns nothing for anything else, and for data that would throw later: nesting
 * deep enough to overflow the stack when it is saved, or a key such as "toString" that breaks `String(value)`.
 */
export function parseObject(text: string): Record<string, unknown> | undefined {
  try {
    const value = JSON.parse(text);
    return value && typeof value === 'object' && isPlain(value, MAX_DEPTH) ? value : undefined;
  } catch {
    return undefined;
  }
}

function isPlain(value: unknown, depthLeft: number): boolean {
  if (!value || typeof value !== 'object') return true;
  return (
    depthLeft > 0 &&
    Object.entries(value).every(([key, child]) => !(key in Object.prototype) && isPlain(child, depthLeft - 1))
  );
}
