import { type HttpOutcome, world } from '#engine';
import { CCGlobal } from '../global.ts';
import { Popup } from '../popup.ts';
import { oneLine } from '../text.ts';

const TIMEOUT = 10000;

/** No requests are sent during this maintenance window. Times are in milliseconds since 1970. */
export const maintenance = {
  from: 1604599200000,
  to: 1604610000000,
  notice:
    '为了给大家带来更好的游戏体验，我们将于11月6日 凌晨2:00-5:00进行停服维护更新，如期间未能按时完成升级，则开服时间顺延。请各位玩家合理安排游戏时间，感谢您们对游戏的支持，祝游戏愉快',
};

interface Failure {
  message: string;
  /** Absent when no server responded. */
  code?: number;
  /** Set if the failure does not come from the server itself, which may have acted on the request. */
  isLost?: true;
}

/**
 * A response: its data, a failure, "unreadable" if it says nothing, or `undefined` if there is nothing for the caller to
 * handle.
 */
export type Answer = { data: unknown } | { failure: Failure } | 'unreadable' | undefined;

/** Whether the server may have acted on a request although its own response never arrived. */
export const isLost = (answer: Answer) =>
  answer === 'unreadable' || (answer !== undefined && 'failure' in answer && answer.failure.isLost === true);

/** Sends one request. The callback runs exactly once, and never synchronously. */
export function exchange(
  url: string,
  headers: Record<string, string>,
  body: unknown,
  done: (answer: Answer) => void,
) {
  const now = world.now();
  if (now >= maintenance.from && now <= maintenance.to) {
    showNotice(maintenance.notice);
    world.after(0, () => done(undefined));
    return;
  }
  const request = {
    url,
    headers: {
      ...withDefaults(headers),
      'Content-Type': 'application/json',
      Authorization: CCGlobal.accessToken,
      'Repeated-Submission': String(now),
    },
    body: body ? JSON.stringify(body) : undefined,
    timeout: TIMEOUT,
  };
  let hasEnded = false;
  world.post(request, (outcome) => {
    if (hasEnded) return;
    hasEnded = true;
    done(read(outcome));
  });
}

/** Fills in missing or empty headers. */
function withDefaults(headers: Record<string, string>) {
  const all = { ...headers };
  const defaults = {
    'App-Version': 'v1.0.0',
    'App-GameId': CCGlobal.appInfo?.gameId,
    'App-Channel': CCGlobal.appChannel,
    'App-client-version': CCGlobal.gameVersion,
  };
  for (const [name, value] of Object.entries(defaults)) all[name] ||= String(value ?? '');
  return all;
}

const lost = (message: string, code?: number): Answer => ({ failure: { message, code, isLost: true } });

function read(outcome: HttpOutcome): Answer {
  if (outcome === 'timeout') return lost('连接超时');
  if (outcome === 'offline') return lost('网络未连接，请检查您的网络哦！');
  const { status, body } = outcome;
  if (status < 200 || status > 207) return lost('连接服务器失败，请稍后重试！', status);
  const reply = parse(body);
  if (!reply) return 'unreadable';
  const { code, data, message } = reply;
  switch (code) {
    case 200:
      return { data };
    case 401:
      return { failure: { message: '请重新登录', code } };
    case 47:
      showNotice(message);
      return undefined;
    default:
      return { failure: { message, code } };
  }
}

function parse(body: string): { code?: number; data?: unknown; message: string } | undefined {
  try {
    return JSON.parse(body, cleanField);
  } catch {
    if (body) console.error('The response is not valid JSON.');
    return undefined;
  }
}

/** The fields with a name, of a player or of anything else. The title of a mail can contain its sender's. */
const NAMES = /(name|title|userInfo)$/i;

/**
 * Servers write `null` for an absent field. In a list it stays, so that the other entries keep their positions. Names are
 * one line.
 */
function cleanField(this: unknown, key: string, value: unknown) {
  if (typeof value === 'string' && NAMES.test(key)) return oneLine(value);
  return value === null && !Array.isArray(this) ? undefined : value;
}

function showNotice(text: string) {
  Popup('UpdateTipsPop').show((notice) => notice.initContent(text));
}
