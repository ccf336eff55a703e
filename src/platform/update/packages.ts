import { type Node, world } from '#engine';
import {
  bytesToSize,
  CCGlobal,
  type PackageDownload,
  type PackageFailure,
  Popup,
  Prefaber,
  Toast,
  Waiting,
} from '#framework';
import type { DownloadProgress } from '#src/ui/services/DownloadProgress.tsx';
import { type AppFiles, appFiles, type Manifest } from './app-files.ts';
import { confirm } from './dialog.ts';
import { HotUpdate } from './hot-update.ts';

/** The folder of all packages. The app keeps incomplete downloads beside it. */
const FOLDER = 'app-package-assets';

/** Downloads of this many bytes or more need confirmation: the player may want to wait for another network. */
const LARGE = 2_000_000;

/** How long the full progress bar stays visible, in milliseconds. */
const FULL_BAR_TIME = 100;

/** Downloads a package that is not bundled with the app. */
export const downloadPackage: PackageDownload = (name, done, failed) => {
  const files = appFiles();
  const address = CCGlobal.subpackageVersionAddress;
  if (files && address) {
    new HotUpdatePackage(files, name, `${address}/packages/${name}`, done, failed).start();
  } else {
    Toast('子包地址未配置！').show();
    failed();
  }
};

/** One package download. It ends in exactly one of the callbacks. */
class HotUpdatePackage {
  private readonly update: HotUpdate;
  private ground?: Node;

  constructor(
    private readonly files: AppFiles,
    name: string,
    address: string,
    private readonly done: () => void,
    private readonly failed: PackageFailure,
  ) {
    this.update = new HotUpdate(files, `resources/packages/${name}.manifest`, FOLDER, address);
  }

  start() {
    Waiting.show();
    this.update.checkUpdate(
      (local, remote) => {
        Waiting.hide();
        this.offer(missingBytes(local, remote));
      },
      () => {
        Waiting.hide();
        this.fail();
      },
    );
  }

  private offer(bytes: number) {
    const size = bytesToSize(bytes);
    if (bytes < LARGE) {
      this.fetch(size);
      return;
    }
    confirm(
      `即将下载${size}资源\n建议在WI-FI环境下载`,
      (isConfirmed) => (isConfirmed ? this.fetch(size) : this.end(() => this.failed(true))),
      true,
    );
  }

  private fetch(size: string) {
    let view: DownloadProgress | undefined;
    const show = (progress: number) => {
      if (view) view.progress = progress;
    };
    this.ground = Popup.getScript().createShadow();
    Prefaber('DownloadProgress')
      .attachTo(this.ground)
      .load((it) => {
        view = it;
        it.init(size);
      });
    this.update.startUpdate(
      ({ percent }) => show(percent),
      () => {
        show(1);
        world.after(FULL_BAR_TIME, () => this.end(this.done));
      },
      () => this.fail(),
    );
  }

  private fail() {
    Toast('更新资源失败，请检查网络后重试！').dialogStyle().show();
    this.end(this.failed);
  }

  private end(answer: () => void) {
    this.ground?.destroy();
    // The next package must be compared with its own manifest, not with the one that this package left.
    this.files.remove(`${this.files.writablePath}${FOLDER}/project.manifest`);
    this.files.remove(`${this.files.writablePath}${FOLDER}_temp`);
    answer();
  }
}

/** The total size of all new or changed files. */
function missingBytes({ assets: here = {} }: Manifest, { assets: there = {} }: Manifest) {
  return Object.entries(there)
    .filter(([path, { md5 }]) => here[path]?.md5 !== md5)
    .reduce((total, [, { size }]) => total + Number(size), 0);
}
