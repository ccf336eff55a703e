/*
 * Builds the table of operations that the game can ask of the Android app. An entry pairs an
 * operation's name with a Java method and its signature, and `methodsOf` binds these pairs to one
 * class. `updateApp` and `debugLog` are written out because their arguments must first become
 * strings, and payment has a module of its own. Answers that arrive later are matched to requests
 * by the numbers in `responseCodes`.
 */
import { payInAndroidApp } from '../pay/in-app.ts';
import { responseCodes } from './codes.ts';
import { callApp, logText, methodsOf } from './native-app.ts';
import type { PlatformTable } from './operations.ts';

/**
 * The app's class, written with slashes as JNI expects.
 */
const CLASS = 'com/corvane/lib/JsToJava';
/**
 * The JNI descriptor of a Java string. Parameters are joined without separators, and the return
 * type follows the bracket: `(I${TEXT})V` takes an integer and a string and returns nothing. A
 * signature must match the Java method exactly, or the method isn't found.
 */
const TEXT = 'Ljava/lang/String;';

/** The Android app. */
export const androidHost: PlatformTable = {
  codes: responseCodes,
  isType: (type) => type === 'ANDROID',
  operations: {
    ...methodsOf(CLASS, {
      getDeviceInfo: `getDeviceInfo()${TEXT}`,
      getAppChannel: `getChannelName()${TEXT}`,
      getDeviceId: `getDeviceId()${TEXT}`,
      getGameID: `getGameId()${TEXT}`,
      getHost: `getHost()${TEXT}`,
      getPushExtras: `getPushExtras()${TEXT}`,
      getUpdateState: 'getUpdateState()I',
      getUpdateInfo: 'getUpdateInfo()V',
      visitorLogin: 'visitorLogin()V',
      canVisitorLogin: 'canVisitorLogin()V',
      autoLogin: 'autoLogin()V',
      wxLoginByOpenId: `wxLoginByOpenId(${TEXT})V`,
      qqLoginByOpenId: `qqLoginByOpenId(${TEXT}${TEXT}${TEXT})V`,
      wxLogin: 'wxLogin()V',
      qqLogin: 'qqLogin()V',
      phoneLogin: `phoneLogin(${TEXT}${TEXT})V`,
      thirdSdkAccountLogin: 'thirdSdkAccountLogin()V',
      frozenVerify: `frozenVerify(${TEXT})V`,
      saveToken: `saveToken(${TEXT})V`,
      logOut: 'logOut()V',
      sendRegisitCode: `sendRegisitCode(${TEXT})V`,
      regisit: `regisit(${TEXT}${TEXT}${TEXT}${TEXT})V`,
      sendUpdatePswCode: `sendUpdatePswCode(${TEXT})V`,
      updatePsw: `updatePsw(${TEXT}${TEXT}${TEXT})V`,
      bindToWX: 'bindToWX()V',
      bindToQQ: 'bindToQQ()V',
      bindToThirdAccount: 'bindToThirdAccount()V',
      updateNickName: `updateNickName(${TEXT})V`,
      updateLocalAvatar: `updateLocalAvatar(${TEXT})V`,
      updateAvatar: 'updateAvatar()V',
      queryUserReceiveInfo: 'queryUserReceiveInfo()V',
      updateUserInfo: `updateUserReceiveInfo(${TEXT}${TEXT}${TEXT})V`,
      openPay: `openPay(${TEXT})V`,
      share: `share(${TEXT})V`,
      copyText: `copyText(${TEXT})V`,
      openUrl: `openWebUrl(${TEXT})V`,
      openCSPage: 'openCSPage()V',
      enterSDKPage: 'enterSDKPage(I)V',
      phoneVibrate: 'phoneVibrate()V',
      exit: 'exit()V',
      updateExit: 'updateExit()V',
      hotfixProgress: 'hotfixProgress(I)V',
      onAgreePrivacy: 'onAgreePrivacy()V',
      reportUserInfo: `reportUserInfo(${TEXT})V`,
      buryingPoint: `buryingPoint(${TEXT})V`,
      newBuryingPoint: `newBuryingPoint(${TEXT})V`,
      reportTalkingData: `reportTalkingData(I${TEXT})V`,
    }),
    // The signature declares two strings, so `force` is converted: 1 is sent as "1".
    updateApp(force, url) {
      callApp(CLASS, `updateApp(${TEXT}${TEXT})V`, String(force), url);
    },
    // The Java method takes one string, so an object is turned into text first: `{ a: 1 }` arrives
    // as `{"a":1}`.
    debugLog(message) {
      callApp(CLASS, `debugLog(${TEXT})V`, logText(message));
    },
    gameOpenPay: payInAndroidApp,
  },
};
