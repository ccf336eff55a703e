import { Component, defineEvent, world } from '#engine';
import {
  bytesToSize,
  CCGlobal,
  gx,
  isDebugMode,
  Linker,
  type PackageTable,
  Popup,
  Prefaber,
  packages,
  Transfer,
} from '#framework';
import { version } from '../../../package.json';
import { ask } from '../ask.ts';
import type { AppUpdateInfo } from '../host/operations.ts';
import { bridge } from '../host/proxy.ts';
import { readRecord } from '../read-record.ts';
import { appFiles, type DownloadState } from './app-files.ts';
import { confirm } from './dialog.ts';
import type { HotUpdateTransferLayer } from './HotUpdateTransferLayer.tsx';
import { HotUpdate } from './hot-update.ts';
import { downloadPackage } from './packages.ts';

/** The update URLs, and other settings that the server sends before the login. */
export interface HotUpdateAddressReply {
  /** 1 where players can write to the customer service. */
  keFuSwitch?: number;
  /** The base URL of the remote packages. */
  subpackageVersionAddress?: string;
  /** The base URL of the game's own files. Absent when there is no update. */
  address?: string;
  /** A picture to show during the update. */
  updatePrompt?: string;
}

/** Sent from the login scene's root when no update is pending and the player may log in. */
export const UPDATE_SKIP = defineEvent('update-skip');

/** The app's `force` value for "no update". */
const NO_UPDATE = 9;

/** Checks for updates before the player can log in. */
export class CheckVersion extends Component {
  private readonly files = appFiles();
  private offersApp = false;

  /** Calls back as soon as the version is known. */
  checkVersion(onVersion: () => void) {
    packages.setPackagesConfig(this.readResource('packages.json') as PackageTable);
    packages.download = downloadPackage;
    CCGlobal.gameVersion = String(this.readResource('version.manifest').version ?? version);
    onVersion();
    this.checkAppUpdate();
  }

  /** A browser page has neither file: it bundles all packages, and its version is compiled in. */
  private readResource(name: string) {
    const bytes = this.files?.read(`resources/${name}`);
    return readRecord(bytes && new TextDecoder().decode(bytes));
  }

  private checkAppUpdate() {
    // No response counts as no update, and a later one must not interrupt the player.
    let isWaiting = true;
    bridge('getUpdateInfo')
      .listen('RES_GET_UPDATE_INFO')
      .finally(() => {
        isWaiting = false;
        if (this.isValid) this.checkHotUpdate();
      })
      .called(
        this.whileValid(({ detail }) => {
          // An empty response also means no update.
          if (isWaiting && detail?.force !== undefined && detail.force !== NO_UPDATE) this.offerApp(detail);
        }),
      );
  }

  private offerApp(info: AppUpdateInfo) {
    this.offersApp = true;
    Popup('UpdatePop').show((pop) => pop.initView(info));
  }

  /** Requests the update addresses. They are needed for the packages even if the player declined an app update. */
  private checkHotUpdate() {
    ask(
      Linker('HotUpdateNew', { channelId: CCGlobal.appChannel })
        .forAnyone()
        .showMessage(Boolean(this.updatableFiles)),
      this.whileValid((reply) => this.onAddress(reply)),
      this.whileValid(() => this.onCheckFailed()),
    );
  }

  /** If there is nothing to update, the login will report any network error. */
  private onCheckFailed() {
    if (this.updatableFiles) onUpdateError();
    else this.skip();
  }

  /**
   * A browser page is always up to date, an app update on offer replaces the hot update, and a player whom the host has
   * logged in meanwhile is not interrupted.
   */
  private get updatableFiles() {
    return this.offersApp || gx.AccountManager ? undefined : this.files;
  }

  private onAddress({
    keFuSwitch,
    subpackageVersionAddress,
    address,
    updatePrompt,
  }: HotUpdateAddressReply = {}) {
    gx.ChannelManager.supportCustomerService = keFuSwitch === 1;
    CCGlobal.subpackageVersionAddress = subpackageVersionAddress;
    const files = this.updatableFiles;
    if (!files || !address || isDebugMode()) {
      this.skip();
      return;
    }
    const update = new HotUpdate(files, 'resources/project.manifest', 'app-assets', address);
    update.checkUpdate(
      this.whileValid((local, remote) => {
        if (local.version === remote.version || !this.updatableFiles) this.skip();
        else startUpdate(update, updatePrompt);
      }),
      this.whileValid(() => this.onCheckFailed()),
    );
  }

  private skip() {
    this.node.emits(UPDATE_SKIP);
    this.destroy();
  }
}

/** From here on the update goes on even if the host logs a player in, and ends with a restart or on the login screen. */
function startUpdate(update: HotUpdate, picture?: string) {
  const start = (layer?: HotUpdateTransferLayer) => {
    layer?.init(picture);
    Transfer.transfer = layer;
    update.startUpdate(
      (state) => layer && showProgress(layer, state),
      () => world.after(0, () => update.restart()),
      () => {
        if (Transfer.transfer === layer) Transfer.transfer = undefined;
        layer?.hide();
        onUpdateError();
      },
    );
  };
  Prefaber('HotUpdateTransferLayer').attachTo(Transfer.parent).load(start, start);
}

function showProgress(
  layer: HotUpdateTransferLayer,
  { percent, downloadedBytes, totalBytes }: DownloadState,
) {
  layer.setProgress(percent);
  if (percent === 1) layer.setText('更新完成，正在解压中...');
  else if (totalBytes <= 0) layer.setText('准备更新...');
  else layer.setText(`正在更新：${bytesToSize(downloadedBytes)}/${bytesToSize(totalBytes)}`);
}

/** The check restarts on the login screen. The host may have logged a player in by then. */
function onUpdateError() {
  confirm('更新失败，请检查网络后重进！', () => gx.GameManager.onUserLogout());
}
