/*
 * Runs the game against a simulated Android app and a local server, and checks how updates of the
 * app, of the game's files and of single packages succeed, fail and are retried. A working state
 * is set up before each test, which then changes some conditions and steps through simulated time.
 * The simulated app keeps its files in a map and looks up the server's files in the releases, by
 * the address that the update code has put into storage. Downloads, restarts and update calls are
 * logged in order, and most expectations compare that log.
 */
import { md5 } from 'js-md5';
import { beforeEach, expect, test, vi } from 'vitest';
import { bus, KEY_UP, setWorld, stage, world } from '#engine';
import { CCGlobal, gx, launchScene, packages } from '#framework';
import packageTable from '../../../assets/packages.json';
import { after, altered, LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import { bridge } from '../host/proxy.ts';
import type { AppFiles, AssetsManager, Manifest } from './app-files.ts';

/** A version of the files on the server. */
interface Release {
  version: string;
  files: Record<string, string>;
}

const CLIENT = 'https://new';
const PACKAGE = 'https://parts/packages/NewTaskPop';

let game: Awaited<ReturnType<typeof play>>;
let server: LocalServer;
let app: App;
let releases: Record<string, Release>;
/** Files that arrive corrupted, and how many more times they will. */
let damaged: Record<string, number>;
/** Whether downloads get stuck in the middle. */
let isStuck: boolean;
/** The milliseconds until the server's manifest arrives. */
let checkTime: number;
let eventLog: string[];

/**
 * Derives digest and size from the text itself, so 'task' gets size 4. The length equals the
 * number of bytes only as long as the texts are ASCII.
 */
const manifestOf = ({ version, files }: Release): Manifest => ({
  version,
  assets: Object.fromEntries(
    Object.entries(files).map(([path, text]) => [path, { md5: md5(text), size: text.length }]),
  ),
  searchPaths: ['/data/app-assets/'],
});

/** An Android app with the game in it. */
class App implements AppFiles {
  readonly writablePath = '/data/';
  searchPaths = ['/app/'];
  readonly disk = new Map<string, string>();
  /**
   * Only logs the call. The game keeps running, so a test can still inspect the scene, storage and
   * search paths afterwards.
   */
  restart = () => eventLog.push('restart');
  /** Its response to the app update check. */
  updateInfo: object | undefined = { force: 9 };

  /**
   * The update code reads nativeApp.files, so this one object serves as both the app and its file
   * access.
   */
  readonly files = this;
  connect() {}

  call(_class: string, method: string, ...args: unknown[]) {
    // Cuts a signature off the method name: 'updateApp(I)V' would become 'updateApp'.
    const name = method.replace(/\(.*/, '');
    if (name === 'getDeviceInfo') return '{"gameId":"10000","appChannel":"7"}';
    // The response arrives before the call returns. With updateInfo undefined there is none, and
    // the game has to stop waiting by itself.
    if (name === 'getUpdateInfo' && this.updateInfo) bridge.onSuccess(24, JSON.stringify(this.updateInfo));
    if (name.startsWith('update')) eventLog.push([name, ...args].join(' '));
    return undefined;
  }

  put(path: string, content: object) {
    this.disk.set(path, JSON.stringify(content));
  }

  read(path: string) {
    const text = this.disk.get(path);
    return text === undefined ? undefined : new TextEncoder().encode(text);
  }

  remove(path: string) {
    // Compares by prefix, so a folder's path removes everything in it. A Map allows deleting while
    // its keys are iterated.
    for (const file of this.disk.keys()) if (file.startsWith(path)) this.disk.delete(file);
  }

  createAssetsManager(manifest: string, folder: string): AssetsManager {
    const { disk } = this;
    const cached = `${folder}/project.manifest`;
    // Looked up at each use, so a test can delete or repair a release after the manager was
    // created.
    const release = () => releases[world.storage.getItem('CUSTOM_PACKAGE_URL') ?? ''];
    return {
      // A getter, because a finished update changes the answer: the downloaded manifest then wins
      // over the bundled one, and the restart takes its search paths from it. With neither on disk
      // the result is undefined.
      get localManifest() {
        return JSON.parse(disk.get(cached) ?? disk.get(manifest) ?? 'null') ?? undefined;
      },
      checkUpdate(done) {
        const found = release();
        world.after(checkTime, () => done(found && manifestOf(found)));
      },
      update({ accepts, onProgress, done }) {
        const found = release()!;
        const { assets: known = {} } = this.localManifest!;
        const assets = Object.entries(manifestOf(found).assets!).filter(
          ([path, { md5 }]) => known[path]?.md5 !== md5,
        );
        const isHere = (path: string) => disk.has(`${folder}/${path}`);
        onProgress({ percent: 0.5, downloadedBytes: 1500, totalBytes: 3000 });
        // Lies above the 0.999 from which HotUpdate reports 1, so the layer announces completion
        // although 2999 of 3000 bytes have arrived.
        world.after(500, () => onProgress({ percent: 0.9995, downloadedBytes: 2999, totalBytes: 3000 }));
        // Progress has been reported, but the end never is. Only the stall timer can finish such a
        // download.
        if (isStuck) return;
        world.after(1000, () => {
          // Files from an earlier attempt stay on disk, so a retry fetches and logs only the
          // missing ones.
          for (const [path, asset] of assets.filter(([path]) => !isHere(path))) {
            eventLog.push(path);
            const isDamaged = (damaged[path] ?? 0) > 0;
            if (isDamaged) damaged[path]!--;
            disk.set(`${folder}/${path}`, isDamaged ? 'evil' : found.files[path]!);
            // The file must be on disk before this call, since the check reads it back by its
            // path. A rejected file is deleted and thus counts as missing.
            if (!accepts(`${folder}/${path}`, asset)) disk.delete(`${folder}/${path}`);
          }
          const isComplete = assets.every(([path]) => isHere(path));
          // Written only when all files are here. Otherwise the next comparison would take the
          // missing ones for installed.
          if (isComplete) disk.set(cached, JSON.stringify(manifestOf(found)));
          done(isComplete);
        });
      },
    };
  }
}

/** Resets to a working server, with updates for the client and for one package. */
function repair() {
  damaged = {};
  isStuck = false;
  checkTime = 50;
  releases = {
    [CLIENT]: { version: '1.1', files: { 'main.js': 'new' } },
    [PACKAGE]: { version: '1', files: { 'same.js': 'same', 'task.js': 'task' } },
  };
  app.put('resources/packages.json', packageTable);
  app.put('resources/version.manifest', { version: '1.0' });
  // Lists no assets, so main.js counts as new.
  app.put('resources/project.manifest', { version: '1.0' });
  // Already lists same.js with the same digest, so task.js is the only file that a package
  // download fetches.
  app.put(
    'resources/packages/NewTaskPop.manifest',
    manifestOf({ version: '0', files: { 'same.js': 'same' } }),
  );
  const addresses = { keFuSwitch: 1, subpackageVersionAddress: 'https://parts', address: CLIENT };
  server.intercept('HotUpdateNew', altered(addresses));
}

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  eventLog = [];
  app = new App();
  server = new LocalServer();
  repair();
  vi.stubGlobal('nativeApp', app);
  game = await play({ servers: server });
  setWorld({ device: { system: 'android', isBrowser: false, isMobile: true } });
});

