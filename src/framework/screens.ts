import type { Screen, ShownBy } from '#engine';

/** Every screen by name. The list is generated from the screens' files. */
// biome-ignore lint/suspicious/noEmptyInterface: its members are generated.
export interface Screens {}

export type ScreenName = keyof Screens;

/**
 * What a screen's name stands for: its script, or its root node when it has none. Screens that haven't been built yet can
 * be opened all the same; their openers are checked as soon as there is something to check against.
 */
export type ScriptOf<Name> = Name extends ScreenName
  ? Screens[Name] extends Screen<infer Script>
    ? ShownBy<Script>
    : never
  : // biome-ignore lint/suspicious/noExplicitAny: nobody knows yet what it will be.
    any;

type ScreenFile = () => Promise<{ default: Screen }>;

/** Finds screens by name. The program's entry hands over the list of files; each is loaded on first use. */
class ScreenCatalogue {
  private files: Record<string, ScreenFile> = {};
  private readonly loaded = new Map<string, Screen>();
  /** How many files are on their way. */
  loading = 0;

  setFiles(files: Record<string, ScreenFile>) {
    this.files = files;
    this.loaded.clear();
  }

  get names() {
    return Object.keys(this.files);
  }

  has(name: string) {
    return Object.hasOwn(this.files, name);
  }

  /** Calls back exactly once, at once for a screen that is here already, with nothing when there is none. */
  load(name: string, done: (screen: Screen | undefined) => void) {
    const screen = this.loaded.get(name);
    if (screen) {
      done(screen);
      return;
    }
    const file = this.has(name) ? this.files[name] : undefined;
    if (!file) {
      console.warn(`There is no screen called "${name}".`);
      done(undefined);
      return;
    }
    this.loading++;
    file().then(
      (module) => {
        this.loading--;
        this.loaded.set(name, module.default);
        done(module.default);
      },
      (error) => {
        this.loading--;
        console.error(`The screen "${name}" can't be loaded:`, error);
        done(undefined);
      },
    );
  }
}

export const screens = new ScreenCatalogue();
