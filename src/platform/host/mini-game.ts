import { type Node, type Sprite, Widget } from '#engine';
import { type OnFailure, trycatch } from '#framework';
import { CornerFix } from '#ui';
import { answer, askFor } from './own-answers.ts';
import { exchangeToken } from './platform-login.ts';

/** The callback options of a mini-game host's asynchronous calls. */
export interface HostCallbacks<Answer = unknown> {
  success?(answer: Answer): void;
  fail?(error?: { errMsg?: string }): void;
}

/** Calls a mini-game host. Handles exceptions, missing operations and unexpected responses. */
export function requestFromHost<Answer>(
  call: (callbacks: HostCallbacks<Answer>) => void,
  done: (answer: Answer) => void,
  failed: (reason?: string) => void,
) {
  const onException = () => failed();
  const callbacks: HostCallbacks<Answer> = {
    success: (answer) => trycatch(() => done(answer), onException),
    fail: (error) => failed(error?.errMsg),
  };
  trycatch(() => call(callbacks), onException);
}

/** Derives the host type (Android or iOS) from the device's system name. */
export function hostTypeCheck(host: string, readSystem: () => string) {
  let kind = '';
  return (type: string) => {
    const system = kind ? '' : readSystem();
    if (system) kind = `${host}_${/ios/i.test(system) ? 'IOS' : 'ANDROID'}`;
    return type === host || type === kind;
  };
}

/** The platform's device types for logins through these hosts. */
const DEVICE_TYPES = { wechat: 4, baidu: '5', jd: '5' };

/** Exchanges the request token of a login through the host for the game's access token. */
export function logInWithToken(host: keyof typeof DEVICE_TYPES, requestToken: string, failed: OnFailure) {
  askFor(
    'RES_THIRD_SDK_ACCOUNT_LOGIN',
    exchangeToken(requestToken, DEVICE_TYPES[host]),
    ({ accessToken }) => answer('RES_THIRD_SDK_ACCOUNT_LOGIN', { accessToken }),
    failed,
  );
}

/** Moves those nodes down that the host's own buttons would cover. */
export function down(...nodes: Node[]) {
  for (const node of nodes) node.addComponent(CornerFix);
}

export function hide(...nodes: Node[]) {
  for (const node of nodes) node.active = false;
}

/** Moves a node down, without changing its widget. */
export const moveDown = (distance: number) => (node: Node) => {
  node.y -= distance;
};

export function setMargin(node: Node, side: 'top' | 'right', margin: number) {
  const widget = node.getComponent(Widget);
  if (!widget) return;
  widget[side] = margin;
  widget.updateAlignment();
}

/** The layout tweaks that WeChat and Baidu share. */
export const sharedTweaks = {
  down,
  exitButton: hide,
  loginAdapt: hide,
  dailyAdapt: hide,
  shopAdapt: moveDown(80),
  settingButton(button: Node, neighbour: Node) {
    hide(button);
    setMargin(neighbour, 'right', 220);
  },
  changeTitle(title: Sprite, picture: string) {
    title.picture = picture;
  },
};
