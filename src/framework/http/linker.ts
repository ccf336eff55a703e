import { bus, type Component, world } from '#engine';
import { EVENT_USER_LOGOUT, TOKEN_REFUSED } from '../events.ts';
import { CCGlobal } from '../global.ts';
import { gx } from '../gx.ts';
import { NEWER_VERSION, reloadIfOutdated } from '../newer-version.ts';
import { Toast } from '../toast.ts';
import { reportError, trycatch } from '../trycatch.ts';
import { Waiting } from '../waiting.ts';
import {
  type ActivityQuery,
  type ActivityReplies,
  type BodyOf,
  type EndpointKey,
  GameUrls,
  type GrantKey,
  isGrant,
  type ReplyOf,
} from './endpoints.ts';
import { type Answer, exchange, isLost } from './exchange.ts';

/**
 * How a request ended. "unanswered" means that no callback has handled a response: the framework did so itself, the
 * response had nothing that the callback could use, the callback threw, the request could not be sent, or the player
 * logged out meanwhile.
 *
 * "lost" is only for endpoints that grant or spend something: no response came from the server itself, so the request may
 * have taken effect. The framework tells the player and refreshes the account, and no callback runs: there, `onFailure`
 * always means a refusal.
 */
type RequestEnd = 'success' | 'failure' | 'unanswered' | 'lost';

/** Lets a button, or a group of them, have one request in flight at a time: see `HttpLink.holding`. */
export class RequestLock {
  isHeld = false;
}

/** The milliseconds after a lost response in which a server that was still at work should have finished. */
const SECOND_LOOK = 10_000;

export type OnFailure = (message: string, code?: number) => void;

/**
 * A request that reads must say what its failure does, so that players never take missing data for "none" or "closed".
 * "ignore" means that they miss nothing, that it is requested again anyway, or that `finally` sees to it. A refused grant has
 * changed nothing, and its message says so.
 */
type Callbacks<Reply, Owner> = [Owner] extends [never]
  ? [onSuccess?: (reply: Reply) => void, onFailure?: OnFailure | 'ignore']
  : [onSuccess: ((reply: Reply) => void) | undefined, onFailure: OnFailure | 'ignore'];

/** An HTTP request builder: set options first, then call `request`. `Owner` is what `for` takes. */
export class HttpLink<Reply, Owner extends Component = Component> {
  private readonly headers: Record<string, string> = {};
  private appended = '';
  private owner?: Component;
  private showsLoading = false;
  private showsMessage = true;
  private isForAnyone = false;
  private lock?: RequestLock;
  private readonly endCallbacks: ((end: RequestEnd) => void)[] = [];

  constructor(
    private readonly key: string,
    private readonly body: unknown,
    /** A quiet request shows no error message and does not update the account. */
    private readonly isQuiet = false,
  ) {}

  /** Equal for requests with the same endpoint and body. */
  get id() {
    return `${this.key}${this.appended} ${JSON.stringify(this.body)}`;
  }

  /** Appends a value to the endpoint's path. */
  append(value: string | number): this {
    this.appended += value;
    return this;
  }

  setHeader(name: string, value: string): this {
    this.headers[name] = value;
    return this;
  }

  /** Whether the busy indicator shows until the request has ended. */
  showLoading(shows: boolean): this {
    this.showsLoading = shows;
    return this;
  }

  /** Whether a failure's message is shown to the player. */
  showMessage(shows: boolean): this {
    this.showsMessage = shows;
    return this;
  }

  /**
   * Drops both callbacks if this component is destroyed before the response arrives. Only for requests that read: it does
   * not compile for an endpoint that grants or spends something.
   */
  for(owner: Owner): this {
    this.owner = owner;
    return this;
  }

  /**
   * Takes the response whoever has logged in or out meanwhile. For what the login screen needs, where the account of the
   * last player, or of a login that then fails, may be present.
   */
  forAnyone(): this {
    this.isForAnyone = true;
    return this;
  }

  /** Adds a callback that runs exactly once, however the request ends, after the callbacks of `request`. */
  finally(callback: (end: RequestEnd) => void): this {
    this.endCallbacks.push(callback);
    return this;
  }

