import { type Node, type Sprite, StallTimer, stage, world } from '#engine';
import { CCGlobal, gx, Popup, Toast, trycatch, Waiting } from '#framework';
import { EVENT_USER_LOGOUT } from '../account/events.ts';
import type { AnswerName, AnswerOf, ArgsOf, OperationName, PlatformTable, TokenReply } from './operations.ts';

/** Milliseconds between the host's response and the callback: the game must return to the foreground first. */
const DELIVERY_TIME = 500;

/**
 * Seconds without an answer, or a step towards it, after which a request counts as unanswered. Such a step may be one of the
 * game's own requests, which take up to 10 s.
 */
const PATIENCE = 12;

/**
 * How a request ended. "unanswered" means that the host lacks the operation or has not answered in time, or that a newer
 * request has replaced this one.
 */
type HostEnd = 'success' | 'failure' | 'unanswered';

/** The responses that log a player in. A newer login replaces an older one even if it waits for another of them. */
const LOGINS: string[] = [
  'RES_VISITOR_LOGIN',
  'RES_WEI_XIN_LOGIN',
  'RES_QQ_LOGIN',
  'RES_THIRD_SDK_ACCOUNT_LOGIN',
  'RES_PHONE_LOGIN',
  'RES_REGISIT',
  'RES_FROZEN_VERIFY',
] satisfies AnswerName[];

let host: PlatformTable;

type Waiter = Pick<HostRequest<unknown, string>, 'succeed' | 'fail' | 'advance' | 'end'>;

/** The pending requests, by the name of their response. */
const pending = new Map<string, Waiter>();

const pendingOf = (names: string[]) => names.flatMap((name) => pending.get(name) ?? []);

/** A host request builder: set options first, then call `called`. */
class HostRequest<Answer, Code extends string> {
  private codeName?: Code;
  private showsLoading = false;
  private isLoading = false;
  private isPatient = false;
  private hasEnded = false;
  private timer?: StallTimer;
  private onSuccess?: (event: { detail: Answer }) => void;
  private onFailure?: (event: { detail?: string }) => void;
  private onEnd?: (end: HostEnd) => void;
  /** The player who makes the request, if anybody is logged in. */
  private readonly player = gx.AccountManager?.isLoggedIn ? gx.AccountManager : undefined;

  constructor(
    private readonly name: OperationName,
    private readonly args: unknown[],
  ) {}

  /** Waits for the response of that name, replacing an older request that is still pending. */
  listen(codeName: Code): this {
    const older = pendingOf(LOGINS.includes(codeName) ? LOGINS : [codeName]);
    pending.set(codeName, this);
    this.codeName = codeName;
    for (const request of older) request.end('unanswered');
    return this;
  }

  /** Whether the busy indicator shows until the response arrives. */
  showLoading(shows: boolean): this {
    this.showsLoading = shows;
    return this;
  }

  /**
   * Waits without a time limit. For what takes the player minutes, such as a payment, and for forms that would report a
   * slow success as a failure.
   */
  patiently(): this {
    this.isPatient = true;
    return this;
  }

  /**
   * Calls back exactly once: when the request has ended, after the callbacks of `called`, or after 12 s without an
   * answer. One that comes later still reaches those callbacks. Release locks here.
   */
  finally(callback: (end: HostEnd) => void): this {
    this.onEnd = callback;
    return this;
  }

  /** Calls the host. A synchronous result is also returned. Neither callback runs after the player has logged out. */
  called(
    onSuccess?: (event: { detail: Answer }) => void,
    onFailure?: (event: { detail?: string }) => void,
  ): Answer | undefined {
    this.onSuccess = onSuccess;
    this.onFailure = onFailure;
    const operation = host.operations[this.name] as ((...args: unknown[]) => Answer | undefined) | undefined;
    if (!operation) {
      // Its arguments may be secret.
      console.log('....NATIVE CALL....', this.name);
      this.end('unanswered');
      return undefined;
    }
    this.isLoading = this.showsLoading;
    if (this.isLoading) Waiting.show();
    const answer = trycatch(
      () => operation(...this.args),
      () => this.fail(),
    );
    if (answer !== undefined) this.succeed(() => answer);
    else if (!this.codeName) this.end('unanswered');
    else if (!this.isPatient) this.timer = new StallTimer(PATIENCE, () => this.stopWaiting('unanswered'));
    return answer;
  }