async function start() {
  launchScene('LoginScene');
  await game.step(1);
}

const reads = (text: string) => game.until(() => game.texts().some((shown) => shown.includes(text)));
const back = () => bus.emits(KEY_UP, 'Escape');
const LOGIN = '开始游戏';

test('updated files are downloaded and verified, and the game restarts with them', async () => {
  // Two damaged arrivals use up two of the three tries, and the third brings the right bytes.
  // Hence main.js is logged three times.
  damaged['main.js'] = 2;
  // A leftover record of loaded packages, which the restart has to clear.
  world.storage.setItem('PACKAGES_LOADED_KEY', '{"NewTaskPop":true}');
  await start();
  expect(game.texts()).toContain('V1.0');
  await reads('正在更新：1.50KB/3.00KB');
  await reads('更新完成，正在解压中...');
  await game.until(() => eventLog.includes('restart'));
  expect(eventLog).toEqual(['main.js', 'main.js', 'main.js', 'restart']);
  expect(app.disk.get('/data/app-assets/main.js')).toBe('new');
  expect(app.searchPaths).toEqual(['/data/app-assets/', '/app/']);
  expect(world.storage.getItem('HotUpdateSearchPaths')).toBe('["/data/app-assets/","/app/"]');
  expect(world.storage.getItem('PACKAGES_LOADED_KEY')).toBe('');
});

