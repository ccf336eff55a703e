import { bus, Node, type Point, pictures, stage, touches } from '#engine';
import { CCGlobal, CLOSE, features, gx, Popup, screens, serverClock, Transfer } from '#framework';
import { game as handle, middleOf } from '../src/dev/handle.ts';
import { prepareGame } from '../src/prepare.ts';
import { type Servers, TestWorld } from './world.ts';

/** Seconds of a frame. */
const FRAME = 1 / 60;

interface PlayOptions {
  /** Another seed throws other dice. */
  seed?: number;
  servers?: Servers;
}

/**
 * Starts the game as a player finds it, in virtual time: a minute of play takes a fraction of a second.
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
  await game.step();
  return game;
}

function forgetLastGame() {
  Transfer.hide();
  // A popup that is destroyed queues its callbacks on a new layer. They must not run in the next game.
  while (stage.root.children.length) stage.root.destroyChildren();
  stage.scene = undefined;
  for (const [name, member] of Object.entries(gx)) {
    bus.offOwner(member);
    delete gx[name as keyof typeof gx];
  }
  CCGlobal.accessToken = '';
  serverClock.reset();
}

export class Game {
  readonly find = handle.find;

  constructor(readonly world: TestWorld) {}

  /** The texts that can be seen now: all of them, or those below a node that is given by itself, by name or by path. */
  texts(below?: string | Node): string[] {
    const node = typeof below === 'string' ? this.find(below) : below;
    if (below && !node) throw new Error(`There is no "${below}" to read.${this.screenReport}`);
    return handle.texts(node);
  }

  private get screenReport() {
    return `\nThe screen says: ${handle.texts().join(' | ')}`;
  }

  /** Lets the game run for some seconds, or for one frame. What it fetches is there before time goes on. */
  async step(seconds = FRAME) {
    for (let left = seconds; left > FRAME / 2; left -= FRAME) {
      this.world.advance(FRAME * 1000);
      stage.step(FRAME);
      do await new Promise(setImmediate);
      while (screens.loading + features.loading + pictures.loading > 0);
    }
  }

  /** Lets the game run until something is so, and gives what the condition gave. */
  async until<T>(condition: () => T, timeout = 60, description = String(condition)): Promise<NonNullable<T>> {
    for (let time = 0; time < timeout; time += FRAME) {
      const answer = condition();
      if (answer) return answer;
      await this.step();
    }
    throw new Error(`Not so after ${timeout} s: ${description}${this.screenReport}`);
  }

  /** Lets the game run until it shows a text. */
  async see(text: string) {
    await this.until(() => this.texts().includes(text), 60, `the screen shows "${text}"`);
  }

  /**
   * Waits until a touch would reach a node (given by itself, by name, by path or by its text), taps it, and lets the game
   * run for some seconds. One is enough for a request to be answered and for a popup to open or close.
   */
  async press(target: string | Node, seconds = 1) {
    const name = typeof target === 'string' ? target : target.name;
    this.tap(await this.until(() => handle.findTouchable(target), 20, `"${name}" can be touched`));
    await this.step(seconds);
  }

  /** Closes the popups that are open, and those that follow them, until none but `except` has come for half a second. */
  async closePopups({ except = '' } = {}) {
    let calmFrames = 0;
    const closeAll = () => {
      const names = [...Popup.getScript().requests.keys()].filter((name) => name !== except);
      for (const name of names) this.find(name)?.emits(CLOSE);
      // A dropped word closes by itself, and further popups may follow it.
      calmFrames = names.length || this.find('SpringFestiveAnim') ? 0 : calmFrames + 1;
      return calmFrames * FRAME > 0.5;
    };
    await this.until(closeAll, 60, 'all popups are closed');
  }

  /**
   * Puts a finger on the screen and takes it away again: on the middle of a node, given by itself, by path or name or by
   * the text that it shows, or on a point of the scene. Whatever lies on top there gets the touch.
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
