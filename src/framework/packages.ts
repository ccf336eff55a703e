import { world } from '#engine';
import { gx } from './gx.ts';

const PACKAGES_LOADED_KEY = 'PACKAGES_LOADED_KEY';

/** The screens in each remote package, as "popups/RulePop", "prefabs/ArenaLayer" or a scene's name. */
export type PackageTable = Record<string, { prefabs: string[] }>;

/** Called when a download fails, or the player declines it or has logged out. */
export type PackageFailure = (isDeclined?: boolean) => void;

/** Fetches a package and calls exactly one of the two callbacks. */
export type PackageDownload = (name: string, done: () => void, failed: PackageFailure) => void;

interface Request {
  package: string;
  /** The player who is logged in. */
  account: typeof gx.AccountManager;
  present: () => void;
  failed?: PackageFailure;
}

/** Remote packages of screens. A package is downloaded when one of its screens is first opened. */
class Packages {
  private table: PackageTable = {};
  private loaded: Record<string, true> = {};
  /** Requests waiting for a download. The first one's package is downloading. */
  private queue: Request[] = [];

  /** Replaced by the module that implements downloads. */
  download: PackageDownload = (name, _done, failed) => {
    console.error(`No downloader is set for the package "${name}".`);
    failed();
  };

  setPackagesConfig(table: PackageTable) {
    this.table = table;
    this.loaded = readLoaded();
  }

  /** Calls back when the screen's package is on the device, downloading it if needed. Downloads run one at a time. */
  checkRemotePackage(screen: string, present: () => void, failed?: PackageFailure) {
    const name = Object.keys(this.table).find((key) => this.table[key]?.prefabs.includes(screen));
    if (!name || this.loaded[name]) {
      present();
      return;
    }
    this.queue.push({ package: name, account: gx.AccountManager, present, failed });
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
      end(({ account, present, failed }) => {
        // After a logout, it must not open a room for the next player.
        if (account === gx.AccountManager) present();
        else failed?.(true);
      });
    };
    this.download(name, done, (isDeclined) => end((request) => request.failed?.(isDeclined)));
  }

  /** Marks every package as not downloaded. An update does this before it restarts the client. */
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
