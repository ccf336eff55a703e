import { bus, Node, type Point, pictures, stage, touches } from '#engine';
import { CCGlobal, features, gx, screens, Transfer } from '#framework';
import { game as handle } from '../src/dev/handle.ts';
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
 * game.tap('开始游戏');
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
  stage.root.destroyChildren();
  stage.scene = undefined;
  for (const [name, member] of Object.entries(gx)) {
    bus.offOwner(member);
    delete gx[name as keyof typeof gx];
  }
  CCGlobal.accessToken = '';
}

class Game {
  readonly find = handle.find;
  readonly texts = handle.texts;

  constructor(readonly world: TestWorld) {}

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
  async until<T>(condition: () => T, timeout = 60): Promise<NonNullable<T>> {
    for (let time = 0; time < timeout; time += FRAME) {
      const answer = condition();
      if (answer) return answer;
      await this.step();
    }
    throw new Error(`Not so after ${timeout} s: ${condition}\nThe screen says: ${this.texts().join(' | ')}`);
  }

  /**
   * Puts a finger on the screen and takes it away again: on the middle of a node, given by itself, by path or name or by
   * the text that it shows, or on a point of the scene. Whatever lies on top there gets the touch.
   */
  tap(target: string | Node | Point) {
    const place = typeof target === 'string' ? (this.find(target) ?? handle.findText(target)) : target;
    if (!place || (place instanceof Node && !place.isRunning)) {
      throw new Error(`There is no "${target}" to tap.\nThe screen says: ${this.texts().join(' | ')}`);
    }
    const point = place instanceof Node ? middleOf(place) : place;
    touches.start(1, point);
    touches.end(1, point);
  }
}

function middleOf(node: Node): Point {
  const { x, y, width, height } = node.worldBox;
  return { x: x + width / 2, y: y + height / 2 };
}
