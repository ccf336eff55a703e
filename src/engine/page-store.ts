import type { KeyValueStore } from './world.ts';

/** Stores strings in local storage, or in memory when that is full or blocked. */
export class PageStore implements KeyValueStore {
  private readonly inMemory = new Map<string, string>();

  getItem(key: string): string | null {
    return this.inMemory.get(key) ?? attempt(() => localStorage.getItem(key)) ?? null;
  }

  setItem(key: string, value: string) {
    // If the write fails, the next session must not read the stale value.
    this.removeItem(key);
    const isStored = attempt(() => {
      localStorage.setItem(key, value);
      return true;
    });
    if (!isStored) this.inMemory.set(key, value);
  }

  removeItem(key: string) {
    this.inMemory.delete(key);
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
