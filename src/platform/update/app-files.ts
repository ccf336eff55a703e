/** A file's entry in a manifest. */
interface Asset {
  /** The digest of its bytes. */
  md5: string;
  size: number;
}

/** The files of one version. */
export interface Manifest {
  version: string;
  /** The files by their paths. */
  assets?: Record<string, Asset>;
  /** The folders in which the game looks for these files. */
  searchPaths?: string[];
}

/** A download's progress. */
export interface DownloadState {
  /** From 0 to 1. */
  percent: number;
  downloadedBytes: number;
  totalBytes: number;
}

/** Compares a local manifest with the server's, and downloads the files that differ. */
export interface AssetsManager {
  /** The installed manifest. Absent if it can't be read. */
  readonly localManifest?: Manifest;
  /** Fetches the server's manifest. Calls back once, with undefined if it can't be fetched or parsed. */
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

/** The game's files inside a native app. They can be updated without updating the app. */
export interface AppFiles {
  /** The game's writable folder, with a trailing slash. */
  readonly writablePath: string;
  /** The folders searched for the game's files, in order. The app reads them from storage when it starts. */
  searchPaths: string[];
  /** The bytes of a file, or undefined if it doesn't exist. */
  read(path: string): Uint8Array | undefined;
  /** Removes a file, or a folder recursively. */
  remove(path: string): void;
  /**
   * Takes the path of a local manifest, the download folder, and the number of parallel downloads. The URLs of the
   * server's manifest and files are read from storage.
   */
  createAssetsManager(manifest: string, folder: string, downloads?: number): AssetsManager;
  /** Restarts the game with the current files. */
  restart(): void;
}

/** Absent in a browser, where the files are always up to date. */
export const appFiles = () => globalThis.nativeApp?.files;