test.each<[string, number, () => void]>([
  [
    'a file comes with the wrong bytes again and again',
    3,
    () => {
      damaged['main.js'] = 9;
    },
  ],
  [
    'the download gets stuck',
    0,
    () => {
      isStuck = true;
    },
  ],
  ['the new files are out of reach', 0, () => delete releases[CLIENT]],
  ['the app has lost the list of its files', 0, () => app.remove('resources/project.manifest')],
  ['nobody knows where the new files are', 0, () => server.intercept('HotUpdateNew', () => 'offline')],
])('the login is blocked when %s, and the update can be retried', async (_, downloads, intercept) => {
  intercept();
  await start();
  await reads('更新失败，请检查网络后重进！');
  // Leaves time for a surplus attempt, which would show up in the log.
  await game.step(2);
  expect(eventLog).toEqual(Array(downloads).fill('main.js'));
  expect(app.disk.has('/data/app-assets/main.js')).toBe(false);
  expect(game.texts()).not.toContain(LOGIN);
  repair();
  game.tap('确认');
  await game.until(() => eventLog.includes('restart'));
});

/** The host logs in another player, who is then in the lobby. */
async function switchAccount() {
  bridge.switchAccount(JSON.stringify({ accessToken: server.tokenOf(server.game.players.add()) }));
  await game.until(() => stage.scene?.name === 'HomeScene');
  await game.step(3);
}

test.each<[string, () => void]>([
  ['its address', () => server.intercept('HotUpdateNew', (answer) => after(0.5, answer))],
  [
    'the list of its files',
    () => {
      checkTime = 500;
    },
  ],
  [
    'a list of files that never comes',
    () => {
      checkTime = 1e9;
    },
  ],
])('no update disturbs a player whom the host logs in while the game waits for %s', async (_, intercept) => {
  intercept();
  launchScene('LoginScene');
  await game.step(0.9);
  await switchAccount();
  // Outlasts the 30 seconds after which the check gives up, so its timeout must pass without a
  // dialog too.
  await game.step(32);
  expect([eventLog, game.find('HotUpdateTransferLayer'), game.find('ToastDialogPop')]).toEqual([
    [],
    undefined,
    undefined,
  ]);
});

test('an update ends with a restart although the host logs a player in meanwhile', async () => {
  await start();
  await reads('正在更新');
  await switchAccount();
  // The download isn't tied to the login scene, so it finishes during the steps of the account
  // switch.
  expect(eventLog).toEqual(['main.js', 'restart']);
});

test.each(['before', 'after'])(
  'an update that fails %s the host has logged a player in can be retried on the login screen',
  async (when) => {
    isStuck = true;
    await start();
    await reads('正在更新');
    if (when === 'after') await switchAccount();
    await reads('更新失败，请检查网络后重进！');
    expect(game.find('HotUpdateTransferLayer')).toBeUndefined();
    // The dialog is already open here and has to survive the change to the lobby.
    if (when === 'before') await switchAccount();
    repair();
    await game.press('确认');
    await game.until(() => eventLog.includes('restart'));
    // Confirming logged the player out first, so the retry ran on the login screen without an
    // account.
    expect([stage.scene?.name, gx.AccountManager]).toEqual(['LoginScene', undefined]);
  },
);

test('an optional app update can be declined, and packages can still be downloaded', async () => {
  app.updateInfo = { force: 0, url: 'https://app', description: '<b>新版本</b>' };
  await start();
  await reads('新版本');
  back();
  await reads(LOGIN);
  await game.until(() => !game.find('UpdatePop'));
  // The customer service switch comes with the address reply, which is requested even after an app
  // update was offered.
  expect(game.texts()).toContain('客服');
  expect(await getPackage()).toEqual(['task.js', 'here']);
});

test.each([0, 1])(
  'an app update on offer (force %i) is not covered by a failed hot update',
  async (force) => {
    app.updateInfo = { force, url: 'https://app', description: '新版本' };
    server.intercept('HotUpdateNew', () => 'offline');
    await start();
    await reads('新版本');
    await game.step(12);
    await game.press('更新');
    expect(eventLog).toEqual([`updateApp ${force} https://app`]);
    // The offer replaces the hot update, so the failed request unlocks the login instead of
    // showing an error.
    expect(game.texts()).toContain(LOGIN);
  },
);

