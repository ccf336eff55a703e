import { world } from '#engine';
import { Popup, Toast } from '#framework';
import { PRIZE_TYPES } from '#src/platform/prize-types.ts';

/** Refusal codes of the requests that deliver a prize. */
export const NO_RECEIVER = 301;
export const PHONE_USED = 302;

/** Toast delays in milliseconds: for a popup to close, and for the previous toast to be read. */
export const AFTER_POPUP = 200;
export const AFTER_TOAST = 1600;

/** Shows a toast after a delay, even if the calling popup has closed by then. */
export const toastLater = (milliseconds: number, message: string) =>
  world.after(milliseconds, () => Toast(message).show());

export const warnOfUsedPhone = () => toastLater(AFTER_TOAST, '一元话费同一手机号限合成一次');

/** For the one-yuan phone credit, appends a note that no SMS confirmation will be sent. */
export const successText = (success: string, prizeName: string) =>
  prizeName === '1元话费' ? `${success}，1元话费发放成功后无法收到短信哦!` : success;

/**
 * Opens the receiver form, and calls back exactly once. With a prize type it asks for what that type needs; without one,
 * for the name and the phone number.
 */
export function askForReceiver(type: number | undefined, done: (isSaved: boolean) => void) {
  let isSaved = false;
  Popup('ChangeUserAddr')
    .finally(() => done(isSaved))
    .show(
      (form) => {
        if (type !== undefined)
          form.init(type === PRIZE_TYPES.phoneCredit || type === PRIZE_TYPES.shoppingCard);
      },
      (result) => {
        isSaved = result === 'true';
      },
    );
}
