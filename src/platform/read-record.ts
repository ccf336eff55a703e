/** Reads a record from JSON text. Gives an empty one for whatever else the text holds. */
export function readRecord<Value = unknown>(text: string | null | undefined): Record<string, Value> {
  try {
    const value = JSON.parse(text || '{}');
    return typeof value === 'object' && !Array.isArray(value) ? (value ?? {}) : {};
  } catch {
    return {};
  }
}
