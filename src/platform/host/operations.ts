import type { Node, Size, Sprite } from '#engine';
import type { DeviceInfo } from '#framework';
import type { MallProduct } from '../pay/goods.ts';

/** The result of every login method. */
export interface TokenReply {
  accessToken: string;
  /** Used to get new tokens later. */
  refreshToken?: string;
  /** The player may still choose a new name. */
  updateNickName?: boolean;
  /** After an account switch at the host: 2 if the account is new to the game. */
  type?: number;
}

/** A newer version of the app. */
export interface AppUpdateInfo {
  /** 0: optional update, 1: mandatory update, 9: no update. */
  force: number;
  url: string;
  description: string;
}

/** Receives a download's progress. */
export interface DownloadListener {
  onProgressChange?(percent: number): void;
  onStateChange?(state: unknown): void;
}

/**
 * All host operations: their arguments, their result, and the name of the response for asynchronous ones. No host
 * supports all of them.
 */
interface Operations {
  getDeviceInfo: { takes: []; gives: DeviceInfo | string; as: 'UPDATE_DEVICE_INFO' };
  /** The distribution channel's name. */
  getAppChannel: { takes: []; gives: string };
  getDeviceId: { takes: []; gives: string };
  /** The edition's id. */
  getGameID: { takes: []; gives: string };
  /** The URL of the app's server. */
  getHost: { takes: []; gives: string };
  /** The data of the push notification that opened the app. */
  getPushExtras: { takes: []; gives: string };
  /** One of `updateStates`. */
  getUpdateState: { takes: []; gives: number };
  getUpdateInfo: { takes: []; gives: AppUpdateInfo | null; as: 'RES_GET_UPDATE_INFO' };

  visitorLogin: { takes: []; gives: TokenReply; as: 'RES_VISITOR_LOGIN' };
  canVisitorLogin: { takes: []; gives: { msg: number }; as: 'RES_CAN_VISITOR_LOGIN' };
  autoLogin: { takes: []; gives: TokenReply; as: 'RES_AUTO_LOGIN' };
  /** Only the browser host has it. It responds with the sharing code. */
  thirdSdkAutoLogin: { takes: []; gives: TokenReply; as: 'RES_SHARE' };
  wxLoginByOpenId: { takes: [openId: string]; gives: TokenReply; as: 'RES_WX_LOGIN_BY_OPEN_ID' };
  qqLoginByOpenId: {
    takes: [headImg: string, nickname: string, openId: string];
    gives: TokenReply;
    as: 'RES_QQ_LOGIN_BY_OPEN_ID';
  };
  wxLogin: { takes: []; gives: TokenReply; as: 'RES_WEI_XIN_LOGIN' };
  qqLogin: { takes: []; gives: TokenReply; as: 'RES_QQ_LOGIN' };
  phoneLogin: { takes: [phone: string, password: string]; gives: TokenReply; as: 'RES_PHONE_LOGIN' };
  /** Logs in with the account that the player has at the host. */
  thirdSdkAccountLogin: { takes: []; gives: TokenReply; as: 'RES_THIRD_SDK_ACCOUNT_LOGIN' };
  /** Verifies the owner of a frozen account. */
  frozenVerify: { takes: [password: string]; gives: TokenReply; as: 'RES_FROZEN_VERIFY' };
  saveToken: { takes: [accessToken: string] };
  logOut: { takes: []; gives: object; as: 'RES_LOG_OUT' };

  sendRegisitCode: { takes: [phone: string]; gives: object; as: 'RES_SEND_REGISIT_CODE' };
  regisit: {
    takes: [phone: string, password: string, smsCode: string, superPassword: string];
    gives: TokenReply;
    as: 'RES_REGISIT';
  };
  sendUpdatePswCode: { takes: [phone: string]; gives: object; as: 'RES_SEND_MODIFY_PASSWORD_CODE' };
  updatePsw: {
    takes: [phone: string, password: string, smsCode: string];
    gives: object;
    as: 'RES_MODIFY_PASSWORD';
  };

