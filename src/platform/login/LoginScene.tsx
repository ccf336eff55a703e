import {
  type Button,
  build,
  bus,
  Component,
  delay,
  easings,
  fadeIn,
  GAME_SHOW,
  having,
  Label,
  Layout,
  type Node,
  scaleTo,
  screen,
  sequence,
} from '#engine';
import {
  CCGlobal,
  fetchScreen,
  GET_DEVICE_INFO,
  gx,
  newBuryingPoint,
  Popup,
  SceneCanvas,
  SdkLinker,
  Toast,
  Transfer,
} from '#framework';
import { BayBackdrop, colors, IconButton, Panel, PushButton, type PushButtonProps, Sway, text } from '#ui';
import { ask } from '../ask.ts';
import type { LoginCheckReply } from '../host/channel-manager.ts';
import type { TokenReply } from '../host/operations.ts';
import { exchangeToken } from '../host/platform-login.ts';
import { bridge } from '../host/proxy.ts';
import { CheckVersion, UPDATE_SKIP } from '../update/check-version.ts';
import { EditionTitle, isMeizuLayout } from './edition-title.tsx';
import {
  type LoginTokenKey,
  lastLogin,
  renewLoginToken,
  storedLoginToken,
  storeLoginToken,
} from './last-login.ts';
import { type LastUsers, UserChoice } from './last-users.tsx';
import { type PrivacyCheck, PrivacyRow } from './privacy-check.tsx';
import { Version, type VersionLabel } from './version-label.tsx';

const SMS_CHANNEL = 200001172;
/** The gap between the buttons, by the number of buttons. */
const GAPS: Record<number, number> = { 2: 150, 3: 60 };
const USUAL_GAP = 30;
/** Seconds after which a player who comes back from another app can try again. */
const RETURN_TIME = 3;
/** The bobbing animation of the main button. */
const BOBBING = { y: 5, seconds: 2.4 };
/** Keeps texts readable over the moving water. */
const OUTLINE = { color: colors.deep, width: 5 };

/** Whether players log in with a code sent to their phone, without a password. */
const usesSMS = () => CCGlobal.appChannel === SMS_CHANNEL;

/** The host's login operations, and the names of their responses. */
const hostAnswers = {
  visitorLogin: 'RES_VISITOR_LOGIN',
  wxLogin: 'RES_WEI_XIN_LOGIN',
  qqLogin: 'RES_QQ_LOGIN',
  thirdSdkAccountLogin: 'RES_THIRD_SDK_ACCOUNT_LOGIN',
} as const;

/** The first scene. It loads the available login methods and logs the player in. */
export class LoginScene extends Component {
  canvas!: SceneCanvas;
  title!: Node;
  version!: VersionLabel;
  privacy!: PrivacyCheck;
  btnService!: Button;
  btnExitGame!: Button;

  /** Only one of the next four nodes is shown at a time. */
  connecting!: Node;
  unreachable!: Node;
  /** The login buttons side by side, when there are several methods. */
  loginButtons!: Node;
  /** The previous players and a start button, when there aren't. */
  newLoginButtons!: Node;

  reason!: Label;
  content!: Layout;
  /** Logs in with the player's account at the host. */
  btnFastPlay!: Button;
  btnWX!: Button;
  btnQQ!: Button;
  btnGuest!: Button;
  btnPhone!: Button;
  lastUsers!: LastUsers;
  btnPlayGame!: Button;
  /** The login whose end the buttons wait for. */
  private login?: { isAtHost: boolean };

  override onLoad() {
    this.canvas.setSceneMusic('mHomeScene');
    this.wait();
    this.listen(this.node, UPDATE_SKIP, () => this.initSceneView());
    if (CCGlobal.appInfo) this.onDeviceReady();
    else bus.once(GET_DEVICE_INFO, () => this.onDeviceReady(), this);
    if (bridge.isType('ANDROID') || bridge.isType('IOS'))
      this.listen(bus, GAME_SHOW, () => this.onGameShow());
    bridge.adapt('loginAdapt', this.btnService.node, this.btnExitGame.node);
    // A host's channel may show it all the same.
    bridge.adapt('down', this.btnService.node);
    newBuryingPoint('P_VELQUIN0113');
  }

  private onDeviceReady() {
    // Some hosts name the edition only after the scene has been built.
    if (!this.title.children.length) this.title.addChild(build(<EditionTitle />));
    if (isMeizuLayout()) this.btnFastPlay.node.find('text', Label)!.string = '魅族账号登录';
    this.node.addComponent(CheckVersion).checkVersion(() => this.version.show(CCGlobal.gameVersion));
    this.privacy.initView();
  }

  initSceneView() {
    this.initLoginView();
    this.nextFrame(() => Transfer.hide());
    this.btnService.node.active = gx.ChannelManager.supportCustomerService ?? false;
  }

  private wait() {
    this.show(this.connecting);
    // Faded in late, since most servers respond before it could be read.
    this.connecting.opacity = 0;
    this.connecting.run(sequence(delay(0.5), fadeIn(0.3)));
  }

