import { bus, filesLoading, loop, Node, type Point, type Screen, stage, touches } from '#engine';
import { CCGlobal, CLOSE, gx, Popup, screens, serverClock, Transfer } from '#framework';
import { claimLocks, notifyClearAllBadge } from '#ui';
import { game as handle, middleOf } from '../src/dev/handle.ts';
import { openOrders } from '../src/platform/pay/ordered.ts';
import { prepareGame } from '../src/prepare.ts';
import { screenFiles } from '../src/screens.gen.ts';
import { type Servers, TestWorld } from './world.ts';

/** The length of a frame in seconds. */
const FRAME = 1 / 60;

interface PlayOptions {
  /** The seed of the random number generator. */
  seed?: number;
  servers?: Servers;
}

/**
 * Starts the game in virtual time: a minute of play takes a fraction of a second.
 *
 * ```ts
 * const game = await play();
 * await game.press('开始游戏');
 * await game.until(() => game.find('HomeScene'));
 * ```
 */
export async function play({ seed, servers }: PlayOptions = {}): Promise<Game> {
  forgetLastGame();
  const game = new Game(new TestWorld(seed, servers));
  prepareGame();
  screens.setFiles(loadingInOrder<{ default: Screen }>(screenFiles));
  await game.step();
  return game;
}

/** Makes files finish loading in the order of the requests. A race between them would change a seeded game's course. */
function loadingInOrder<Module>(files: Record<string, () => Promise<Module>>) {
  let previous: Promise<unknown> = Promise.resolve();
  const inOrder = (load: () => Promise<Module>) => () => {
    const loading = load();
    previous = Promise.allSettled([previous, loading]).then(() => new Promise(setImmediate));
    return previous.then(() => loading);
  };
  return Object.fromEntries(Object.entries(files).map(([name, load]) => [name, inOrder(load)]));
}

function forgetLastGame() {
  Transfer.hide();
  // A popup that is destroyed queues its callbacks on a new layer. They must not run in the next game.
  while (stage.root.children.length) stage.root.destroyChildren();
  stage.scene = undefined;
  loop.time = 0;
  touches.cancelAll();
  for (const [name, member] of Object.entries(gx)) {
    bus.offOwner(member);
    delete gx[name as keyof typeof gx];
  }
  CCGlobal.accessToken = '';
  serverClock.reset();
  openOrders.clear();
  claimLocks.clear();
  notifyClearAllBadge();
}

export class Game {
  readonly find = handle.find;

  constructor(readonly world: TestWorld) {}

  /** The visible texts: all of them, or those under a node, which may also be given by name or path. */
  texts(below?: string | Node): string[] {
    const node = typeof below === 'string' ? this.find(below) : below;
    if (below && !node) throw new Error(`There is no "${below}" to read.${this.screenReport}`);
    return handle.texts(node);
  }

  private get screenReport() {
    return `\nThe screen says: ${handle.texts().join(' | ')}`;
  }

  /** Runs one frame of the client and the server, without waiting for loads. */
  runFrame() {
    this.world.advance(FRAME * 1000);
    stage.step(FRAME);
  }

  /** Runs the game for some seconds, or for one frame. Pending loads finish before time advances. */
  async step(seconds = FRAME) {
    for (let left = seconds; left > FRAME / 2; left -= FRAME) {
      this.runFrame();
      await this.load();
    }
  }

  /** Lets some seconds pass without frames, as while the page is hidden. Files go on loading. */
  async sleep(seconds: number) {
    for (let second = 0; second < seconds; second++) {
      await this.load();
      this.world.advance(1000);
    }
  }

  private async load() {
    do await new Promise(setImmediate);
    while (filesLoading() > 0);
  }

  /** Runs the game until the condition is truthy, and returns its value. */
  async until<T>(condition: () => T, timeout = 60, description = String(condition)): Promise<NonNullable<T>> {
    for (let time = 0; time < timeout; time += FRAME) {
      const answer = condition();
      if (answer) return answer;
      await this.step();
    }
    throw new Error(`Timed out after ${timeout} s waiting until: ${description}${this.screenReport}`);
  }

  /** Runs the game until it shows a text. */
  async see(text: string) {
    await this.until(() => this.texts().includes(text), 60, `the screen shows "${text}"`);
  }

  /**
   * Waits until a node (or one given by name, path or text) can be touched, taps it, and runs the game for some
   * seconds. One second is enough for a response and for a popup to open or close.
   */
  async press(target: string | Node, seconds = 1) {
    const name = typeof target === 'string' ? target : target.name;
    this.tap(await this.until(() => handle.findTouchable(target), 20, `"${name}" can be touched`));
    await this.step(seconds);
  }

  /** Keeps closing popups until none other than `except` has been open for half a second. */
  async closePopups({ except = '' } = {}) {
    let calmFrames = 0;
    const closeAll = () => {
      const names = [...Popup.getScript().requests.keys()].filter((name) => name !== except);
      for (const name of names) this.find(name)?.emits(CLOSE);
      // The word-drop animation closes by itself, and more popups may follow it.
      calmFrames = names.length || this.find('SpringFestiveAnim') ? 0 : calmFrames + 1;
      return calmFrames * FRAME > 0.5;
    };
    await this.until(closeAll, 60, 'all popups are closed');
  }

  /**
   * Taps a point, or the centre of a node, which may also be given by path, name or text. The topmost node at that
   * point receives the touch.
   */
  tap(target: string | Node | Point) {
    const place = typeof target === 'string' ? (this.find(target) ?? handle.findText(target)) : target;
    if (!place || (place instanceof Node && !place.isRunning)) {
      throw new Error(`There is no "${target}" to tap.${this.screenReport}`);
    }
    const point = place instanceof Node ? middleOf(place) : place;
    touches.start(1, point);
    touches.end(1, point);
  }
}