  advance() {
    this.timer?.advance();
  }

  succeed(read: () => unknown) {
    this.end('success', () => this.onSuccess?.({ detail: read() as Answer }));
  }

  fail(message?: string) {
    this.end('failure', () => this.onFailure?.({ detail: message }));
  }

  end(end: HostEnd, answer?: () => void) {
    if (this.hasEnded) return;
    this.hasEnded = true;
    if (this.codeName && pending.get(this.codeName) === this) pending.delete(this.codeName);
    this.hideLoading();
    // After a logout the next player must not get it: it may hold the token of the one who asked.
    if (answer && this.player?.isLoggedIn !== false) trycatch(answer);
    this.stopWaiting(end);
  }

  private stopWaiting(end: HostEnd) {
    this.timer?.end();
    const { onEnd } = this;
    this.onEnd = undefined;
    this.hideLoading();
    trycatch(() => onEnd?.(end));
  }

  private hideLoading() {
    if (this.isLoading) Waiting.hide();
    this.isLoading = false;
  }
}

/** Delivers a response to the request pending now. A later response of the same name belongs to another request. */
function deliver(code: number | string, answer: (request: Waiter) => void) {
  const number = Number.parseInt(String(code), 10);
  const [name = ''] = Object.entries(host.codes).find(([, value]) => value === number) ?? [];
  const request = pending.get(name);
  if (!request) return;
  pending.delete(name);
  world.after(DELIVERY_TIME, () => answer(request));
}

/**
 * Calls an operation of the host: the app or page that the game runs in.
 *
 * ```ts
 * import { bridge } from '#platform';
 *
 * bridge('phoneLogin', phone, password)
 *   .showLoading(true)
 *   .listen('RES_PHONE_LOGIN')
 *   .called(
 *     ({ detail }) => this.onGetToken(detail),
 *     ({ detail }) => Toast(detail).show(),
 *   );
 * ```
 */
const callHost = <Name extends OperationName>(name: Name, ...args: ArgsOf<Name>) =>
  new HostRequest<AnswerOf<Name>, AnswerName<Name>>(name, args);

const bridge = Object.assign(callHost, {
  isType: (type: string) => host.isType(type),

  /** Applies the host's layout tweak to a part of a screen. Returns false if the host has no such tweak. */
  adapt(name: string, ...parts: Node[] | [sprite: Sprite, picture: string]): unknown {
    const tweak = host.tweaks?.[name] as ((...parts: unknown[]) => unknown) | undefined;
    return tweak ? tweak(...parts) : false;
  },

  /** The remaining methods are called by the host. Its responses are JSON text. */
  onSuccess(code: number | string, json: string) {
    deliver(code, (request) => request.succeed(() => JSON.parse(json)));
  },

  onFailed(code: number | string, message?: string) {
    deliver(code, (request) => request.fail(message));
  },

  /** The login is no longer valid. */
  kickOut() {
    if (!CCGlobal.accessToken) return;
    gx.AccountManager?.emits(EVENT_USER_LOGOUT);
    Toast('游戏提示：\n用户信息失效，请重新登录！').dialogStyle().show();
  },

  /** Gives the pending request more time: a step towards its response has begun. */
  advance(name: AnswerName) {
    pending.get(name)?.advance();
  },

  /** The account is frozen: the player must verify that they own it. The login that met this gets no other answer. */
  onIsFrozen() {
    for (const request of pendingOf(LOGINS)) request.end('unanswered');
    Popup('AccountFrozenPop').show();
  },

  /** The player has changed the account at the host, or logged out there. */
  switchAccount(json: string) {
    Waiting.hide();
    trycatch(() => {
      const login: TokenReply = JSON.parse(json);
      if (login.accessToken) {
        gx.ChannelManager.onAccountSwitch(login);
        gx.GameManager.onAccountSwitch(login);
      } else {
        gx.GameManager.onUserLogout();
      }
    });
  },
});

export { bridge, bridge as Proxy };

/** Sets the host that the game runs in. */
export function useHost(table: PlatformTable) {
  host = table;
  stage.coverCorner(table.corner ?? { width: 0, height: 0 });
  pending.clear();
}
