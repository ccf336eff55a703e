import { bus, type Node, world } from '#engine';
import {
  CCGlobal,
  dateOf,
  gx,
  Linker,
  newBuryingPoint,
  ON_BEAT_HTTP_RECEIVED,
  Popup,
  Prefaber,
  readList,
  SdkLinker,
  serverClock,
  Toast,
  trycatch,
} from '#framework';
import { notifyBadge } from '#ui';
import { ask } from '../ask.ts';
import type { TokenReply } from '../host/operations.ts';
import { bridge } from '../host/proxy.ts';
import { isBuyable, type MallProduct } from '../pay/goods.ts';
import { completeLatePayments } from '../pay/ordered.ts';
import { setStormGuideStep } from '../popups/storm-guide.ts';
import { AccountStatus, isUsableStatus } from './account-status.ts';
import type { DuelPlayConfig, PokerConvert, UserConfig } from './configuration.ts';
import { EVENT_NEW_DAY, EVENT_USERINFO_CHANGE } from './events.ts';
import { Login } from './login.ts';
import { COIN, JEWEL } from './props-config.ts';

/** An offer or event of the activity centre. */
export interface ActivityEntry {
  activityId: number;
  activityType: number;
  activityName?: string;
  /** Sorts the tabs, ascending. */
  order?: number;
  /** Only an entry with 0 has a tab in the centre. */
  showType?: number;
  /** The tab's corner flag: 0 none, 1 new, 2 limited time, 3 recommended. */
  showStatus?: number;
  bannerUrl?: string;
  /** The rule picture; for a limited sale, its settings as JSON. */
  ruleUrl?: string;
  /** Whether the player can claim something now. */
  canDrawAble?: boolean;
}

export interface DailyChargeStatus {
  anyStatus: number;
  singleSumStatus: number;
  awardVip: number;
  award: string;
}

declare module '#src/framework/gx.ts' {
  interface Registry {
    /** Absent while nobody is logged in. */
    AccountManager?: AccountManager;
  }
}

/** Milliseconds after which a payment no longer holds back the next one, since some hosts never answer. */
const PAYMENT_LIMIT = 180_000;

/** Milliseconds between the attempts to refresh the account. */
const RETRY_DELAY = 10_000;

/** The versions of the configuration slices that the client caches. */
type ConfigVersions = Partial<Record<string, number>>;

/** The player's account. There is one for each login, in `gx.AccountManager`. */
export class AccountManager extends AccountStatus {
  /** The player may still choose a new name. */
  updateNickName = false;
  /** The payments that have not ended, with the time when each began. */
  readonly payments = new Set<{ start: number }>();
  /** How many requests that grant or spend something have succeeded. */
  grantsAnswered = 0;

  /** The configuration that was loaded at login. */
  initConfig: Partial<UserConfig> = {};
  duelConfig: DuelPlayConfig[] = [];
  /** The scene number that WeChat reported when the game last came to the foreground. */
  scene = 0;
  /** The lowest cannon level that may duel. */
  duelMinLevel = 10_001;
  pokerConvertConfig: (Omit<PokerConvert, 'patternGroupDetail'> & { patternGroupDetail: string[] })[] = [];
  localVersion: ConfigVersions = {};
  remoteVersion: ConfigVersions = {};

  /** Whether a phone number can still be bound, and the award for it. */
  canBindPhone = false;
  bindPhoneAwards: { propId: number; propNumAdd: number }[] = [];
  /** The earliest time for the next SMS code when binding a phone, in seconds. */
  SMSAvailableTimeStamp?: number;

  dailyChargeAnyStatus?: number;
  dailyChargeSingleSumStatus?: number;
  dailyChargeVipLevel?: number;
  dailyChargeAward?: string;

  private login?: Login;
  private readonly createdAt = world.uptime();
  /** The server's day on which the account was loaded, or last refreshed for a new day. */
  private day?: string;
  private isStartingDay = false;
  /** Cancels the next attempt of `refreshUntilAnswered`. */
  private cancelRefresh = () => {};

  /** Whether the player is still logged in. `gx.AccountManager` stays until the login scene has opened. */
  get isLoggedIn() {
    return gx.AccountManager === this && CCGlobal.accessToken !== '';
  }

  /** A payment is in progress: from the call to the host until its awards have been shown and the account refreshed. */
  get isOpenPayCalled() {
    return [...this.payments].some(({ start }) => world.uptime() - start < PAYMENT_LIMIT);
  }

