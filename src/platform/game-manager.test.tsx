import { beforeEach, expect, test, vi } from 'vitest';
import { bus, Component, GAME_SHOW, KEY_UP, screen, stage } from '#engine';
import { CCGlobal, gx, Popup, SceneCanvas, screens, Transfer } from '#framework';
import { screenFiles } from '#src/screens.gen.ts';
import { play } from '../../test/play.ts';
import { ScriptedServers } from '../../test/scripted-servers.ts';

const heard: string[] = [];

class Scene extends Component {
  onGameBack() {
    heard.push(`back in ${this.node.name}`);
  }

  /**
   * The name is noted only while the account exists, which shows whether scenes end before the
   * account does.
   */
  override onDestroy() {
    if (gx.AccountManager) heard.push(`${this.node.name} ends for ${gx.AccountManager.userName}`);
  }
}
/**
 * Builds a name and loader pair for the table of screen files. The loader resolves to a
 * module-like object whose default export is the screen, as a dynamic import would.
 */
const scene = (name: string) => [
  name,
  async () => ({
    default: screen(
      Scene,
      () => (
        <SceneCanvas>
          <node name="layer" />
        </SceneCanvas>
      ),
      { name },
    ),
  }),
];

/**
 * The base reply for the account. Tests spread it and override single fields, so the object itself
 * stays unchanged between tests.
 */
const status = { userId: 1, username: '阿海', visitor: 1, userProp: [] };

let game: Awaited<ReturnType<typeof play>>;
let servers: ScriptedServers;

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  heard.length = 0;
  // Created anew for each test, so answers replaced in one test don't reach the next.
  servers = new ScriptedServers({
    GetUserStatusNew: status,
    GetUserConfig: { dataVersion: {} },
    GetBaseConfig: { room: { roomConfig: [] }, cannon: [], vip: { config: [] } },
    GetPropConfig: { prop: [] },
    GetTaskConfig: { tasks: [] },
    GetPhChargeProgress: { fragmentNum: 0 },
    GetDailyChargeStatus: {},
    GetWebSocketUrl: { ws: '/room' },
    UserPreference: null,
  });
  game = await play({ servers });
  const names = ['LoginScene', 'HomeScene', 'GuideScene', 'HomeLayer'];
  screens.setFiles({ ...screenFiles, ...Object.fromEntries(names.map(scene)) });
  gx.SceneManager!.loadScene('LoginScene');
  await game.until(() => stage.scene);
});

async function logIn(token = 'T') {
  gx.GameManager!.onGetToken({ accessToken: token });
  await game.until(() => stage.scene?.name !== 'LoginScene');
}

test.each<[string, object, string, string, string]>([
  ['begins the tutorial', { guideSwitch: true, guideStep: 0 }, '', 'GuideScene', ''],
  ['has left the tutorial', { guideSwitch: true, guideStep: 0 }, 'true', 'HomeScene', ''],
  ['needs no tutorial', { guideSwitch: true, guideStep: -1 }, '', 'HomeScene', ''],
  ['is past a tutorial that is off', { guideSwitch: false, guideStep: 3 }, '', 'HomeScene', 'EXCHANGE_GIFT'],
])('a player who %s', async (_, guide, finished, first, step) => {
  servers.answers.GetUserStatusNew = { ...status, ...guide };
  // The 1 in the key is the `userId` of `status`.
  game.world.storage.setItem('1_GUIDE_SCENE_FINISH', finished);
  await logIn();
  expect([stage.scene?.name, gx.GameManager!.getItem('GUIDE_STEP')]).toEqual([first, step]);
  const stored = ['LAST_LOGIN_ISVISITOR', 'VISITOR_LOGIN_USER', 'ACCOUNT_LOGIN_USER'];
  expect(stored.map((key) => game.world.storage.getItem(key))).toEqual(['1', '阿海', null]);
});

test('without a way into the tutorial the player plays on in the lobby', async () => {
  servers.answers.GetUserStatusNew = { ...status, guideSwitch: true, guideStep: 0 };
  // The address of the room server can't be fetched, so the tutorial has no connection to start
  // with; the login must still end in a playable scene.
  servers.spoilt.GetWebSocketUrl = 'offline';
  await logIn();
  expect(stage.scene?.name).toBe('HomeScene');
});

test("the login's picture stays until the lobby uncovers itself", async () => {
  await logIn();
  expect(Transfer.transfer?.constructor.name).toBe('LoginTransfer');
  expect(game.find('layer')).toBeTruthy();
  Transfer.hide();
  expect(game.find('CCToast/layer')).toBeUndefined();
});

test('the back key goes to whatever lies on top', async () => {
  const press = (key = 'Escape') => bus.emits(KEY_UP, key);
  await logIn();
  heard.length = 0;
  press();
  Transfer.hide();
  press('a');
  press('GoBack');
  // `splice(0)` empties the list while reading it, so the later comparison with an empty list
  // covers only the press that closes the popup.
  expect(heard.splice(0)).toEqual(['back in HomeScene']);
  Popup('UpdateTipsPop').show();
  await game.until(() => game.find('UpdateTipsPop'));
  press();
  await game.step(1);
  expect([heard, game.find('UpdateTipsPop')]).toEqual([[], undefined]);
});

test('preferences go to the server as a whole', async () => {
  servers.answers.GetUserStatusNew = { ...status, clientData: '{"DICE_TIP":"1"}' };
  await logIn();
  gx.GameManager!.setItem('isHorseLamp', false);
  await game.step(0.1);
  // The preferences travel as JSON text inside `content`. The key that came with `clientData` must
  // be in it beside the one just set.
  const { content } = servers.bodies.UserPreference as { content: string };
  expect(JSON.parse(content)).toMatchObject({ DICE_TIP: '1', isHorseLamp: false });
});

test('a player who comes back to the game finds everything fresh', async () => {
  await logIn();
  servers.answers.GetUserStatusNew = { ...status, coin: 7 };
  bus.emits(GAME_SHOW);
  await game.until(() => gx.AccountManager?.coins === 7);
});

test('logging out and changing the account at the host', async () => {
  await logIn();
  Popup('UpdateTipsPop').show();
  gx.AccountManager!.emits('EVENT_USER_LOGOUT');
  await game.until(() => !gx.AccountManager);
  expect([CCGlobal.accessToken, stage.scene?.name, game.find('UpdateTipsPop')]).toEqual([
    '',
    'LoginScene',
    undefined,
  ]);
  // The account is already gone at this point, so the entry proves that the lobby was destroyed
  // while its player was still known.
  expect(heard).toContain('HomeScene ends for 阿海');

  await logIn();
  // Only the id differs from the first player, so the waits below go by `userId`. It is awaited
  // before the scene name, because the first player's lobby already bears that name.
  servers.answers.GetUserStatusNew = { ...status, userId: 2 };
  gx.GameManager!.onAccountSwitch({ accessToken: 'U' });
  await game.until(() => gx.AccountManager?.userId === 2);
  await game.until(() => stage.scene?.name === 'HomeScene');
  expect(CCGlobal.accessToken).toBe('U');
});