  /** Holds the lock until the request has ended. While another request holds it, nothing is sent and no callback runs. */
  holding(lock: RequestLock): this {
    this.lock = lock;
    return this;
  }

  /** Sends the request. No callback runs synchronously. */
  request(...[onSuccess, onFailure = 'ignore']: Callbacks<Reply, Owner>) {
    if (this.lock?.isHeld) return;
    if (this.lock) this.lock.isHeld = true;
    const address = addressOf(this.key);
    if (address === undefined) {
      console.error(`There is no endpoint called "${this.key}".`);
      world.after(0, () => this.end('unanswered'));
      return;
    }
    if (this.showsLoading) Waiting.show();
    const account = this.isForAnyone ? undefined : gx.AccountManager;
    const noteGains = isGrant(this.key) ? account?.propsConfig.watchGains() : undefined;
    exchange(address + this.appended, this.headers, this.body, (raw) => {
      if (this.showsLoading) Waiting.hide();
      // Nothing for a player who has logged out may reach the next one.
      const isOutOfDate = account && !account.isLoggedIn;
      const answer = isOutOfDate ? undefined : this.isQuiet ? raw : followUp(raw, noteGains);
      if (isGrant(this.key) && isLost(answer)) {
        this.end('lost');
        settleGrant(account ? '网络异常，操作可能已生效，正在核对余额' : '网络异常，操作可能已生效');
        account?.refreshUntilAnswered(SECOND_LOOK);
      } else if (!answer || answer === 'unreadable') {
        this.end('unanswered');
      } else if ('failure' in answer) {
        const { message, code } = answer.failure;
        if (this.showsMessage && !this.isQuiet) Toast(message).show();
        this.end('failure', () => onFailure !== 'ignore' && onFailure(message, code));
      } else {
        if (account && isGrant(this.key)) account.grantsAnswered++;
        // An empty object says no more than no data does.
        const data = isEmptyObject(answer.data) ? undefined : answer.data;
        this.end('success', () => onSuccess?.(data as Reply), data !== undefined);
      }
    });
  }

  private end(end: RequestEnd, answer?: () => void, hasData = true) {
    // Released first, so that a callback can send the next request.
    if (this.lock) this.lock.isHeld = false;
    const isWanted = answer && (!this.owner || this.owner.isValid);
    const isAnswered = !isWanted || this.completes(answer, hasData);
    if (end === 'success' && isGrant(this.key) && !(hasData && isAnswered))
      settleGrant(isAnswered ? '' : '操作已完成');
    for (const callback of this.endCallbacks) trycatch(() => callback(isAnswered ? end : 'unanswered'));
  }

  /**
   * Runs a callback, and returns whether it came to its end. Servers may leave out a reply's data, and a callback that
   * can't do without it throws. That is no fault of the client, so it is not reported.
   */
  private completes(callback: () => void, hasData: boolean) {
    try {
      callback();
      return true;
    } catch (error) {
      if (hasData) reportError(error);
      else console.warn(`The response to "${this.key}" has no data.`);
      return false;
    }
  }
}

/**
 * Something was granted or spent, or may have been, but the response brought no new totals, or its callback could not use
 * it. The account asks for them, and the player learns what they can't see, so that they don't spend again.
 */
function settleGrant(notice: string) {
  Toast(notice).setDelayTime(3).show();
  gx.AccountManager?.refreshAccount();
}

const isEmptyObject = (data: unknown) =>
  typeof data === 'object' && data !== null && !Array.isArray(data) && !Object.keys(data).length;

/** Returns `undefined` for an unknown key. A full URL is returned as it is. */
function addressOf(key: string): string | undefined {
  if (key.includes('http')) return key;
  if (!Object.hasOwn(GameUrls, key)) return undefined;
  const { server, path } = GameUrls[key as EndpointKey];
  return (CCGlobal.HTTPURL[server] ?? '') + path;
}