  /** The text of the first-charge offer. */
  get firstRechargeTips() {
    return this.initConfig.firstRechargeTips;
  }

  /** Loads the account after login. Calls exactly one of the callbacks; a logout fails without a reason. */
  onLogin(token: TokenReply, done: () => void, failed: (reason?: string) => void) {
    this.takeToken(token);
    this.login = new Login(this, done, failed);
    this.login.start();
    bus.on(ON_BEAT_HTTP_RECEIVED, () => this.checkDay(), this);
  }

  /** Stores the new token of a visitor who has bound an account. */
  onGetToken(token: Partial<TokenReply>) {
    if (!token.accessToken) return;
    this.takeToken(token);
    this.refreshAccount();
    this.getAccountIsBind();
  }

  private takeToken({ accessToken = '', updateNickName = false }: Partial<TokenReply>) {
    CCGlobal.accessToken = accessToken;
    this.updateNickName = updateNickName;
  }

  /** Calls `done` when the account has been refreshed, then `ended` in every case. */
  refreshAccount(done?: () => void, ended?: () => void, showsMessage = true) {
    if (!CCGlobal.accessToken) {
      ended?.();
      return;
    }
    const dropSavedChanges = this.preferences.expectStatus();
    const { grantsAnswered } = this;
    // Something was granted or spent after the request had been sent, so the status may not include it.
    const isOutdated = () => grantsAnswered !== this.grantsAnswered;
    Linker('GetUserStatusNew')
      .showMessage(showsMessage)
      .finally((end) => {
        if (end === 'success' && isOutdated()) this.refreshAccount(done, ended, showsMessage);
        else ended?.();
      })
      .request((status) => {
        if (!isUsableStatus(status) || isOutdated()) return;
        dropSavedChanges();
        this.onRefreshAccount(status);
        done?.();
      }, 'ignore');
  }

  /**
   * Refreshes the account after some milliseconds, and then again for as long as the server is out of reach. Returns a
   * function that cancels the first attempt.
   */
  refreshUntilAnswered(delay = 0): () => void {
    let isRefreshed = false;
    const onRefreshed = () => {
      isRefreshed = true;
    };
    const tryAgain = () => {
      if (isRefreshed) return;
      // One attempt will do for all that have failed.
      this.cancelRefresh();
      this.cancelRefresh = this.refreshUntilAnswered(RETRY_DELAY);
    };
    return world.after(
      delay,
      () => this === gx.AccountManager && this.refreshAccount(onRefreshed, tryAgain, false),
    );
  }

  /** Refreshes what the server resets at midnight. If that fails, the next heartbeat tries again. */
  private checkDay() {
    const { day } = serverClock;
    // The device's clock may be days off, so only the first heartbeat tells on which day the player has logged in.
    this.day ??= dateOf(serverClock.now - world.uptime() + this.createdAt).format('yyyy-MM-dd');
    if (day === this.day || this.isStartingDay) return;
    this.isStartingDay = true;
    const start = () => {
      this.day = day;
      this.taskConfig.refreshData();
      this.getDailyFirstChargeStatus();
      this.refreshActivityList(false, undefined, () => this.emits(EVENT_NEW_DAY));
    };
    const end = () => {
      this.isStartingDay = false;
    };
    this.refreshAccount(start, end, false);
  }

  /** Stops everything that belongs to this account. */
  onUserLogout() {
    this.login?.fail();
    this.payments.clear();
    bus.offOwner(this);
  }

  /** Records that the cached slice now has the server's version. */
  saveConfigVersion(slice: string) {
    this.localVersion[slice] = this.remoteVersion[slice] ?? 0;
    gx.GameManager.setLocalStorage('CONFIG_VERSION', JSON.stringify(this.localVersion));
  }

  getPokerConvertInfoById(id: number) {
    return this.pokerConvertConfig.find((convert) => convert.id === id);
  }

  // Payment

  /** Starts a purchase. Some stores require visitors to bind an account first. */
  openPay(goods: MallProduct, paid?: () => void, failed?: () => void) {
    const pay = () => this.openGamePay(goods, paid, failed);
    if (gx.ChannelManager.needVisitorBind()) gx.ChannelManager.onBindAccount(pay, failed);
    else pay();
  }

