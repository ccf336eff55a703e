import { md5 } from 'js-md5';
import { StallTimer, world } from '#engine';
import { packages, Sound } from '#framework';
import type { AppFiles, AssetsManager, DownloadState, Manifest } from './app-files.ts';

/** How often damaged or missing files are fetched, and the milliseconds between attempts. */
const TRIES = 3;
const PAUSE = 500;

/** Seconds without progress after which a step has failed: the app may never report its end. */
const PATIENCE = 30;

/** The progress from which a download counts as complete. */
const COMPLETE_FROM = 0.999;

/** Brings some of the game's files up to date. Each of its steps ends in exactly one of its callbacks. */
export class HotUpdate {
  private readonly manager: AssetsManager;

  /** Takes the local manifest's path, the name of the folder for new files, and the server's address. */
  constructor(
    private readonly files: AppFiles,
    manifest: string,
    folder: string,
    address: string,
  ) {
    world.storage.setItem('CUSTOM_PACKAGE_URL', address);
    world.storage.setItem('CUSTOM_VERSION_URL', `${address}/version.manifest`);
    world.storage.setItem('CUSTOM_MANIFEST_URL', `${address}/project.manifest`);
    const downloads = world.device.system === 'android' ? 1 : undefined;
    this.manager = files.createAssetsManager(manifest, files.writablePath + folder, downloads);
  }

  /** Reads the local manifest and fetches the server's. */
  checkUpdate(done: (local: Manifest, remote: Manifest) => void, failed: () => void) {
    const { localManifest } = this.manager;
    const fail = (reason: string) => {
      console.error(reason);
      failed();
    };
    if (!localManifest) {
      fail('本地校验文件加载失败');
      return;
    }
    const timer = new StallTimer(PATIENCE, () => fail('远程校验文件加载超时'));
    this.manager.checkUpdate((remote) => {
      if (timer.hasEnded) return;
      timer.end();
      if (remote) done(localManifest, remote);
      else fail('远程校验文件加载失败');
    });
  }

  /** Downloads the new files. The reported progress never decreases. */
  startUpdate(onProgress: (state: DownloadState) => void, done: () => void, failed: () => void) {
    let reached = 0;
    const fail = () => {
      console.error('文件下载失败');
      failed();
    };
    const timer = new StallTimer(PATIENCE, fail);
    const fetch = (tries: number) =>
      this.manager.update({
        accepts: (path, asset) => this.assetsVerify(path, asset),
        onProgress(state) {
          if (timer.hasEnded) return;
          timer.advance();
          if (state.percent > reached) reached = state.percent < COMPLETE_FROM ? state.percent : 1;
          onProgress({ ...state, percent: reached });
        },
        done(isComplete) {
          if (timer.hasEnded) return;
          if (!isComplete && tries > 1) {
            world.after(PAUSE, () => fetch(tries - 1));
            return;
          }
          timer.end();
          if (isComplete) done();
          else fail();
        },
      });
    fetch(TRIES);
  }

  /**
   * Accepts only files whose digest matches the server's manifest, however often one has been fetched: they are code, and
   * a damaged or altered file must never run.
   */
  private assetsVerify(path: string, { md5: expected }: { md5: string }) {
    const bytes = this.files.read(path);
    const isGood = bytes !== undefined && md5(bytes) === expected;
    if (!isGood) console.error('MD5 ERROR', path);
    return isGood;
  }

  /** Restarts the game with the new files. */
  restart() {
    const { files, manager } = this;
    packages.resetPackagesLoadedKey();
    files.searchPaths = [...(manager.localManifest?.searchPaths ?? []), ...files.searchPaths];
    world.storage.setItem('HotUpdateSearchPaths', JSON.stringify(files.searchPaths));
    Sound.stopAll();
    files.restart();
  }
}
