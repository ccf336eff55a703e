/*
 * Maps the game's operations to the methods of the iOS app. Plain entries go through `methodsOf`;
 * those whose arguments are dropped or reordered are written out below them. The callers use the
 * same argument order as on Android, so the differences stay inside this table. Leaving the app
 * after an update uses the same native method as a normal exit.
 */
import { payInIosApp } from '../pay/in-app.ts';
import { iosCodes, updateStates } from './codes.ts';
import { callApp, logText, methodsOf } from './native-app.ts';
import type { PlatformTable } from './operations.ts';

/**
 * The native class that receives the calls. Its methods are named by Objective-C selectors, with
 * one colon per argument: `phoneLogin:withPsw:` takes two.
 */
const CLASS = 'GameTools';

/** The iOS app. */
export const iosHost: PlatformTable = {
  codes: iosCodes,
  isType: (type) => type === 'IOS',
  operations: {
    ...methodsOf(CLASS, {
      getDeviceInfo: 'getDeviceInfo',
      getAppChannel: 'getChannelName',
      getDeviceId: 'getDeviceId',
      getGameID: 'getGameId',
      getHost: 'getHost',
      getUpdateInfo: 'getUpdateInfo',
      visitorLogin: 'visitorLogin',
      canVisitorLogin: 'canVisitorLogin',
      autoLogin: 'autoLogin',
      wxLoginByOpenId: 'wxLoginByOpenId:',
      wxLogin: 'wxLogin',
      qqLogin: 'qqLogin',
      phoneLogin: 'phoneLogin:withPsw:',
      logOut: 'logOut',
      sendRegisitCode: 'sendRegisitCode:',
      sendUpdatePswCode: 'sendUpdatePswCode:',
      bindToWX: 'bindToWX',
      bindToQQ: 'bindToQQ',
      updateNickName: 'updateNickName:',
      updateLocalAvatar: 'updateLocalAvatar:',
      updateAvatar: 'updateAvatar',
      queryUserReceiveInfo: 'queryUserReceiveInfo',
      updateUserInfo: 'updateUserReceiveInfo:withName:withPhone:',
      openPay: 'openPay:',
      applePay: 'applePay:',
      buryingPoint: 'buryingPoint:',
      copyText: 'copyText:',
      openUrl: 'openWebUrl:',
      openCSPage: 'openCSPage',
      exit: 'exit',
      updateExit: 'exit',
    }),
    /** Updates are installed from the store's page. */
    updateApp(_force, url) {
      // Opens the URL like any other page; whether the update is forced makes no difference here.
      callApp(CLASS, 'openWebUrl:', url);
    },
    /** This app doesn't support super passwords. */
    regisit(phone, password, smsCode) {
      callApp(CLASS, 'regisit:withPws:withSMCode:', phone, password, smsCode);
    },
    updatePsw(phone, password, smsCode) {
      // The selector takes the password first, so the first two arguments change places. All three
      // are strings, so a wrong order would raise no type error.
      callApp(CLASS, 'updatePsw:withPhone:withSmsCode:', password, phone, smsCode);
    },
    // The order is reversed for the app: head image, nickname, id become id, nickname, head image.
    qqLoginByOpenId(headImg, nickname, openId) {
      callApp(CLASS, 'qqLoginByOpenId:withNickname:withHeadImg:', openId, nickname, headImg);
    },
    debugLog(message) {
      callApp(CLASS, 'debugLog:', logText(message));
    },
    // Answered without asking the app, so callers are always told that there is no update.
    getUpdateState: () => updateStates.UPDATE_STATE_NO_UPDATE,
    gameOpenPay: payInIosApp,
  },
};
