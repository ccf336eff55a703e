/*
 * Tests how screens, scenes, layers and packages load when requests overlap, fail or outlive what
 * asked for them. Screen files are promises that a test resolves through `arrive`, so it decides
 * the order in which they come in, whatever the order of the requests. Callbacks write short texts
 * to the shared `log`, which the assertions then compare. Game, log and files are set up anew
 * before each test.
 */
import { Texture } from 'pixi.js';
import { beforeEach, expect, test, vi } from 'vitest';
import { build, Component, Node, pictures, type Screen, Sprite, screen, stage } from '#engine';
import table from '../../assets/packages.json';
import { expectError } from '../../test/faults.ts';
import { play } from '../../test/play.ts';
import { testScreen } from '../../test/screen-names.ts';
import { packages } from './packages.ts';
import { Prefaber } from './prefaber.ts';
import { LAYER_CHANGE, launchScene, SceneCanvas } from './scene-canvas.ts';
import { screens } from './screens.ts';
import { Sound } from './sound.ts';
import { Transfer, type TransferScreen } from './transfer.ts';

class Boat extends Component {}
class Island extends Component {}
/**
 * The music ID comes from the node's name, so the scene `Home` registers `mHome`. The canvas
 * reference has to be assigned before `onLoad` runs.
 */
class Port extends Component {
  canvas!: SceneCanvas;

  override onLoad() {
    this.canvas.setSceneMusic(`m${this.node.name}`);
  }
}

const scene = (name: string) =>
  screen(Port, (_, part) => <SceneCanvas ref={part.canvas} />, { name }) as Screen;

/**
 * A name without an entry here, such as `Nowhere`, takes the failure path.
 */
const files: Record<string, Screen> = {
  Boat: screen(Boat, () => <node />) as Screen,
  Island: screen(Island, () => <node />) as Screen,
  Home: scene('Home'),
  Room: scene('Room'),
};

let game: Awaited<ReturnType<typeof play>>;
let log: string[];
/** Completes the loading of a screen's file. */
let arrive: (name: string) => Promise<unknown>;
const note = (text: string) => () => log.push(text);

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  game = await play();
  log = [];
  const arrivals: Record<string, () => void> = {};
  // Resolves the file's promise, then waits for a macrotask, so that the promise callbacks that
  // follow have run before the test continues.
  arrive = (name) => {
    arrivals[name]?.();
    return new Promise(setImmediate);
  };
  // The promise is made here and not in the loader, so its resolver is in `arrivals` before
  // anything is requested, and repeated loads of a name share one arrival.
  const file = ([name, it]: [string, Screen]) => {
    const arrival = new Promise<{ default: Screen }>((done) => {
      arrivals[name] = () => done({ default: it });
    });
    return [name, () => arrival];
  };
  screens.setFiles(Object.fromEntries(Object.entries(files).map(file)));
});

test('a loaded screen is added to the requested parent', async () => {
  const sea = stage.root.addChild(new Node('sea'));
  Prefaber(testScreen('Boat'))
    .attachTo(sea, { x: 5, y: 6 }, 10001)
    .load((boat) => log.push(boat.constructor.name));
  Prefaber(testScreen('Boat')).attachTo(sea, 7).load();
  // Without `attachTo`, the callback receives the loaded screen itself and nothing is added to
  // `sea`, which ends up with two children.
  Prefaber(testScreen('Boat')).load((boat: Screen) => log.push(boat.screenName));
  Prefaber(testScreen('Nowhere')).attachTo(sea).load(note('loaded'), note('failed'));
  await arrive('Boat');
  // Children are ordered by z-order, so the second request (7) precedes the first (10001).
  expect(sea.children.map(({ x, y, zOrder }) => [x, y, zOrder])).toEqual([
    [0, 0, 7],
    [5, 6, 10001],
  ]);
  // Sorting makes the check independent of whether the failure or the arrivals were reported
  // first.
  expect(log.sort()).toEqual(['Boat', 'Boat', 'failed']);
});

test('whoever waits for a screen’s end goes on when its script fails', async () => {
  const sea = stage.root.addChild(new Node('sea'));
  expectError('torn sail');
  const load = () => {
    throw new Error('torn sail');
  };
  // The callback throws after the file has arrived. The failure callback must still run, and the
  // node must not stay in `sea`.
  Prefaber(testScreen('Boat')).attachTo(sea).load(load, note('went on'));
  await arrive('Boat');
  expect([log, sea.children]).toEqual([['went on'], []]);
});

test('the transition screen stays until the scene has the game’s own pictures', async () => {
  const { read } = pictures;
  let arriveHead = (_: Texture) => {};
  const head = new Promise<Texture>((done) => {
    arriveHead = done;
  });
  // The remote head stays pending until the test resolves it, while the game's own picture goes
  // through the previous reader.
  pictures.read = (url, isRemote) => (isRemote ? head : read(url, isRemote));
  const scene = build(<Sprite picture="sea" />);
  scene.addChild(new Node()).addComponent(Sprite).loadImage('https://heads/slow.png');
  stage.showScene(scene);
  Transfer.transfer = { hide: note('uncovered') } as unknown as TransferScreen;
  Transfer.hide();
  // `sea` is still being read here. One macrotask later the transition screen hides, although the
  // head is still pending.
  expect(log).toEqual([]);
  await new Promise(setImmediate);
  expect(log).toEqual(['uncovered']);
  arriveHead(Texture.WHITE);
});

