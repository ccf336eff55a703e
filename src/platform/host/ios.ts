import { payInIosApp } from '../pay/in-app.ts';
import { answerCodes } from './codes.ts';
import { callApp, methodsOf } from './native-app.ts';
import type { PlatformTable } from './operations.ts';

const CLASS = 'GameTools';

/** The iOS app. */
export const iosHost: PlatformTable = {
  codes: answerCodes,
  isType: (type) => type === 'IOS',
  operations: {
    ...methodsOf(CLASS, {
      getDeviceInfo: 'getDeviceInfo',
      getAppChannel: 'getChannelName',
      getUpdateInfo: 'getUpdateInfo',
      visitorLogin: 'visitorLogin',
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
      updateUserInfo: 'updateUserReceiveInfo:withName:withPhone:',
      openPay: 'openPay:',
      copyText: 'copyText:',
      openUrl: 'openWebUrl:',
      openCSPage: 'openCSPage',
      exit: 'exit',
      updateExit: 'exit',
    }),
    /** Newer apps come from the store, which has a page for each. */
    updateApp(_force, url) {
      callApp(CLASS, 'openWebUrl:', url);
    },
    /** This app knows no super passwords. */
    regisit(phone, password, smsCode) {
      callApp(CLASS, 'regisit:withPws:withSMCode:', phone, password, smsCode);
    },
    gameOpenPay: payInIosApp,
  },
};