  /** Binding returns no token if the account was already bound. */
  bindToWX: { takes: []; gives: Partial<TokenReply>; as: 'RES_WX_BIND' };
  bindToQQ: { takes: []; gives: Partial<TokenReply>; as: 'RES_QQ_BIND' };
  bindToThirdAccount: { takes: []; gives: TokenReply; as: 'RES_THIRD_SDK_ACCOUNT_BIND' };

  updateNickName: { takes: [name: string]; gives: object; as: 'RES_UPDATE_NICKNAME' };
  /** Takes the number of a built-in avatar and returns the new picture. */
  updateLocalAvatar: { takes: [head: string]; gives: { msg: string }; as: 'RES_UPDATE_LOCAL_AVATAR' };
  /** Lets the player choose a picture of their own. */
  updateAvatar: { takes: []; gives: unknown; as: 'RES_UPDATE_AVATAR' };
  queryUserReceiveInfo: { takes: []; gives: unknown; as: 'RES_GET_USER_RECEIVE_INFO' };
  /** Updates the delivery address for prizes. */
  updateUserInfo: {
    takes: [address: string, name: string, phone: string];
    gives: { msg: string };
    as: 'RES_MODIFY_USER_RECEIVE_INFO';
  };

  /** Starts a purchase. Every attempt ends in exactly one of the callbacks. */
  gameOpenPay: { takes: [goods: MallProduct, onPaid?: () => void, onFailed?: () => void] };
  /** The native step of a purchase. Takes the order as JSON text. */
  openPay: { takes: [order: string]; gives: unknown; as: 'RES_PAY' };
  applePay: { takes: [order: string]; gives: unknown; as: 'APPLE_PAY_Res' };

  /** Takes the content and the target of the share, as JSON text. */
  share: { takes: [content: string]; gives: unknown; as: 'RES_SHARE' };
  copyText: { takes: [text: string] };
  openUrl: { takes: [url: string] };
  /** Opens the customer service. */
  openCSPage: { takes: [] };
  /** Opens one of the host's own pages. */
  enterSDKPage: { takes: [page: number] };
  phoneVibrate: { takes: [] };
  /** Leaves the game. */
  exit: { takes: [] };

  updateApp: { takes: [force: number, url: string] };
  /** Leaves the game because a mandatory update was declined. */
  updateExit: { takes: [] };
  hotfixProgress: { takes: [progress: number] };
  /** Downloads the full game as an app. */
  downloadRemoteFile: { takes: [listener: DownloadListener]; gives: string; as: 'DOWNLOAD_FILE' };

  onAgreePrivacy: { takes: [] };
  /** Reports a player's progress to the host's store, as JSON text. */
  reportUserInfo: { takes: [report: string] };
  /** Writes to the app's log. */
  debugLog: { takes: [message: string | object] };
  buryingPoint: { takes: [event: string] };
  newBuryingPoint: { takes: [record: string] };
  /** 1 for a new cannon level, 2 for the use of an item. */
  reportTalkingData: { takes: [type: number, record: string] };
}

export type OperationName = keyof Operations;
export type ArgsOf<Name extends OperationName> = Operations[Name]['takes'];
export type AnswerOf<Name extends OperationName> = Operations[Name] extends { gives: infer Answer }
  ? Answer
  : undefined;
/** The name of an operation's response. */
export type AnswerName<Name extends OperationName = OperationName> = Extract<
  Operations[Name],
  { as: string }
>['as'];

/** What one host can do. */
export interface PlatformTable {
  /** The numeric codes of its responses. If two names share a code, the first one applies. */
  codes: { [Name in AnswerName]?: number };
  operations: {
    // biome-ignore lint/suspicious/noConfusingVoidType: an operation that answers later, or never, gives nothing.
    [Name in OperationName]?: (...args: ArgsOf<Name>) => AnswerOf<Name> | void;
  };
  /** Whether it is of a kind such as "WEIXIN_IOS". */
  isType(type: string): boolean;
  /** The size in design units of the host's own buttons in the screen's upper right corner. */
  corner?: Size;
  /** Host-specific layout adjustments, by name. */
  tweaks?: Record<string, ((...nodes: Node[]) => unknown) | ((sprite: Sprite, picture: string) => unknown)>;
}