test('a screen that loads after its parent was destroyed is dropped', async () => {
  const sea = stage.root.addChild(new Node('sea'));
  Prefaber(testScreen('Boat')).attachTo(sea).load(note('loaded'), note('failed'));
  // A destroyed parent doesn't count as a failure: neither callback runs.
  sea.destroy();
  await arrive('Boat');
  expect(log).toEqual([]);
  expect(game.find('Boat')).toBeUndefined();
});

test('packages are downloaded one after the other, and each only once', () => {
  const downloads: { name: string; done: () => void; failed: () => void }[] = [];
  packages.download = (name, done, failed) => downloads.push({ name, done, failed });
  const check = (name: string) =>
    packages.checkRemotePackage(name, note(`${name} here`), note(`${name} refused`));
  packages.setPackagesConfig(table);
  for (const name of ['GameScene1', 'popups/NewTaskPop', 'GameScene3', 'popups/NewTaskDrawPop']) check(name);
  expect(log.splice(0)).toEqual(['GameScene1 here']);
  // Two requests wait behind this download: `GameScene3`, and `NewTaskDrawPop`, which shares the
  // package `NewTaskPop`.
  expect(downloads.map(({ name }) => name)).toEqual(['NewTaskPop']);
  // Starts the download of `GameScene3` before it answers both requests for the finished package,
  // so `downloads[1]` exists on the next line.
  downloads[0]?.done();
  downloads[1]?.failed();
  expect(log.splice(0)).toEqual([
    'popups/NewTaskPop here',
    'popups/NewTaskDrawPop here',
    'GameScene3 refused',
  ]);
  // Downloads are remembered on the device until an update resets them.
  packages.setPackagesConfig(table);
  check('popups/NewTaskPop');
  expect(log).toEqual(['popups/NewTaskPop here']);
  // This clears just the storage. The record in memory lasts until `setPackagesConfig` reads the
  // storage again.
  packages.resetPackagesLoadedKey();
  packages.setPackagesConfig(table);
  check('popups/NewTaskPop');
  expect(downloads.map(({ name }) => name)).toEqual(['NewTaskPop', 'GameScene3', 'NewTaskPop']);
  // `packages` is shared between tests, so the pending request is settled to empty the queue, and
  // the empty table then leaves no screen in a remote package.
  downloads[2]?.failed();
  packages.setPackagesConfig({});
});

test('the most recently requested scene is shown, with its music', async () => {
  launchScene(testScreen('Home'), (launched) => log.push(`home ${launched}`));
  launchScene(testScreen('Room'), (launched) => log.push(`room ${launched}`));
  launchScene(testScreen('Nowhere'), (launched) => log.push(`nowhere ${launched}`));
  launchScene(testScreen('Home'), (launched) => log.push(`home again ${launched}`));
  await arrive('Room');
  await arrive('Home');
  // The missing scene is answered at once. `Room` arrives first but has been superseded, and the
  // single arrival of `Home` answers both of its requests, of which the later one launches.
  expect(log).toEqual(['nowhere false', 'room false', 'home false', 'home again true']);
  expect([stage.scene?.name, ...Sound.getMusicIds().keys()]).toEqual(['Home', 'mHome']);
  expect(stage.scene?.width).toBe(1280);
});

test('a new scene forgets the remote pictures of the last one', async () => {
  const head = 'https://heads/one.png';
  await new Promise((done) => pictures.load(head, done));
  expect(pictures.has(head)).toBe(true);
  launchScene(testScreen('Home'));
  await arrive('Home');
  expect(pictures.has(head)).toBe(false);
});

test('a scene keeps its layer until the one that was requested last has loaded', async () => {
  launchScene(testScreen('Home'));
  await arrive('Home');
  const canvas = stage.scene?.getComponent(SceneCanvas) as SceneCanvas;
  canvas.node.on(LAYER_CHANGE, ({ detail }) => log.push(detail));
  canvas.loadLayer(testScreen('Boat'));
  canvas.loadLayer(testScreen('Nowhere'));
  canvas.loadLayer(testScreen('Island'), note('first tap'));
  // Requests for a layer that is already pending share one callback: the second replaces the
  // first, and the third, which has none, leaves it in place.
  canvas.loadLayer(testScreen('Island'), note('second tap'));
  canvas.loadLayer(testScreen('Island'));
  await arrive('Boat');
  await arrive('Island');
  expect(log).toEqual(['Island', 'second tap']);
  expect(canvas.node.children.map(({ name }) => name)).toEqual(['Island']);
  // The file of `Boat` arrived earlier, so the layer is replaced within this call.
  canvas.loadLayer(testScreen('Boat'));
  expect(canvas.node.children.map(({ name }) => name)).toEqual(['Boat']);
});
