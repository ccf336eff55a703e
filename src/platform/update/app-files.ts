/** What the server says of one file. */
interface Asset {
  /** The digest of its bytes. */
  md5: string;
  size: number;
}

/** A list of files that belong together. */
export interface Manifest {
  version: string;
  /** The files by their paths. */
  assets?: Record<string, Asset>;
  /** Where the game has to look for them. */
  searchPaths?: string[];
}

/** How much of a download is here. */
export interface DownloadState {
  /** From 0 to 1. */
  percent: number;
  downloadedBytes: number;
  totalBytes: number;
}

/** Compares the files of one manifest with the server's, and fetches those that differ. */
export interface AssetsManager {
  /** What is on the device now. Absent when it can't be read. */
  readonly localManifest?: Manifest;
  /** Fetches the server's manifest. Calls back once, with nothing when it can't be had or read. */
  checkUpdate(done: (remote?: Manifest) => void): void;
  /**
   * Fetches the files that differ. It keeps only those that the game accepts, and calls back once, with `false` when some
   * are still missing. The next call fetches the missing ones.
   */
  update(options: {
    accepts(path: string, asset: Asset): boolean;
    onProgress(state: DownloadState): void;
    done(isComplete: boolean): void;
  }): void;
}

/** The game's files in an app around it. They can be brought up to date without a new app. */
export interface AppFiles {
  /** The folder that is the game's own, with a slash at its end. */
  readonly writablePath: string;
  /** Where the game's files are looked for, the first place first. The app finds them in the storage when it starts. */
  searchPaths: string[];
  /** The bytes of a file. Nothing when there is none. */
  read(path: string): Uint8Array | undefined;
  /** Removes a file, or a folder with all that is in it. */
  remove(path: string): void;
  /**
   * Takes the path of a manifest among the game's files, the folder for newer ones, and how many may be fetched at the same
   * time. Where the server keeps its manifest and files stands in the storage.
   */
  createAssetsManager(manifest: string, folder: string, downloads?: number): AssetsManager;
  /** Starts the game anew, with the files that are there now. */
  restart(): void;
}

/** Absent where the game runs in a page, whose files are always the newest. */
export const appFiles = () => globalThis.nativeApp?.files;
