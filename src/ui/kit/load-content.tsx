import { build, type Component } from '#engine';
import type { HttpLink } from '#framework';
import { PushButton, type PushButtonProps } from './buttons.tsx';

/** Offers to load something again. */
export const RetryButton = (props: PushButtonProps) => <PushButton text="重新加载" look="plain" {...props} />;

/** What each screen has begun to load last. */
const latest = new WeakMap<Component, unknown>();
/** The screens that show their content. If a later load fails, it stays. */
const filled = new WeakSet<Component>();

/**
 * Requests what a screen is there to show. While it has nothing to show, whatever the reason, a button in the middle of
 * `owner`, the screen or a part of it, loads it again. `show` gets neither an empty reply nor one that a later call has
 * made outdated.
 *
 * ```ts
 * loadContent(this, Linker('GetPiggyBank').showLoading(true), (bank) => this.draw(bank));
 * ```
 */
export function loadContent<Reply>(
  owner: Component,
  link: HttpLink<Reply>,
  show: (reply: NonNullable<Reply>) => void,
  onFailure?: (message: string, code?: number) => void,
) {
  let fail = () => {};
  link.for(owner).finally((end) => end !== 'success' && fail());
  const load = (done: (reply: Reply) => void, failed: () => void) => {
    fail = failed;
    link.request(done, onFailure);
  };
  loadThrough(owner, load, (reply) => show(reply!));
}

/** Like `loadContent`, for a function that loads and then calls one of its two callbacks. */
export function loadThrough<Content extends unknown[]>(
  owner: Component,
  load: (done: (...content: Content) => void, failed: () => void) => void,
  show: (...content: Content) => void,
) {
  const isLatest = () => owner.isValid && latest.get(owner) === load;
  const fail = () => {
    if (!isLatest() || filled.has(owner) || owner.node.find('retry')) return;
    const retry = () => loadThrough(owner, load, show);
    owner.node.addChild(build(<RetryButton name="retry" click={retry} />));
  };
  const finish = (...content: Content) => {
    if (!isLatest()) return;
    if (content.some(isEmpty)) {
      fail();
      return;
    }
    show(...content);
    // `show` may have begun to load something else that the screen needs.
    if (isLatest()) filled.add(owner);
  };
  latest.set(owner, load);
  owner.node.find('retry')?.destroy();
  load(finish, fail);
}

const isEmpty = (content: unknown) => !content || (Array.isArray(content) && !content.length);
