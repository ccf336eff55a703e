import { BaseLinker } from '#framework';
import { readRecord } from '../read-record.ts';

interface Change {
  value: unknown;
  isSaved: boolean;
}

/**
 * The preferences stored on the server. A change made here overrides the server's value until a status arrives that was
 * requested after the change was saved; from then on another device may change it again.
 */
export class Preferences {
  private stored: Record<string, unknown> = {};
  private readonly changes = new Map<string, Change>();

  get values(): Readonly<Record<string, unknown>> {
    const changed = [...this.changes].map(([key, { value }]) => [key, value]);
    return { ...this.stored, ...Object.fromEntries(changed) };
  }

  /** Loads the JSON text from a status response. */
  load(text: string | undefined) {
    this.stored = readRecord(text);
  }

  save(key: string, value: unknown) {
    this.changes.set(key, { value, isSaved: false });
    const sent = [...this.changes.values()];
    BaseLinker('UserPreference', { content: JSON.stringify(this.values) }).request(() => {
      for (const change of sent) change.isSaved = true;
    }, 'ignore');
  }

  /** Call this when a status is requested, and the returned function when it has arrived. */
  expectStatus() {
    const saved = [...this.changes].filter(([, { isSaved }]) => isSaved);
    return () => {
      for (const [key, change] of saved) if (this.changes.get(key) === change) this.changes.delete(key);
    };
  }
}
