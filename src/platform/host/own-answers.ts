import { type HttpLink, type OnFailure, SdkLinker } from '#framework';
import { ask } from '../ask.ts';
import { responseCodes } from './codes.ts';
import type { PlatformTable } from './operations.ts';
import { bridge } from './proxy.ts';

/** Pages and mini games have no native side. They call the platform server themselves and respond with these codes. */
export const ownCodes = {
  ...responseCodes,
  UPDATE_DEVICE_INFO: 101,
  DOWNLOAD_FILE: 102,
} satisfies PlatformTable['codes'];

/** The responses that these hosts can give. */
export type OwnAnswerName = keyof typeof ownCodes;

export const answer = (name: OwnAnswerName, reply: unknown) =>
  bridge.onSuccess(ownCodes[name], JSON.stringify(reply));
export const refuse = (name: OwnAnswerName, message?: string) => bridge.onFailed(ownCodes[name], message);

/**
 * Sends one of the game's own requests on the way to a response. Each has a time limit of its own, so however many there
 * are, the response is waited for. Its caller shows any refusal to the player.
 */
export function askFor<Reply>(
  name: OwnAnswerName,
  link: HttpLink<Reply>,
  next: (reply: Reply) => void,
  failed: OnFailure = (message) => refuse(name, message),
) {
  bridge.advance(name);
  ask(link.showMessage(false), next, failed);
}

/** Passes a server response on as a host response. */
export function relay<Reply>(name: OwnAnswerName, link: HttpLink<Reply>, read: (reply: Reply) => object) {
  askFor(name, link, (reply) => answer(name, read(reply)));
}

export function updateUserInfo(receiverAddress: string, receiverName: string, receiverPhone: string) {
  const receiver = { receiverAddress, receiverName, receiverPhone };
  relay('RES_MODIFY_USER_RECEIVE_INFO', SdkLinker('SdkUpateUserInfo', receiver), () => ({ msg: '修改成功' }));
}