  /** Does nothing while another payment is in progress. */
  openGamePay(goods: MallProduct, paid?: () => void, failed?: () => void) {
    if (this.isOpenPayCalled) return;
    const payment = { start: world.uptime() };
    this.payments.add(payment);
    const ending = (callback: () => void) => () => {
      this.payments.delete(payment);
      if (!this.isLoggedIn) return;
      completeLatePayments();
      callback();
    };
    const onFailed = ending(() => trycatch(() => failed?.()));
    const onPaid = ending(() => {
      trycatch(() => paid?.());
      this.getDailyFirstChargeStatus();
      newBuryingPoint('A_VELQUIN0114000005', {
        pay_money: goods.price,
        goods_id: goods.awardsList,
        pay_status: 3,
      });
    });
    bridge('gameOpenPay', goods, onPaid, onFailed).called();
  }

  /** Returns whether a product can be bought, and shows the reason if not. */
  onIsCanBuy(product: MallProduct, reason = '您已购买过该礼包,请不要重复购买!') {
    const canBuy = isBuyable(product);
    if (!canBuy) Toast(reason).show();
    return canBuy;
  }

  /** Requests the status of the award for today's first payment. Calls one of the two callbacks. */
  getDailyFirstChargeStatus(done?: () => void, failed?: () => void) {
    if (!this.switchConfig.findStateByName('dailyFirstCharge')) {
      done?.();
      return;
    }
    const take = ({ anyStatus, singleSumStatus, awardVip, award }: DailyChargeStatus) => {
      this.dailyChargeAnyStatus = anyStatus;
      this.dailyChargeSingleSumStatus = singleSumStatus;
      this.dailyChargeVipLevel = awardVip;
      this.dailyChargeAward = award;
      notifyBadge('DAILY_FIRST_CHARGE', anyStatus === 1 || singleSumStatus === 1);
      done?.();
    };
    ask(Linker('GetDailyChargeStatus'), take, failed);
  }

  // Requests shared by many screens

  /** Shows a player's avatar under a node, optionally framed, and passes its cell to the callback. */
  setHeadImage(
    head: string | number,
    parent: Node,
    frame?: string | number,
    done?: (cell: UserHeadCell) => void,
    scale?: number,
  ) {
    const show = (cell: UserHeadCell) => {
      cell.initHead(head, frame);
      cell.setHeadSize(scale || 1);
      done?.(cell);
    };
    const cell = parent.find('UserHead')?.getScript() as UserHeadCell | undefined;
    if (cell) {
      cell.reset();
      show(cell);
    } else {
      Prefaber('UserHead').attachTo(parent).load(show);
    }
  }

  /** Requests whether the player can still bind a phone number. `EVENT_USERINFO_CHANGE` announces the answer. */
  getAccountIsBind(done?: (reply: unknown) => void) {
    SdkLinker('GetAccountIsBindPhone')
      .showMessage(false)
      .request((reply = {}) => {
        const awards = { [JEWEL]: reply.changeDiamond, [COIN]: reply.changeMoney };
        this.canBindPhone = reply.isBind ?? false;
        this.bindPhoneAwards = Object.entries(awards).flatMap(([id, count]) =>
          count ? [{ propId: Number(id), propNumAdd: count }] : [],
        );
        this.emits(EVENT_USERINFO_CHANGE);
        done?.(reply);
      }, 'ignore');
  }

  /** Calls `done` with the new list, then `ended` in every case. */
  refreshActivityList(showLoading = false, done?: (list: ActivityEntry[]) => void, ended?: () => void) {
    Linker('GetActivityList')
      .showLoading(showLoading)
      .finally(() => ended?.())
      .request((list) => {
        // The menus can't do without a list.
        this.initConfig.activity = readList(list) ?? this.initConfig.activity;
        this.chargeHandler?.initChargeHandler();
        done?.(this.initConfig.activity ?? []);
      }, 'ignore');
  }

  getActivityIdByType(type: number) {
    return this.initConfig.activity?.find(({ activityType }) => activityType === type)?.activityId;
  }

  /** Shows new players the warhead storm. */
  showNewUserStormGuide() {
    Popup('WarheadStormNewGuidePop').show(undefined, (result) => {
      if (result === 'skip') setStormGuideStep('ended');
    });
  }
}

interface UserHeadCell {
  headType: number;
  reset(): void;
  initHead(head: string | number, frame?: string | number): void;
  setHeadSize(scale: number): void;
}
