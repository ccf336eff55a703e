import { gx, type HttpLink, isDebugMode, Linker, trycatch } from '#framework';
import { ask } from '../ask.ts';
import { settleStormPlayerType } from '../popups/storm-guide.ts';
import { readRecord } from '../read-record.ts';
import type { AccountManager } from './account-manager.ts';
import { isUsableStatus } from './account-status.ts';
import type { Slices, UserConfig } from './configuration.ts';

const LOGIN_FAILED = '登录失败，请稍后重试！';

type SliceName = keyof Slices;

/** The endpoint and the storage key of each configuration slice. */
const sources = {
  base: { endpoint: 'GetBaseConfig', key: 'BASE_CONFIG' },
  prop: { endpoint: 'GetPropConfig', key: 'PROP_CONFIG' },
  task: { endpoint: 'GetTaskConfig', key: 'TASK_CONFIG' },
} as const;

/** One attempt to make an account ready for the game: its status first, then the configuration. It ends exactly once. */
export class Login {
  private hasEnded = false;

  constructor(
    private readonly account: AccountManager,
    private readonly done: () => void,
    private readonly failed: (reason?: string) => void,
  ) {}

  start() {
    this.ask(Linker('GetUserStatusNew'), (status) => {
      if (!isUsableStatus(status)) {
        this.fail(LOGIN_FAILED);
        return;
      }
      this.account.onRefreshAccount(status);
      this.ask(Linker('GetUserConfig'), (config) => this.configure(config));
    });
  }

  /** There is no reason when the player cancelled the login. */
  fail(reason?: string) {
    if (this.hasEnded) return;
    this.hasEnded = true;
    this.failed(reason);
  }

  private ask<Reply>(link: HttpLink<Reply>, next: (reply: Reply) => void) {
    ask(
      link.showMessage(false),
      (reply) => {
        if (!this.hasEnded) next(reply);
      },
      (message) => this.fail(message || LOGIN_FAILED),
    );
  }

  private configure(config: UserConfig) {
    const { account } = this;
    account.initConfig = config;
    account.duelMinLevel = Number.parseInt(config.abyssScore ?? '', 10) || account.duelMinLevel;
    account.vipConfig.initUserData(config.vip);
    account.remoteVersion = config.dataVersion;
    account.localVersion = readRecord(gx.GameManager.getLocalStorage('CONFIG_VERSION'));

    let left = 2;
    const onLoaded = () => {
      if (--left === 0) this.finish();
    };
    // The items read the table of VIP levels.
    this.load('base', () => this.load('prop', onLoaded));
    this.load('task', onLoaded);
  }

  /** Loads a slice from the device's cache if that has the server's version, or else from the server. */
  private load(name: SliceName, next: () => void) {
    const { endpoint, key } = sources[name];
    const { localVersion, remoteVersion } = this.account;
    const version = remoteVersion[name];
    const isCached = !isDebugMode() && version !== undefined && version === localVersion[name];
    // Only an unusable cached copy is loaded again; a later error must not cause that.
    const isLoaded =
      isCached && trycatch(() => this.apply(name, JSON.parse(gx.GameManager.getLocalStorage(key) ?? '')));
    if (isLoaded) {
      next();
      return;
    }
    this.ask(Linker(endpoint), (slice) => {
      if (this.apply(name, slice)) {
        gx.GameManager.setLocalStorage(key, JSON.stringify(slice));
        this.account.saveConfigVersion(name);
      } else if (name !== 'task') {
        this.fail(LOGIN_FAILED);
        return;
      }
      // Missing tasks are requested again when a screen needs them.
      next();
    });
  }

  /** Returns whether the slice has what the game needs. Only then may the device keep it. */
  private apply<Name extends SliceName>(name: Name, slice: Slices[Name]) {
    if (!this.appliers[name](slice)) return false;
    const initConfig: Record<string, unknown> = this.account.initConfig;
    for (const [key, value] of Object.entries(slice)) initConfig[key] ??= value;
    return true;
  }

  private readonly appliers: { [Name in SliceName]: (slice: Slices[Name]) => boolean } = {
    base: (base) => {
      const { account } = this;
      account.roomConfig.initConfigData(base);
      account.batteryConfig.initConfigData(base);
      account.vipConfig.initConfigData(base.vip);
      account.pokerConvertConfig = (base.pokerConvertEventConfig ?? []).map((convert) => ({
        ...convert,
        patternGroupDetail: convert.patternGroupDetail.split('#'),
      }));
      account.duelConfig = [...(base.abyssDuelPlayConfigs ?? [])].sort((a, b) => a.id - b.id);
      return account.roomConfig.data !== undefined && account.vipConfig.data !== undefined;
    },
    prop: (slice) => {
      const { propsConfig } = this.account;
      propsConfig.initConfigData(slice);
      return propsConfig.data !== undefined;
    },
    task: (slice) => {
      const { taskConfig } = this.account;
      taskConfig.initConfigData(slice);
      return taskConfig.taskConfig.length > 0;
    },
  };

  private finish() {
    const { account } = this;
    account.chargeHandler?.initChargeHandler();
    account.propsConfig.initPropsNum(account.statusData.userProp ?? []);
    account.phoneConfig.refreshData();
    account.getDailyFirstChargeStatus();
    this.settleStormType();
    // An error in the first scene is a failure too, so that the player can try again.
    this.done();
    this.hasEnded = true;
  }

  /** Decides once whether the warhead storm treats this player as new. */
  private settleStormType() {
    const { isThreeDaySign, threeDaySign } = this.account;
    settleStormPlayerType(threeDaySign === 1 && !isThreeDaySign);
  }
}
