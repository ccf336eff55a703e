/*
 * Plays the game against a local server, with empty scenes in place of the real ones, and follows
 * a player through login, tutorial, lobby, back key, preferences, logout and change of account.
 * Before each test the login screen is opened and the shared `eventLog` is emptied; most tests
 * then call `logIn` and watch the current scene, the account and that log. Server replies are
 * altered by intercepting a method before the step that requests it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { bus, Component, GAME_SHOW, KEY_UP, stage } from '#engine';
import { CCGlobal, EVENT_USER_LOGOUT, gx, Linker, Popup, Toast, Transfer } from '#framework';
import type { Player } from '#server/kit/player.ts';
import { useEmptyScenes } from '../../test/empty-scenes.tsx';
import { after, altered, LocalServer } from '../../test/local-server.ts';
import { play } from '../../test/play.ts';

const LOGIN_LOST = '游戏提示：\n用户信息失效，请重新登录！';

/** The events that the scenes have received. */
const eventLog: string[] = [];

class Scene extends Component {
  onGameBack() {
    eventLog.push(`back in ${this.node.name}`);
  }

  /**
   * An entry is written only while an account exists, so finding one proves that the scene was
   * destroyed before the account was dropped.
   */
  override onDestroy() {
    if (gx.AccountManager) eventLog.push(`${this.node.name} ends for ${gx.AccountManager.userId}`);
  }
}

let game: Awaited<ReturnType<typeof play>>;
let server: LocalServer;
let player: Player;

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  server = new LocalServer();
  player = server.game.players.add();
  game = await play({ servers: server });
  useEmptyScenes(['LoginScene', 'HomeScene', 'GuideScene', 'HomeLayer'], Scene);
  gx.SceneManager.loadScene('LoginScene');
  await game.until(() => stage.scene);
  eventLog.length = 0;
});

/**
 * Returns as soon as the current scene isn't the login screen, whichever scene comes first. It
 * can't serve a test in which the login is meant to fail.
 */
async function logIn() {
  gx.GameManager.onGetToken({ accessToken: server.tokenOf(player) });
  await game.until(() => stage.scene?.name !== 'LoginScene');
}

// The columns are the title, the altered status fields, the stored "finished" flag, the first
// scene and the resulting `GUIDE_STEP`. With the tutorial on at step 0, an empty flag still leads
// to `GuideScene`, while 'true' leads to the lobby.
test.each<[string, object, string, string, string]>([
  ['begins the tutorial', { guideSwitch: true, guideStep: 0 }, '', 'GuideScene', ''],
  ['has left the tutorial', { guideSwitch: true, guideStep: 0 }, 'true', 'HomeScene', ''],
  ['needs no tutorial', { guideSwitch: true, guideStep: -1 }, '', 'HomeScene', ''],
  ['is past a tutorial that is off', { guideSwitch: false, guideStep: 3 }, '', 'HomeScene', 'EXCHANGE_GIFT'],
])('a player who %s', async (_, guide, finished, first, step) => {
  server.intercept('GetUserStatusNew', altered(guide));
  // The flag is stored under the player's id and has to be there before the login, which picks the
  // first scene.
  game.world.storage.setItem(`${player.id}_GUIDE_SCENE_FINISH`, finished);
  await logIn();
  expect([stage.scene?.name, gx.GameManager.getItem('GUIDE_STEP')]).toEqual([first, step]);
  const stored = ['LAST_LOGIN_ISVISITOR', 'VISITOR_LOGIN_USER', 'ACCOUNT_LOGIN_USER'];
  expect(stored.map((key) => game.world.storage.getItem(key))).toEqual(['1', player.name, null]);
});

test('if the tutorial cannot be opened, the player enters the lobby', async () => {
  server.intercept('GetUserStatusNew', altered({ guideSwitch: true, guideStep: 0 }));
  server.intercept('GetWebSocketUrl', () => 'offline');
  await logIn();
  expect(stage.scene?.name).toBe('HomeScene');
});

test('a logout while the tutorial is being opened leads to the login screen', async () => {
  server.intercept('GetUserStatusNew', altered({ guideSwitch: true, guideStep: 0 }));
  // The logout happens while the request is being answered, and the answer is still delivered
  // afterwards. A login flow that simply carried on would then open the tutorial for a player who
  // has gone.
  server.intercept('GetWebSocketUrl', (answer) => {
    gx.GameManager.onUserLogout();
    return answer();
  });
  gx.GameManager.onGetToken({ accessToken: server.tokenOf(player) });
  // The first entry appears when a scene is destroyed while the account still exists. The further
  // second gives the late answer time to do harm before the state is compared.
  await game.until(() => eventLog.length);
  await game.step(1);
  expect([stage.scene?.name, gx.AccountManager, Transfer.transfer]).toEqual([
    'LoginScene',
    undefined,
    undefined,
  ]);
});

test('the login picture stays until the lobby removes it', async () => {
  await logIn();
  expect(Transfer.parent.find('layer')).toBeTruthy();
  Transfer.hide();
  await game.step(0.5);
  expect(Transfer.parent.find('layer')).toBeUndefined();
});

