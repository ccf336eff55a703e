import { type HttpLink, SdkLinker } from '#framework';
import { ask } from '../ask.ts';
import { answerCodes } from './codes.ts';
import type { AnswerName } from './operations.ts';
import { bridge } from './proxy.ts';

/** Pages and mini games have nobody to answer for them. They ask the platform's server, and answer by these numbers. */
export const ownCodes = {
  ...answerCodes,
  UPDATE_DEVICE_INFO: 101,
  DOWNLOAD_FILE: 102,
} satisfies Record<AnswerName, number>;

export const answer = (name: AnswerName, reply: unknown) =>
  bridge.onSuccess(ownCodes[name], JSON.stringify(reply));
export const refuse = (name: AnswerName, message?: string) => bridge.onFailed(ownCodes[name], message);

/** Answers with what the server's answer means. Of a refusal, the player hears from whoever has asked. */
export function relay<Reply>(name: AnswerName, link: HttpLink<Reply>, read: (reply: Reply) => object) {
  ask(
    link.showMessage(false),
    (reply) => answer(name, read(reply)),
    (message) => refuse(name, message),
  );
}

export function updateUserInfo(receiverAddress: string, receiverName: string, receiverPhone: string) {
  const receiver = { receiverAddress, receiverName, receiverPhone };
  relay('RES_MODIFY_USER_RECEIVE_INFO', SdkLinker('SdkUpateUserInfo', receiver), () => ({ msg: '修改成功' }));
}
