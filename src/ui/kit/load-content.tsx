import { build, type Component, world } from '#engine';
import { type HttpLink, type OnFailure, readList, usableRows } from '#framework';
import { PushButton, type PushButtonProps } from './buttons.tsx';

/** Offers to load something again. */
export const RetryButton = (props: PushButtonProps) => <PushButton text="重新加载" look="plain" {...props} />;

/** Seconds until `keepLoading` tries again for the first time. */
const RETRY_SECONDS = 10;

/** What each screen has begun to load last. */
const latest = new WeakMap<Component, unknown>();
/** The screens that show their content. If a later load fails, it stays. */
const filled = new WeakSet<Component>();

/**
 * Requests what a screen is there to show. While it has nothing to show, whatever the reason, a button in the middle of
 * `owner`, the screen or a part of it, loads it again. `show` gets neither an empty reply nor one that a later call has
 * made outdated. An empty list counts as an empty reply, because goods are always on sale: see `loadList`.
 *
 * ```ts
 * loadContent(this, Linker('GetPiggyBank').showLoading(true), (bank) => this.draw(bank));
 * ```
 */
export function loadContent<Reply>(
  owner: Component,
  link: HttpLink<Reply>,
  show: (reply: NonNullable<Reply>) => void,
  onFailure?: OnFailure,
) {
  const read = (reply: Reply) => (Array.isArray(reply) ? (usableRows(reply) as Reply | undefined) : reply);
  loadReply(owner, link, read, show, onFailure);
}

/** Like `loadContent`, for a list that may be empty: `show` then says so. */
export function loadList<Row>(
  owner: Component,
  link: HttpLink<Row[]>,
  show: (rows: Row[]) => void,
  onFailure?: OnFailure,
) {
  loadReply(owner, link, readList, show, onFailure);
}

/** `read` returns what there is to show, if anything. */
function loadReply<Reply>(
  owner: Component,
  link: HttpLink<Reply>,
  read: (reply: Reply) => Reply | undefined,
  show: (content: NonNullable<Reply>) => void,
  onFailure?: OnFailure,
) {
  let fail = () => {};
  link.for(owner).finally((end) => end !== 'success' && fail());
  const load = (done: (content: NonNullable<Reply>) => void, failed: () => void) => {
    fail = failed;
    link.request((reply) => {
      const content = read(reply);
      if (content) done(content);
      else failed();
    }, onFailure ?? 'ignore');
  };
  loadThrough(owner, load, show);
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
    show(...content);
    // `show` may have begun to load something else that the screen needs.
    if (isLatest()) filled.add(owner);
  };
  latest.set(owner, load);
  owner.node.find('retry')?.destroy();
  load(finish, fail);
}

/**
 * Like `loadThrough`, for a part of a screen that has no room for a button: it loads again by itself after each
 * failure, and waits twice as long each time. Only the first failure's message should show. `owner` may be hidden until
 * the content has come.
 */
export function keepLoading(
  owner: Component,
  load: (done: () => void, failed: () => void, showsMessage: boolean) => void,
  show: () => void = () => {},
  seconds = RETRY_SECONDS,
) {
  const loadAgain = owner.whileValid(() => keepLoading(owner, load, show, 2 * seconds));
  const tryAgain = () => world.after(seconds * 1000, loadAgain);
  load(owner.whileValid(show), owner.whileValid(tryAgain), seconds === RETRY_SECONDS);
}

/** `keepLoading` for what a single request brings. A reply that `show` can't use is requested again too. */
export function keepRequesting<Reply>(owner: Component, link: HttpLink<Reply>, show: (reply: Reply) => void) {
  let fail = () => {};
  link.for(owner).finally((end) => end !== 'success' && fail());
  keepLoading(owner, (_done, failed, isFirst) => {
    fail = failed;
    if (!isFirst) link.showMessage(false).showLoading(false);
    link.request(show, 'ignore');
  });
}

/** Says that a screen has nothing to show any more, so that the next failure offers to load it again. */
export const forgetContent = (owner: Component) => filled.delete(owner);
