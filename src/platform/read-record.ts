/** Parses a JSON object. Returns an empty one for any other text. */
export function readRecord<Value = unknown>(text: string | null | undefined): Record<string, Value> {
  try {
    const value = JSON.parse(text || '{}');
    return typeof value === 'object' && !Array.isArray(value) ? (value ?? {}) : {};
  } catch {
    return {};
  }
}
