import type { Component } from '#engine';
import { Toast } from '../toast.ts';
import { type HttpLink, RequestLock } from './linker.ts';

export interface PollOptions<Reply> {
  seconds: number;
  /** Builds each request. */
  link: () => HttpLink<Reply>;
  onReply: (reply: Reply) => void;
  onFailure?: (message: string, code?: number) => void;
  /** Whether the player is told of failures at all. */
  showMessage?: boolean;
}

export interface Poll {
  /** Stops polling and drops the response that is on its way. */
  cancel(): void;
}

/**
 * Requests now and then periodically while the owner lives. A turn is skipped while the last request is in flight, and a
 * failure's message is shown once until a reply or a different failure comes.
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