  private show(shown: Node) {
    for (const part of [this.connecting, this.unreachable, this.loginButtons, this.newLoginButtons]) {
      part.active = part === shown;
    }
    shown.stopActions();
    shown.scale = 0.8;
    shown.run(scaleTo(0.3, 1, easings.back.out));
  }

  // Available login methods

  initLoginView() {
    if (bridge.isType('BAIDU')) {
      this.showButtons([this.btnFastPlay]);
      return;
    }
    this.wait();
    const { gameId, deviceId, appVersion } = CCGlobal.appInfo ?? {};
    ask(
      SdkLinker('GetLoginCheck', { appId: gameId, deviceNum: deviceId, appVersion })
        .forAnyone()
        .showMessage(false),
      this.whileValid((reply) => this.offerLogin(reply)),
      this.whileValid((reason) => {
        this.reason.string = reason || '连接服务器失败，请稍后重试！';
        this.show(this.unreachable);
      }),
    );
  }

  private offerLogin(reply: LoginCheckReply) {
    const channel = gx.ChannelManager;
    channel.onLoginStateData(reply);
    const hasButtons = this.checkLoginWay(channel);
    // The last users' panel has its own link to the phone login.
    this.btnPhone.node.active = channel.isPhoneLogin && (hasButtons || usesSMS());
    // Preload the lobby while the player chooses a login button.
    for (const name of ['HomeScene', 'HomeLayer'] as const) fetchScreen(name);
  }

  /** Shows a button for each login method if there are several, and returns whether it did. */
  checkLoginWay({ isSDKAccountLogin, isWeChatLogin, isQQLogin, isYKLogin, isSDKYKLogin }: LoginCheckReply) {
    const hasButtons = isQQLogin || isSDKAccountLogin || isSDKYKLogin || isWeChatLogin;
    if (hasButtons) {
      this.showButtons([
        isSDKAccountLogin && this.btnFastPlay,
        isWeChatLogin && this.btnWX,
        isQQLogin && this.btnQQ,
        (isYKLogin || isSDKYKLogin) && this.btnGuest,
      ]);
    } else {
      this.show(this.newLoginButtons);
    }
    return hasButtons;
  }

  private showButtons(wanted: (Button | false)[]) {
    const shown = wanted.filter((button) => button !== false);
    for (const { node } of [this.btnFastPlay, this.btnWX, this.btnQQ, this.btnGuest]) {
      node.active = shown.some((button) => button.node === node);
    }
    this.content.gapX = GAPS[shown.length] ?? USUAL_GAP;
    shown[0]?.node.addComponent(Sway, BOBBING);
    this.show(this.loginButtons);
  }

  // Logging in

  /** The buttons are disabled during a login, also while the account of another way to log in is loading. */
  override update() {
    const isBusy = this.login !== undefined || gx.AccountManager !== undefined;
    for (const button of [this.btnFastPlay, this.btnWX, this.btnQQ, this.btnGuest, this.btnPlayGame]) {
      if (button.disabled !== isBusy) button.disabled = isBusy;
    }
  }

  /** Disables the buttons until the returned callback is called. When a newer login has begun, only its callback counts. */
  private beginLogin(isAtHost = false) {
    const login = { isAtHost };
    this.login = login;
    this.update();
    return () => this.endLogin(login);
  }

  private endLogin(login: object) {
    if (this.login === login) this.login = undefined;
  }

  onGuestClick() {
    this.logInAtHost('visitorLogin', 'A_VELQUIN0113000812');
  }

  onWXClick() {
    this.logInAtHost('wxLogin', 'A_VELQUIN0113000813');
  }

  onQQClick() {
    this.logInAtHost('qqLogin', 'A_VELQUIN0113000814');
  }

  onFastPlayClick() {
    this.logInAtHost('thirdSdkAccountLogin');
  }

  private logInAtHost(way: keyof typeof hostAnswers, event?: string) {
    if (!this.privacy.checkAgreement()) return;
    if (event) newBuryingPoint(event);
    bridge(way)
      .showLoading(true)
      .listen(hostAnswers[way])
      .finally(this.beginLogin(true))
      .called(
        // Before a late answer, the player may have logged in and out in another way.
        this.whileValid(({ detail }) => this.onGetToken(detail)),
        ({ detail }) => Toast(detail).show(),
      );
  }

  /** Completes a host login. Some hosts call it directly. */
  onGetToken(token: TokenReply) {
    gx.GameManager.setLocalStorage('HAS_LOGIN', 'true');
    gx.GameManager.onGetToken(token);
    this.privacy.keepAgreement();
  }

  onPhoneClick() {
    if (!this.privacy.checkAgreement()) return;
    newBuryingPoint('A_VELQUIN0113000802');
    this.askForPassword();
  }

  private askForPassword() {
    Popup('AccountLoginPop').show();
  }

  onPlayGameClick() {
    if (!this.privacy.checkAgreement()) return;
    if (bridge.isType('JD')) this.onFastPlayClick();
    else if (lastLogin.account && !this.lastUsers.isVisitor) this.returnToAccount();
    else if (gx.ChannelManager.isYKLogin) this.onGuestClick();
    else this.askForPassword();
  }

