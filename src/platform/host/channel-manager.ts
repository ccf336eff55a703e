import { easings } from '#engine';
import { CCGlobal, gx, Popup, Toast } from '#framework';
import { lastLogin } from '../login/last-login.ts';
import type { TokenReply } from './operations.ts';
import { bridge } from './proxy.ts';

/** Channels whose name differs from the one their app reports. */
const CHANNEL_NAMES: Record<number, string> = {
  200001069: 'bitoutiao',
  200001070: 'DZ0001',
  200001068: '2345zushou',
  200001074: 'juyou',
  200001075: 'yaoyiyao',
  200001052: 'tianlang',
  200001064: 'fangyu',
};

const REPORT_TYPES = { create_role: 1, enter_game: 2, role_upgrade: 3, exit_game: 4, user_logout: 5 };

/**
 * The login methods that the server may allow: QQ, WeChat, a phone number, as a visitor of the game ("YK") or of the
 * host ("SDKYK"), or the player's account at the host.
 */
const LOGIN_WAYS = [
  'isQQLogin',
  'isWeChatLogin',
  'isPhoneLogin',
  'isYKLogin',
  'isSDKYKLogin',
  'isSDKAccountLogin',
] as const;
export type LoginCheckReply = Record<(typeof LOGIN_WAYS)[number], boolean>;

declare module '#src/framework/gx.ts' {
  interface Registry {
    ChannelManager: ChannelManager;
  }
}

type Account = NonNullable<typeof gx.AccountManager>;

/** The differences between the game's distribution channels, and between its three editions. */
export class ChannelManager implements LoginCheckReply {
  readonly channelName = CHANNEL_NAMES[CCGlobal.appChannel ?? 0] ?? bridge('getAppChannel').called();
  /** Whether the player can write to the customer service. */
  supportCustomerService = false;
  isQQLogin = false;
  isWeChatLogin = false;
  isPhoneLogin = false;
  isYKLogin = false;
  isSDKYKLogin = false;
  isSDKAccountLogin = false;
  /** Whether the host's last account switch was to an account that is new to the game. */
  private isNewRole = false;

  get channelId() {
    return CCGlobal.appChannel;
  }

  onLoginStateData(reply: LoginCheckReply) {
    for (const way of LOGIN_WAYS) this[way] = Boolean(reply[way]);
  }

  isShenLanLieChangVersion() {
    return CCGlobal.appInfo?.gameId === 10001;
  }

  isChaoXiVersion() {
    return CCGlobal.appInfo?.gameId === 10002;
  }

  onShowExitGame() {
    // This store's app shows its own confirmation.
    if (this.channelName === 'oppo') {
      bridge('exit').called();
      return;
    }
    Popup('GameExitPop').show((pop) => pop.init('exitGame'));
  }

  onAccountSwitch({ type }: TokenReply) {
    if (this.isOneOf('qihoo', 'oppo')) this.isNewRole = type === 2;
  }

  onUserLogin() {
    if (!this.isOneOf('qihoo', 'oppo')) return;
    if (this.isNewRole) this.reportUserInfo('create_role');
    this.reportUserInfo('enter_game');
  }

  /** Reports the player's progress to the app store. */
  reportUserInfo(type: keyof typeof REPORT_TYPES) {
    const { AccountManager: account } = gx;
    if (!account || !this.isOneOf('qihoo', 'oppo', 'sllcq_meizu')) return;
    const balanceInfos = [
      { balanceId: '2', balanceName: '金币', balanceNum: String(account.coins) },
      { balanceId: '1', balanceName: '钻石', balanceNum: String(account.jewels) },
    ];
    this.sendReport(account, { balanceInfos, extInfo: '' }, REPORT_TYPES[type]);
  }

  reportUserVipLevel() {
    const { AccountManager: account } = gx;
    if (account && this.isOneOf('sllcq_meizu')) this.sendReport(account);
  }

  private sendReport(account: Account, more: object = {}, type?: number) {
    const report = {
      ...more,
      roleId: String(account.userId),
      roleLevel: String(account.playerLevel),
      roleName: account.userName,
      type,
      vipLevel: String(account.vipLevel),
    };
    bridge('reportUserInfo', JSON.stringify(report)).called();
  }

  /** Some stores sell nothing to visitors. */
  needVisitorBind() {
    return Boolean(gx.AccountManager?.isVisitor) && this.isOneOf('meizu', 'xiaomi');
  }

  /** Lets a visitor bind an account. `onBound` runs on success, `onEnded` after every other outcome. */
  onBindAccount(onBound?: () => void, onEnded?: () => void) {
    if (this.isYKLogin) {
      Popup('PhoneRegisterPop')
        .finally(() => onEnded?.())
        .show();
    } else if (this.isSDKYKLogin) {
      bridge('bindToThirdAccount')
        .listen('RES_THIRD_SDK_ACCOUNT_BIND')
        .called(
          ({ detail }) => {
            lastLogin.turnIntoAccount(gx.AccountManager?.userName ?? '', detail.refreshToken);
            Toast('绑定成功').show();
            gx.AccountManager?.onGetToken(detail);
            onBound?.();
          },
          () =>
            Popup('BindAccountHelpPop')
              .finally(() => onEnded?.())
              .slideIn(400)
              .slideOut(400, 0.3, easings.back.in)
              .show(),
        );
    } else {
      Toast('未配置绑定方式').show();
      onEnded?.();
    }
  }

  private isOneOf(...names: string[]) {
    return names.includes(this.channelName ?? '');
  }
}
