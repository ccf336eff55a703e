import { Component, stage, world } from '#engine';
import { SdkLinker } from '#framework';
import type { LoginScene } from '../login/LoginScene.tsx';
import { logInWithToken, requestFromHost } from './mini-game.ts';
import { askFor, refuse } from './own-answers.ts';
import type { UserInfo, UserInfoButton, WechatHost } from './wechat.ts';

/** The login token's storage key, and the server's code for an expired token. */
const KEY = 'token';
const STALE = 201;

/** Logs the player in with their WeChat account. */
export class WechatLogin {
  private userInfo?: UserInfo;

  constructor(
    private readonly host: WechatHost,
    private readonly appId?: string,
  ) {}

  /** A player who has already granted permission logs in at once. Others must tap a button provided by the host. */
  authorize() {
    const { host } = this;
    const scene = () => stage.scene?.getScript<LoginScene>();
    const enter = (userInfo: UserInfo) => {
      this.userInfo = userInfo;
      scene()?.onFastPlayClick();
    };
    const offer = () => scene()?.btnFastPlay.node.addComponent(PermissionButton, { host, allow: enter });
    requestFromHost<{ authSetting: Record<string, boolean> }>(
      (callbacks) => host.getSetting(callbacks),
      ({ authSetting }) => {
        if (authSetting['scope.userInfo'])
          requestFromHost((callbacks) => host.getUserInfo(callbacks), enter, offer);
        else offer();
      },
      offer,
    );
  }

  start() {
    const token = world.secrets.getItem(KEY);
    const { userInfo } = this;
    const begin = () => this.begin();
    requestFromHost(
      (callbacks) => this.host.checkSession(callbacks),
      () => (token && userInfo ? this.enter(token, userInfo, begin) : begin()),
      begin,
    );
  }

  /** Starts a login without a stored token. */
  private begin() {
    world.secrets.removeItem(KEY);
    requestFromHost<{ code: string }>(
      (callbacks) => this.host.login(callbacks),
      ({ code }) =>
        requestFromHost<UserInfo>(
          (callbacks) => this.host.getUserInfo(callbacks),
          (userInfo) => this.askToken(code, userInfo),
          this.abortWithToast,
        ),
      this.abortWithToast,
    );
  }

  private askToken(code: string, userInfo: UserInfo) {
    this.userInfo = userInfo;
    askFor(
      'RES_THIRD_SDK_ACCOUNT_LOGIN',
      SdkLinker('GetWXLoginToken', { appId: this.appId, code }),
      (token) => {
        world.secrets.setItem(KEY, token);
        this.enter(token, userInfo, this.abort);
      },
      this.abort,
    );
  }

  private enter(token: string, userInfo: UserInfo, onStale: () => void) {
    const { rawData, signature, encryptedData, iv } = userInfo;
    const login = { appId: this.appId, token, rawData, signature, encryptedData, iv };
    askFor(
      'RES_THIRD_SDK_ACCOUNT_LOGIN',
      SdkLinker('WXLogin', login),
      ({ statusCode, requestToken }) =>
        statusCode === STALE ? onStale() : logInWithToken('wechat', requestToken, this.abort),
      this.abort,
    );
  }

  /** Aborts the login. The next one starts without a token. */
  private readonly abort = (reason?: string) => {
    world.secrets.removeItem(KEY);
    refuse('RES_THIRD_SDK_ACCOUNT_LOGIN', reason);
  };

  /** Aborts the login after a host error. */
  private readonly abortWithToast = (reason?: string) => {
    if (reason) this.host.showToast({ title: reason });
    this.abort();
  };
}

/** How much larger the host's button is than the game's, and the seconds that the game's button takes to settle. */
const MARGIN = 10;
const ARRIVAL = 0.5;

/**
 * An invisible host button over one of the game's: the host only reveals the player's identity on a tap on its own
 * button.
 */
class PermissionButton extends Component {
  host!: WechatHost;
  allow!: (userInfo: UserInfo) => void;
  private button?: UserInfoButton;

  override onEnable() {
    this.after(ARRIVAL, () => this.cover());
  }

  override onDisable() {
    this.button?.destroy();
    this.button = undefined;
  }

  private cover() {
    const { host, node } = this;
    const { width, height } = stage.root;
    const { windowWidth, windowHeight } = host.getSystemInfoSync();
    const across = windowWidth / width;
    const down = windowHeight / height;
    const { x, y } = node.toWorld();
    const box = { width: node.width + MARGIN, height: node.height + MARGIN };
    this.button = host.createUserInfoButton({
      type: 'text',
      text: '',
      style: {
        left: (x + (width - box.width) / 2) * across,
        top: ((height - box.height) / 2 - y) * down,
        width: box.width * across,
        height: box.height * down,
        lineHeight: 0,
        backgroundColor: '',
        color: '#ff0000',
        textAlign: 'center',
        fontSize: 16,
        borderRadius: 4,
      },
    });
    this.button.onTap((result) => {
      if (result.errMsg.includes('ok')) {
        this.destroy();
        this.allow(result);
      } else {
        host.showToast({ title: '授权失败' });
      }
    });
  }
}