  private returnToAccount() {
    const token = storedLoginToken('REQUEST_TOKEN');
    if (!token) {
      this.askForPassword();
      return;
    }
    this.exchange(token, 'REQUEST_TOKEN', (reason) => {
      Toast(reason).show();
      this.askForPassword();
    });
  }

  onPhoneSMSClick() {
    if (!this.privacy.checkAgreement()) return;
    const token = storedLoginToken('SMS_REQUEST_TOKEN');
    if (token) this.exchange(token, 'SMS_REQUEST_TOKEN', () => this.askForCode());
    else this.askForCode();
  }

  private askForCode() {
    Popup('PhoneSMSLoginPop').show((pop) => pop.init((token) => this.exchange(token, 'SMS_REQUEST_TOKEN')));
  }

  /** Logs in with a stored token or one obtained with an SMS code. A token is kept unless the server refuses it. */
  private exchange(requestToken: string, key: LoginTokenKey, refused?: (reason: string) => void) {
    const end = this.beginLogin();
    ask(
      exchangeToken(requestToken).showLoading(true).showMessage(false),
      (reply) => {
        const login = { refreshToken: requestToken, ...reply };
        renewLoginToken(requestToken, login.refreshToken);
        storeLoginToken(key, login.refreshToken);
        gx.GameManager.onGetToken(login);
        bridge('saveToken', login.accessToken).called();
        end();
      },
      (reason, code) => {
        end();
        if (refused && code) refused(reason);
        else Toast(reason).show();
      },
    );
  }

  /** An app that the player was sent to may never respond. */
  onGameShow() {
    const { login } = this;
    if (login?.isAtHost) this.after(RETURN_TIME, () => this.endLogin(login));
  }

  // Other buttons

  onServiceClick() {
    bridge('openCSPage').called();
  }

  onExitGameClick() {
    newBuryingPoint('A_VELQUIN0113000808');
    gx.ChannelManager.onShowExitGame();
  }

  /** The back key acts as the exit button, on hosts that show one. */
  onGameBack() {
    if (this.btnExitGame.node.active) this.onExitGameClick();
  }
}

const WayButton = (props: PushButtonProps) => <PushButton width={260} height={88} {...props} />;

export default screen(LoginScene, (scene, part) => (
  <SceneCanvas ref={part.canvas}>
    <node name="layer" fill>
      <BayBackdrop />
      <node ref={part.title} y={176}>
        {CCGlobal.appInfo && <EditionTitle />}
      </node>
    </node>

    <node ref={part.connecting} y={-190}>
      <Label {...text.body} string="正在连接服务器…" outline={OUTLINE} />
    </node>
    <node ref={part.unreachable} y={-190} active={false}>
      <Panel picture="toast" width={620} height={76} y={56} />
      <Label {...text.body} ref={part.reason} y={58} fit={560} />
      <PushButton text="重试" y={-36} click={() => scene.initLoginView()} />
    </node>

    <node ref={part.loginButtons} y={-150} active={false}>
      <Layout ref={part.content} type="row" width={1200} height={96}>
        <WayButton ref={part.btnFastPlay} text="快速登录" look="main" click={() => scene.onFastPlayClick()} />
        <WayButton ref={part.btnWX} text="微信登录" look="green" click={() => scene.onWXClick()} />
        <WayButton ref={part.btnQQ} text="QQ登录" look="plain" click={() => scene.onQQClick()} />
        <WayButton ref={part.btnGuest} text="游客登录" look="gold" click={() => scene.onGuestClick()} />
      </Layout>
    </node>
    <node ref={part.newLoginButtons} y={-140} active={false}>
      <UserChoice ref={part.lastUsers} y={84} />
      <PushButton
        text="切换账号"
        look="plain"
        width={240}
        height={84}
        x={-170}
        y={-14}
        click={() => scene.onPhoneClick()}
      />
      <PushButton
        ref={part.btnPlayGame}
        text="开始游戏"
        width={300}
        height={96}
        x={130}
        y={-14}
        also={having(Sway, BOBBING)}
        click={() => scene.onPlayGameClick()}
      />
    </node>
    <PushButton
      ref={part.btnPhone}
      text="手机登录"
      look="plain"
      y={-250}
      active={false}
      click={() => (usesSMS() ? scene.onPhoneSMSClick() : scene.onPhoneClick())}
    />

    <PrivacyRow ref={part.privacy} bottom={4} centerX={0} />
    <IconButton
      ref={part.btnService}
      icon="icon-service"
      round
      caption="客服"
      right={20}
      top={20}
      active={false}
      click={() => scene.onServiceClick()}
    />
    <IconButton
      ref={part.btnExitGame}
      icon="icon-exit"
      round
      caption="退出"
      left={20}
      top={20}
      click={() => scene.onExitGameClick()}
    />
    <Version ref={part.version} left={0} bottom={0} />
  </SceneCanvas>
));