test('the back key goes to the topmost layer', async () => {
  const press = (key = 'Escape') => bus.emits(KEY_UP, key);
  await logIn();
  eventLog.length = 0;
  // This press comes while the login picture still covers the lobby, and 'a' is no back key. Of
  // the three presses only 'GoBack' may reach the scene, hence a single entry.
  press();
  Transfer.hide();
  press('a');
  press('GoBack');
  expect(eventLog).toEqual(['back in HomeScene']);
  Popup('UpdateTipsPop').show();
  await game.until(() => game.find('UpdateTipsPop'));
  press();
  await game.step(1);
  // The count is still 1: the popup used up the key press and closed, and the lobby beneath it
  // heard nothing.
  expect([eventLog.length, game.find('UpdateTipsPop')]).toEqual([1, undefined]);
});

test('preferences are saved to the server as a whole', async () => {
  player.preferences = { DICE_TIP: '1' };
  await logIn();
  // Only one preference is set, yet the saved object must also hold `DICE_TIP`, which came from
  // the server at login. Sending just the changed key would lose it.
  gx.GameManager.setItem('isHorseLamp', false);
  await game.step(0.1);
  expect(player.preferences).toMatchObject({ DICE_TIP: '1', isHorseLamp: false });
});

test('returning to the foreground refreshes the account', async () => {
  await logIn();
  const { coins } = player;
  // The change adds 7 to the balance on the server, so the account in the game has to reach the
  // old amount plus 7.
  player.change({ coin: 7 });
  bus.emits(GAME_SHOW);
  await game.until(() => gx.AccountManager?.coins === coins + 7);
});

test('logging out and changing the account at the host', async () => {
  await logIn();
  Popup('UpdateTipsPop').show();
  gx.account.emits(EVENT_USER_LOGOUT);
  await game.until(() => !gx.AccountManager);
  expect([CCGlobal.accessToken, stage.scene?.name, game.find('UpdateTipsPop')]).toEqual([
    '',
    'LoginScene',
    undefined,
  ]);
  expect(eventLog).toContain(`HomeScene ends for ${player.id}`);

  gx.GameManager.onAccountSwitch({ accessToken: server.tokenOf(player) });
  await game.until(() => stage.scene?.name === 'HomeScene');
  const other = server.game.players.add();
  gx.GameManager.onAccountSwitch({ accessToken: server.tokenOf(other) });
  // The lobby of the previous player is still the current scene here, so waiting for its name
  // first would succeed at once. The new id has to be awaited before the scene.
  await game.until(() => gx.AccountManager?.userId === other.id);
  await game.until(() => stage.scene?.name === 'HomeScene');
});

test('a refused request of the last player does not log out the next one', async () => {
  await logIn();
  const other = server.game.players.add();
  // The request goes out before the tokens are revoked, and its refusal brings up the dialog about
  // the lost login. That dialog stays open during the change of account below.
  Linker('GetActivityList').request(undefined, 'ignore');
  server.game.players.revokeTokens(player, 'game');
  await game.see(LOGIN_LOST);

  gx.GameManager.onAccountSwitch({ accessToken: server.tokenOf(other) });
  // The old scene still sends requests, now without a token.
  Linker('GetActivityList').request(undefined, 'ignore');
  await game.until(() => gx.AccountManager?.userId === other.id && stage.scene?.name === 'HomeScene');
  // Confirming the old dialog must not end the new player's session. The empty scenes show no
  // text, so an empty list means that no dialog is left; the check is repeated two seconds later
  // to catch a delayed logout.
  await game.press('确认');
  expect([gx.AccountManager?.userId, game.texts()]).toEqual([other.id, []]);
  await game.step(2);
  expect([gx.AccountManager?.userId, game.texts()]).toEqual([other.id, []]);
});

test('a preference set here outlasts an older status, and yields to a newer value from another device', async () => {
  await logIn();
  const { GameManager: manager, AccountManager: account } = gx;
  server.intercept('GetUserStatusNew', (answer) => {
    // The answer is worked out at once but delivered after 1 second, so it describes the time
    // before `setItem` runs at 0.5. By the end of the next wait it has arrived, and 'mine' must
    // have survived it.
    const early = answer();
    return after(1, () => early);
  });
  account!.refreshAccount();
  await game.step(0.5);
  manager!.setItem('MUSIC', 'mine');
  await game.step(2);
  expect(manager!.getItem('MUSIC')).toBe('mine');

  server.intercept('GetUserStatusNew', altered({ clientData: '{"MUSIC":"theirs"}' }));
  account!.refreshAccount();
  await game.step(1);
  expect(manager!.getItem('MUSIC')).toBe('theirs');
});

test('the back key reaches nothing beneath a dialog, which waits for its answer', async () => {
  // Each press is followed by a second of game time, so that a popup that reacts has closed before
  // the next check.
  const pressBack = async () => {
    bus.emits(KEY_UP, 'Escape');
    await game.step(1);
  };
  await logIn();
  Transfer.hide();
  eventLog.length = 0;
  Toast('确定吗？').dialogStyle().show();
  await game.see('确定吗？');
  await pressBack();
  Popup('UpdateTipsPop').show();
  await game.until(() => game.find('UpdateTipsPop'));
  await pressBack();
  expect(eventLog).toEqual([]);
  // Both requests are still listed, so neither press closed the dialog or the popup opened after
  // it. Once the dialog is answered, one more press closes the popup and empties the list.
  expect([...Popup.getScript().requests.keys()]).toEqual(['ToastDialogPop', 'UpdateTipsPop']);
  await game.press('确认');
  await pressBack();
  expect(Popup.getScript().requests.size).toBe(0);
});
