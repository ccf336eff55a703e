import type { HttpLink } from '#framework';

export type OnFailure = (message: string, code?: number) => void;

/**
 * Asks a server on the way to something that must end. Whatever keeps the next step from being taken, an error in that
 * step too, is a failure; without a message when the player knows of it already.
 */
export function ask<Reply>(link: HttpLink<Reply>, next: (reply: Reply) => void, failed?: OnFailure) {
  let isTaken = false;
  let failure: [message: string, code?: number] = [''];
  link
    .finally(() => {
      if (!isTaken) failed?.(...failure);
    })
    .request(
      (reply) => {
        next(reply);
        isTaken = true;
      },
      (...reason) => {
        failure = reason;
      },
    );
}

/** Fetches something that is kept from then on, unless it is there already. */
export function requestOnce<Reply>(
  kept: unknown,
  link: HttpLink<Reply>,
  keep: (reply: Reply) => void,
  done?: () => void,
  failed?: OnFailure,
) {
  const take = (reply: Reply) => {
    keep(reply);
    done?.();
  };
  if (kept) done?.();
  else ask(link, take, failed);
}
