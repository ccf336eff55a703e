import { Component, defineEvent } from '#engine';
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
      .called(({ detail }) => {
        // An empty response also means no update.
        if (isWaiting && detail?.force !== undefined && detail.force !== NO_UPDATE) this.offerApp(detail);
      });
  }

  private offerApp(info: AppUpdateInfo) {
    this.offersApp = true;
    Popup('UpdatePop').show((pop) => pop.initView(info));
  }

  /** Requests the update addresses. They are needed for the packages even if the player declined an app update. */
  private checkHotUpdate() {
    ask(
      Linker('HotUpdateNew', { channelId: CCGlobal.appChannel }).showMessage(Boolean(this.updatableFiles)),
      this.whileValid((reply) => this.onAddress(reply)),
      // If there is nothing to update, the login will report any network error.
      this.whileValid(() => (this.updatableFiles ? this.onUpdateError() : this.skip())),
    );
  }

  /** A browser page is always up to date, and an app update on offer replaces the hot update. */
  private get updatableFiles() {
    return this.offersApp ? undefined : this.files;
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
      (local, remote) => {
        if (local.version === remote.version) this.skip();
        else this.startUpdate(update, updatePrompt);
      },
      () => this.onUpdateError(),
    );
  }

  private startUpdate(update: HotUpdate, picture?: string) {
    const start = (layer?: HotUpdateTransferLayer) => {
      layer?.init(picture);
      Transfer.transfer = layer;
      update.startUpdate(
        onUpdateProgress,
        () => this.nextFrame(() => update.restart()),
        () => this.onUpdateError(),
      );
    };
    Prefaber('HotUpdateTransferLayer').attachTo(Transfer.parent).load(start, start);
  }

  /** The check restarts when the player confirms. */
  private onUpdateError() {
    confirm('更新失败，请检查网络后重进！', () => gx.SceneManager.loadScene('LoginScene'));
  }

  private skip() {
    this.node.emits(UPDATE_SKIP);
    this.destroy();
  }
}

function onUpdateProgress({ percent, downloadedBytes, totalBytes }: DownloadState) {
  Transfer.progress = percent;
  if (percent === 1) Transfer.setText('更新完成，正在解压中...');
  else if (totalBytes <= 0) Transfer.setText('准备更新...');
  else Transfer.setText(`正在更新：${bytesToSize(downloadedBytes)}/${bytesToSize(totalBytes)}`);
}