test('declining a mandatory app update exits the game', async () => {
  app.updateInfo = { force: 1, url: 'https://app', description: '新版本' };
  await start();
  await reads('新版本');
  back();
  game.tap('更新');
  game.tap('UpdatePop/close');
  await game.step(1);
  // The back key and the close button both ask to exit. The app here merely logs that, so the
  // popup can be seen to stay open.
  expect(eventLog).toEqual(['updateExit', 'updateApp 1 https://app', 'updateExit']);
  expect(game.find('UpdatePop')).toBeDefined();
});

test('an empty response to the app update check offers no update', async () => {
  app.updateInfo = {};
  // Equals the installed version, so no hot update starts and the login appears.
  releases[CLIENT]!.version = '1.0';
  await start();
  await reads(LOGIN);
  await game.step(1);
  expect(game.find('UpdatePop')).toBeUndefined();
});

test('no response to the app update check counts as no update, and a late one is ignored', async () => {
  app.updateInfo = undefined;
  releases[CLIENT]!.version = '1.0';
  await start();
  // The game is hidden meanwhile.
  game.world.advance(10_000);
  await reads(LOGIN);
  // The visible login button shows that the check is over, so even a mandatory offer has to be
  // dropped.
  bridge.onSuccess(24, '{"force":1,"url":"https://app","description":"新版本"}');
  await game.step(2);
  expect(game.find('UpdatePop')).toBeUndefined();
});

/** Opens something that needs a package, and returns the events. */
async function getPackage(answer?: string) {
  // Drops earlier events, so the result holds only this package's downloads and its final answer.
  eventLog = [];
  const note = (end: string) => () => eventLog.push(end);
  packages.checkRemotePackage('popups/NewTaskPop', note('here'), note('refused'));
  if (answer) {
    await reads('即将下载2.00MB资源');
    await game.step(0.5);
    game.tap(answer);
  }
  await game.until(() => eventLog.includes('here') || eventLog.includes('refused'));
  return eventLog;
}

test.each<[string, string[], () => void]>([
  ['small', ['task.js', 'here'], () => {}],
  [
    'damaged',
    ['task.js', 'task.js', 'task.js', 'refused'],
    () => {
      damaged['task.js'] = 9;
    },
  ],
  [
    'stuck',
    ['refused'],
    () => {
      isStuck = true;
    },
  ],
  ['out of reach', ['refused'], () => delete releases[PACKAGE]],
  ['nowhere', ['refused'], () => delete CCGlobal.subpackageVersionAddress],
])('a package that is %s', async (_, end, intercept) => {
  releases[CLIENT]!.version = '1.0';
  await start();
  await reads(LOGIN);
  // Comes after the login screen, because the address reply sets the package address and would
  // undo its deletion.
  intercept();
  expect(await getPackage()).toEqual(end);
  await game.step(1);
  expect(game.find('DownloadProgress')).toBeUndefined();
  // The downloaded manifest must be gone after success and failure alike, as all packages share
  // one folder.
  expect([...app.disk.keys()].filter((path) => path.endsWith('project.manifest'))).toEqual([
    'resources/project.manifest',
  ]);
});

test('a package that was downloaded for one player opens nothing for the next one', async () => {
  releases[CLIENT]!.version = '1.0';
  await start();
  await switchAccount();
  // Not awaited, so that the account changes while the download is running.
  const download = getPackage();
  await switchAccount();
  expect(await download).toEqual(['task.js', 'refused']);
  expect(await getPackage()).toEqual(['here']);
});

test('the player is asked before a large package is fetched, again after each refusal', async () => {
  releases[CLIENT]!.version = '1.0';
  // Exactly the limit: 2,000,000 is not below it, so the player is asked. The unchanged same.js
  // adds nothing to the size.
  releases[PACKAGE]!.files['task.js'] = 'x'.repeat(2_000_000);
  await start();
  await reads(LOGIN);
  expect(await getPackage('取消')).toEqual(['refused']);
  expect(await getPackage('确认')).toEqual(['task.js', 'here']);
  // Gives no answer, so another question would block it. The package must be remembered as loaded,
  // since a new comparison would find its 2 MB missing again.
  expect(await getPackage()).toEqual(['here']);
});

test('a browser page has all packages, and allows the login even if the update check fails', async () => {
  // Removes nativeApp, and with it the file access, which is how the game recognizes a browser
  // here.
  vi.unstubAllGlobals();
  game = await play({ servers: server });
  server.intercept('HotUpdateNew', () => 'offline');
  await start();
  await reads(LOGIN);
  expect(await getPackage()).toEqual(['here']);
});
