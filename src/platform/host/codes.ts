import type { PlatformTable } from './operations.ts';

/** The result codes of the apps' responses. */
export const responseCodes = {
  RES_SEND_REGISIT_CODE: 1,
  RES_REGISIT: 2,
  RES_VISITOR_LOGIN: 3,
  RES_QQ_LOGIN: 4,
  RES_WEI_XIN_LOGIN: 5,
  RES_PHONE_LOGIN: 6,
  RES_GET_USER_RECEIVE_INFO: 7,
  RES_MODIFY_USER_RECEIVE_INFO: 8,
  RES_MODIFY_PASSWORD: 9,
  RES_SEND_MODIFY_PASSWORD_CODE: 10,
  RES_UPDATE_NICKNAME: 11,
  RES_UPDATE_AVATAR: 12,
  RES_LOG_OUT: 13,
  RES_PAY: 14,
  RES_WX_BIND: 15,
  RES_QQ_BIND: 16,
  RES_WX_LOGIN_BY_OPEN_ID: 17,
  RES_QQ_LOGIN_BY_OPEN_ID: 18,
  RES_CAN_VISITOR_LOGIN: 19,
  RES_UPDATE_LOCAL_AVATAR: 20,
  RES_AUTO_LOGIN: 21,
  RES_THIRD_SDK_ACCOUNT_BIND: 22,
  RES_THIRD_SDK_ACCOUNT_LOGIN: 23,
  RES_GET_UPDATE_INFO: 24,
  RES_SHARE: 25,
  RES_FROZEN_VERIFY: 26,
} satisfies PlatformTable['codes'];

/** The iOS app has no store accounts and no sharing, and reuses one of those codes for in-app purchases. */
export const iosCodes = {
  ...responseCodes,
  RES_THIRD_SDK_ACCOUNT_BIND: undefined,
  RES_THIRD_SDK_ACCOUNT_LOGIN: undefined,
  RES_SHARE: undefined,
  APPLE_PAY_Res: 22,
} satisfies PlatformTable['codes'];

/** The results of `getUpdateState`. */
export const updateStates = {
  UPDATE_STATE_CHECK_UPDATE: 0,
  UPDATE_STATE_NO_UPDATE: 1,
  UPDATE_STATE_NEED_UPDATE: 2,
} as const;
