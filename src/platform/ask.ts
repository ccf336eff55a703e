import type { HttpLink, OnFailure } from '#framework';

/**
 * Sends a request as one step of a flow that must end. Anything that prevents the next step, including an error in
 * it, counts as a failure; there is no message if the player has already seen one.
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

/**
 * Requests data that is kept from then on, unless `kept` has it already. A reply from which `keep` can keep nothing counts
 * as a failure.
 */
export function requestOnce<Reply>(
  kept: () => unknown,
  link: HttpLink<Reply>,
  keep: (reply: Reply) => void,
  done?: () => void,
  failed?: OnFailure,
) {
  const take = (reply: Reply) => {
    keep(reply);
    if (kept()) done?.();
    else failed?.('');
  };
  if (kept()) done?.();
  else ask(link, take, failed);
}
