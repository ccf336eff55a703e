import type { Component } from '#engine';
import { Toast } from '../toast.ts';
import { type HttpLink, RequestLock } from './linker.ts';

interface PollOptions<Reply> {
  seconds: number;
  /** Builds each request. */
  link: () => HttpLink<Reply>;
  onReply: (reply: Reply) => void;
  onFailure?: (message: string, code?: number) => void;
  /** Whether failure messages are shown to the player. */
  showMessage?: boolean;
}

interface Poll {
  /** Stops polling and ignores the response to a pending request. */
  cancel(): void;
}

/**
 * Sends a request immediately and then periodically until the owner is destroyed. A poll is skipped while the previous
 * request is in flight. The same failure message is not shown twice in a row.
 */
export function poll<Reply>(owner: Component, options: PollOptions<Reply>): Poll {
  const { seconds, link, onReply, onFailure, showMessage = true } = options;
  const lock = new RequestLock();
  let lastFailure: string | undefined;
  let isCancelled = false;

  const succeed = (reply: Reply) => {
    if (isCancelled) return;
    lastFailure = undefined;
    onReply(reply);
  };
  const fail = (message: string, code?: number) => {
    if (isCancelled) return;
    if (showMessage && message !== lastFailure) Toast(message).show();
    lastFailure = message;
    onFailure?.(message, code);
  };
  const send = () => link().for(owner).holding(lock).showMessage(false).request(succeed, fail);

  const timer = owner.every(seconds, send);
  send();
  return {
    cancel() {
      isCancelled = true;
      timer.cancel();
    },
  };
}
