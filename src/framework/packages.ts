import { world } from '#engine';

const PACKAGES_LOADED_KEY = 'PACKAGES_LOADED_KEY';

/** Names the screens that each remote package brings, as "popups/RulePop", "prefabs/ArenaLayer" or a scene's name. */
export type PackageTable = Record<string, { prefabs: string[] }>;

/** Runs when a package can't be had, or the player has declined to download it. */
export type PackageFailure = (isDeclined?: boolean) => void;

/** Fetches a package and calls exactly one of the two callbacks. */
export type PackageDownload = (name: string, done: () => void, failed: PackageFailure) => void;

interface Request {
  package: string;
  present: () => void;
  failed?: PackageFailure;
}

/** Screens that aren't on the device yet. Their package is downloaded when the first of them is opened. */
class Packages {
  private table: PackageTable = {};
  private loaded: Record<string, true> = {};
  /** Requests waiting for a download. The first one's package is downloading. */
  private queue: Request[] = [];

  /** Set by whoever can download. */
  download: PackageDownload = (name, _done, failed) => {
    console.error(`Nothing can download the package "${name}".`);
    failed();
  };

  setPackagesConfig(table: PackageTable) {
    this.table = table;
    this.loaded = readLoaded();
  }

  /** Calls back when the screen's package is on the device: at once, or after a download; only one runs at a time. */
  checkRemotePackage(screen: string, present: () => void, failed?: PackageFailure) {
    const name = Object.keys(this.table).find((key) => this.table[key]?.prefabs.includes(screen));
    if (!name || this.loaded[name]) {
      present();
      return;
    }
    this.queue.push({ package: name, present, failed });
    if (this.queue.length === 1) this.downloadNext();
  }

  private downloadNext() {
    const name = this.queue[0]?.package;
    if (!name) return;
    const end = (answer: (request: Request) => void) => {
      const waiting = this.queue.filter((request) => request.package === name);
      this.queue = this.queue.filter((request) => request.package !== name);
      this.downloadNext();
      waiting.forEach(answer);
    };
    const done = () => {
      this.loaded[name] = true;
      world.storage.setItem(PACKAGES_LOADED_KEY, JSON.stringify(this.loaded));
      end((request) => request.present());
    };
    this.download(name, done, (isDeclined) => end((request) => request.failed?.(isDeclined)));
  }

  /** Sends every package through the download again. An update does this before it restarts the client. */
  resetPackagesLoadedKey() {
    world.storage.setItem(PACKAGES_LOADED_KEY, '');
  }
}

function readLoaded(): Record<string, true> {
  try {
    return JSON.parse(world.storage.getItem(PACKAGES_LOADED_KEY) || '{}');
  } catch {
    return {};
  }
}

export const packages = new Packages();
