import type { KeyValueStore } from './world.ts';

/** Stores strings in local storage, or in memory when that is full or blocked. */
export class PageStore implements KeyValueStore {
  private readonly unkept = new Map<string, string>();

  getItem(key: string): string | null {
    return this.unkept.get(key) ?? attempt(() => localStorage.getItem(key)) ?? null;
  }

  setItem(key: string, value: string) {
    // The next visit must not find an older text.
    this.removeItem(key);
    const isKept = attempt(() => {
      localStorage.setItem(key, value);
      return true;
    });
    if (!isKept) this.unkept.set(key, value);
  }

  removeItem(key: string) {
    this.unkept.delete(key);
    attempt(() => localStorage.removeItem(key));
  }
}

function attempt<T>(task: () => T): T | undefined {
  try {
    return task();
  } catch {
    return undefined;
  }
}