/** Central handling before the caller sees a response: merges new totals, and handles failures that end the session. */
function followUp(answer: Answer, noteGains?: (props: ItemTotals) => void): Answer {
  if (!answer || answer === 'unreadable') return answer;
  if ('data' in answer) {
    trycatch(() => mergeChanges(answer.data as Changes | undefined, noteGains));
    return answer;
  }
  switch (answer.failure.code) {
    case 46: // The feature is closed.
      return undefined;
    case 58:
      return promptLogout(NEWER_VERSION, true);
    case 2:
    case 401:
      bus.emits(TOKEN_REFUSED, CCGlobal.accessToken);
      return promptLogout('用户信息失效，请重新登录！');
    default:
      return answer;
  }
}

type Account = NonNullable<typeof gx.AccountManager>;
type ItemTotals = Parameters<Account['onPropsChange']>[0];

/** Fields that any reply may contain: new totals of items and currencies. */
interface Changes {
  props?: ItemTotals;
  propertyChange?: Parameters<Account['onPropertyChange']>[0];
}

function mergeChanges(data: Changes | undefined, noteGains?: (props: ItemTotals) => void) {
  if (data?.props) {
    noteGains?.(data.props);
    gx.AccountManager?.onPropsChange(data.props);
  }
  if (data?.propertyChange) gx.AccountManager?.onPropertyChange(data.propertyChange);
}

function promptLogout(reason: string, isOutdated = false) {
  const { AccountManager: account } = gx;
  Toast(`游戏提示：\n${reason}`)
    .dialogStyle()
    .show(() => {
      // The login screen looks for an update. If the login itself was refused, there is nobody to log out.
      if (isOutdated && !gx.AccountManager) gx.SceneManager.loadScene('LoginScene');
      account?.emits(EVENT_USER_LOGOUT);
      if (isOutdated) reloadIfOutdated();
    });
  return undefined;
}

/** An endpoint's key, or a full URL. */
type KeyOrUrl = EndpointKey | `http${string}`;

/** A declared body is required, any other endpoint takes none, and a full URL takes anything. */
type BodyArgument<Key> = Key extends EndpointKey
  ? [BodyOf<Key>] extends [undefined]
    ? []
    : [body: BodyOf<Key>]
  : [body?: unknown];

/** An empty object arrives as `undefined`, so a reply without required fields can be absent. */
type OrAbsent<Reply> = object extends Reply ? Reply | undefined : Reply;

/** What the callback of a request gets. For a grant that it can't handle, the framework reloads the totals. */
type Received<Key> = Key extends GrantKey ? ReplyOf<Key> : OrAbsent<ReplyOf<Key>>;

/** A request that grants or spends something has no owner: see `HttpLink.for`. */
type OwnerFor<Key> = Key extends GrantKey ? never : Component;

/**
 * Sends a request to the game's servers.
 *
 * ```ts
 * Linker('GetRoomPotRecord', { roomId: 5 })
 *   .for(this)
 *   .showLoading(true)
 *   .request(({ record = [] } = {}) => this.list(record), 'ignore');
 * ```
 */
export function Linker<Key extends KeyOrUrl>(key: Key, ...[body]: BodyArgument<Key>) {
  return new HttpLink<Received<Key>, OwnerFor<Key>>(key, body);
}

/** Sends a request to the platform server (accounts, orders, payment), with the device headers it requires. */
export function SdkLinker<Key extends KeyOrUrl>(key: Key, ...[body]: BodyArgument<Key>) {
  const { appInfo, gameVersion } = CCGlobal;
  return new HttpLink<Received<Key>, OwnerFor<Key>>(key, body)
    .setHeader('App-Version', gameVersion ?? '')
    .setHeader('App-GameId', String(appInfo?.gameId ?? ''))
    .setHeader('App-DeviceNum', appInfo?.deviceId ?? '');
}

/** Sends a background request: nothing is shown to the player, and every failure goes to the caller. */
export function BaseLinker<Key extends KeyOrUrl>(key: Key, ...[body]: BodyArgument<Key>) {
  return new HttpLink<Received<Key>>(key, body, true);
}

/** Requests an activity's `GetActivityInfo`. The type only selects the reply's shape: the query is sent as it is. */
export function ActivityLinker<Type extends keyof ActivityReplies>(_type: Type, query: ActivityQuery) {
  return new HttpLink<OrAbsent<ActivityReplies[Type]>>('GetActivityInfo', query);
}
