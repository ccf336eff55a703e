import type { PlatformTable } from './operations.ts';

/** The result codes of the apps' responses. */
export const answerCodes = {
  RES_SEND_REGISIT_CODE: 1,
  RES_REGISIT: 2,
  RES_VISITOR_LOGIN: 3,
  RES_QQ_LOGIN: 4,
  RES_WEI_XIN_LOGIN: 5,
  RES_PHONE_LOGIN: 6,
  RES_MODIFY_USER_RECEIVE_INFO: 8,
  RES_SEND_MODIFY_PASSWORD_CODE: 10,
  RES_UPDATE_NICKNAME: 11,
  RES_LOG_OUT: 13,
  RES_PAY: 14,
  RES_WX_BIND: 15,
  RES_QQ_BIND: 16,
  RES_UPDATE_LOCAL_AVATAR: 20,
  RES_THIRD_SDK_ACCOUNT_BIND: 22,
  RES_THIRD_SDK_ACCOUNT_LOGIN: 23,
  RES_GET_UPDATE_INFO: 24,
  RES_SHARE: 25,
  RES_FROZEN_VERIFY: 26,
} satisfies PlatformTable['codes'];
