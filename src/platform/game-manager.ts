import { bus, clone, GAME_HIDE, GAME_SHOW, KEY_UP, stage, world } from '#engine';
import { CCGlobal, gx, Popup, Toast, Transfer, Waiting } from '#framework';
import { notifyClearAllBadge } from '#ui';
import { AccountManager } from './account/account-manager.ts';
import { EVENT_USER_LOGOUT } from './account/events.ts';
import type { TokenReply } from './host/operations.ts';
import { lastLogin } from './login/last-login.ts';
import { LoginTransfer } from './login/login-transfer.ts';
import { completeLatePayments } from './pay/ordered.ts';
import { EVENT_LOGIN_POPUP_ALL_CLOSE } from './popups/opening.ts';
import { isNewPlayerAtStormStep } from './popups/storm-guide.ts';

declare module '#src/framework/gx.ts' {
  interface Registry {
    GameManager: GameManager;
  }
}

/** The key names of the back key on different devices; Escape on a keyboard. */
const BACK_KEYS = ['Escape', 'GoBack', 'BrowserBack'];

/** Handles login and logout, the back key, pausing, and the player's stored preferences. */
export class GameManager {
  constructor() {
    bus
      .on(GAME_SHOW, () => this.onGameShow(), this)
      .on(GAME_HIDE, () => this.onGameHide(), this)
      .on(KEY_UP, ({ detail }) => this.onKeyUp(detail), this)
      // The awards of an order that was paid after a logout close by themselves, so they wait for the greetings.
      .on(EVENT_LOGIN_POPUP_ALL_CLOSE, () => completeLatePayments(), this);
  }

  onGameShow() {
    gx.GameChatRoom?.onGameShow();
    gx.WSLinkManager?.onGameShow();
    gx.AccountManager?.refreshAccount();
    completeLatePayments();
  }

  onGameHide() {
    gx.GameChatRoom?.onGameHide();
  }

  onKeyUp(key: string) {
    if (!BACK_KEYS.includes(key) || Transfer.transfer) return;
    if (Popup.getScript().onGameBack()) return;
    const scene = stage.scene?.getScript() as { onGameBack?(): void } | undefined;
    scene?.onGameBack?.();
  }

  // Login and logout

  /** Logs in, unless a player is logged in or logging in. Opens the first scene, or else calls back once. */
  onGetToken(token: TokenReply, failed?: () => void) {
    if (!token.accessToken || gx.AccountManager) {
      failed?.();
      return;
    }
    Waiting.show();
    const account = new AccountManager();
    gx.AccountManager = account;
    // A dialog of a player who has logged out may still be open.
    account.on(EVENT_USER_LOGOUT, () => account.isLoggedIn && this.onUserLogout(), this);
    account.onLogin(
      token,
      () => {
        Waiting.hide();
        gx.ChannelManager.onUserLogin();
        this.onUserLogin();
        this.storageUserInfo(token);
      },
      (reason) => {
        Waiting.hide();
        Transfer.hide();
        this.forgetAccount(account);
        failed?.();
        if (reason) Toast(reason).dialogStyle().show();
      },
    );
  }

  /** Opens the first scene: the tutorial for those who haven't finished it, the lobby for all others. */
  onUserLogin() {
    const { guideSwitch, guideStep = 0 } = gx.account.statusData;
    const wantsGuide = guideSwitch && guideStep >= 0;
    if (!wantsGuide && guideStep > 0) this.closeNormalNewerGuide();
    if (wantsGuide && !this.getLocalStorage('GUIDE_SCENE_FINISH')) this.openTutorial();
    else this.openLobby();
  }

  private openTutorial() {
    Transfer.show();
    Transfer.setText('在捕鱼的同时，还能获得大量话费奖励哦~');
    const { account } = gx;
    gx.SceneManager.loadWSUrl(
      () => gx.SceneManager.loadScene('GuideScene'),
      () => {
        // The request also fails when the player logs out.
        if (!account.isLoggedIn) return;
        Transfer.hide();
        this.openLobby();
      },
    );
  }

  private openLobby() {
    Waiting.show();
    const picture = stage.scene?.name === 'LoginScene' && stage.scene.find('layer');
    if (picture) {
      const cover = clone(picture).addComponent(LoginTransfer);
      Transfer.transfer = cover;
      cover.show();
    }
    gx.SceneManager.loadScene('HomeScene', () => {
      Waiting.hide();
      this.greet();
    });
  }

  /** Some new players are shown the warhead storm when they return from their first room. */
  private greet() {
    if (isNewPlayerAtStormStep('due')) gx.account.showNewUserStormGuide();
  }

  /** Remembers the player, so that the login scene can offer them next time. */
  storageUserInfo({ refreshToken }: TokenReply) {
    const { isVisitor, userName } = gx.account;
    if (isVisitor) lastLogin.keepVisitor(userName);
    else lastLogin.keepAccount(userName, refreshToken);
  }

  onUserLogout() {
    this.leaveAccount();
  }

  /** Logs in to another account: the host has changed to it, or the player has in the lobby. */
  onAccountSwitch(token: TokenReply) {
    const logIn = () => this.onGetToken(token);
    if (gx.AccountManager) this.leaveAccount(logIn);
    else logIn();
  }

  private leaveAccount(left?: () => void) {
    const { AccountManager: account } = gx;
    CCGlobal.accessToken = '';
    Popup.getScript().clearPopups();
    gx.GameChatRoom?.onUserLogout();
    notifyClearAllBadge();
    account?.onUserLogout();
    // Screens still read the account while the old scene is destroyed.
    gx.SceneManager.loadScene('LoginScene', () => {
      this.forgetAccount(account);
      left?.();
    });
  }

  private forgetAccount(account: AccountManager | undefined) {
    account?.onUserLogout();
    if (gx.AccountManager !== account) return;
    CCGlobal.accessToken = '';
    delete gx.AccountManager;
  }

  // Stored values

  /** Ends the first guide through a room. */
  closeNormalNewerGuide() {
    this.setItem('GUIDE_STEP', 'EXCHANGE_GIFT');
  }

  /** Stores a preference on the server, for all of the player's devices. */
  setItem(key: string, value: unknown) {
    gx.AccountManager?.preferences.save(key, value);
  }

  /** Returns an empty string for an unset key, and "false" for false. */
  getItem(key: string): string {
    return String(gx.AccountManager?.preference[key] ?? '');
  }

  /** Stores a value on this device for this player, or for all players while nobody is logged in. */
  setLocalStorage(key: string, value: unknown) {
    world.storage.setItem(playersKey(key), String(value));
  }

  getLocalStorage(key: string): string | null {
    return world.storage.getItem(playersKey(key));
  }
}

const playersKey = (key: string) => (gx.AccountManager ? `${gx.AccountManager.userId}_${key}` : key);
