import { loadFile, type Screen, type ShownBy } from '#engine';

/** Every screen by name. `npm start`, the tests and the build generate the list from the screens' files. */
// biome-ignore lint/suspicious/noEmptyInterface: its members are generated.
export interface Screens {}

export type ScreenName = keyof Screens;

/** The screens that fill the stage; their names end in "Scene". */
export type SceneName = Extract<ScreenName, `${string}Scene`>;

/** A screen's script, or its root node when it has none. */
export type ScriptOf<Name> = Name extends keyof Screens
  ? Screens[Name] extends Screen<infer Script>
    ? ShownBy<Script>
    : never
  : // biome-ignore lint/suspicious/noExplicitAny: only tests open screens that are not in the list.
    any;

type ScreenFile = () => Promise<{ default: Screen }>;

/** Looks up screens by name. The entry point provides the list of files; each is loaded on first use. */
class ScreenCatalogue {
  private files: Record<string, ScreenFile> = {};
  private readonly loaded = new Map<string, Screen>();

  setFiles(files: Record<string, ScreenFile>) {
    this.files = files;
    this.loaded.clear();
  }

  get names() {
    return Object.keys(this.files) as ScreenName[];
  }

  /**
   * Calls back exactly once: synchronously if the screen is cached, with `undefined` if it doesn't exist or fails to
   * load. `isWanted` says how long it is requested after a lost connection: see `loadFile`.
   */
  load(name: ScreenName, done: (screen: Screen | undefined) => void, isWanted?: () => boolean) {
    const screen = this.loaded.get(name);
    if (screen) {
      done(screen);
      return;
    }
    const file = Object.hasOwn(this.files, name) ? this.files[name] : undefined;
    if (!file) {
      console.warn(`There is no screen called "${name}".`);
      done(undefined);
      return;
    }
    loadFile(file, isWanted).then(
      (module) => {
        this.loaded.set(name, module.default);
        done(module.default);
      },
      (error) => {
        console.error(`The screen "${name}" can't be loaded:`, error);
        done(undefined);
      },
    );
  }
}

export const screens = new ScreenCatalogue();
