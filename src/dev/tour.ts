import type { WebGLRenderer } from 'pixi.js';
import { type Node, type Size, setWorld, stage, world } from '#engine';
import { Popup, type ScreenName, screens, Transfer } from '#framework';
import { preparePictures } from '#src/engine/web-pictures.ts';
import { logIn } from './account.ts';
import { game } from './handle.ts';
import { expectHostButtons } from './hosts.ts';
import { faultyNodes } from './layout-faults.ts';
import { backdrop } from './sheets.tsx';
import { isComplete, openWithSample, startEngine } from './show.ts';

/** Game seconds per frame. */
const FRAME = 1 / 20;
/** Game seconds after which a screen's opening animation is over and its lists are filled. */
const SECONDS_TO_REST = 1;
/** Game seconds after which a screen counts as missing. */
const SECONDS_TO_APPEAR = 3;
const SECONDS_FOR_SCENE = 30;
/** Real milliseconds that the files and requests of one frame may take. */
const LOADING_TIMEOUT = 60_000;

/** Game seconds that a layout fault must last. Shorter ones are animations, such as a pulsing button. */
const SECONDS_OF_FAULT = 3;
interface Screen extends Size {
  /** The width that a notch may cover at either side. */
  inset?: number;
  /** The height that a home bar may cover. */
  bottom?: number;
}

/** What each screen is laid out for, in units. */
const SCREENS: Record<string, Screen> = {
  'at 16:9': { width: 1280, height: 720 },
  'at 4:3': { width: 1280, height: 960 },
  'at 20:9': { width: 1600, height: 720 },
  'beside a notch and above a home bar': { width: 1640, height: 762, inset: 90, bottom: 42 },
};

/** What a mini-game host covers in the upper right corner. Screens open under it, as their opening moves what is below. */
const HOST_CORNER: Size = { width: 220, height: 70 };

/** Screens that are empty by themselves. The rooms and the duel fill them, and those scenes are on the tour. */
const CONTAINERS: ScreenName[] = ['CannonStatus', 'DuelCannonStatus', 'GuideMenuLayer', 'MenuLayer'];

declare global {
  interface Window {
    tour: Tour;
  }
}

/**
 * Shows one screen after another in the same page, for `test/browser/screens.test.ts`. It runs the frames itself: game
 * time stands still while anything loads, so a screen is in the same state on a fast and on a slow machine.
 */
class Tour {
  /** Scenes come last, since they leave connections and room state behind. */
  readonly names = [...screens.names].sort((a, b) => Number(isScene(a)) - Number(isScene(b)));
  private pendingRequests = 0;

  constructor(private readonly renderer: WebGLRenderer) {
    const { post } = world;
    setWorld({
      post: (request, done) => {
        this.pendingRequests++;
        post(request, (outcome) => {
          this.pendingRequests--;
          done(outcome);
        });
      },
    });
  }

  /** Replaces the previous screen with this one, draws it, and returns what is wrong with it. */
  async visit(name: ScreenName): Promise<string[]> {
    await this.clear();
    const root = await this.open(name);
    if (!root) return [`it doesn't appear; the page shows "${game.texts().join(' | ')}"`];
    // Some screens are short animations that are gone before the others have come to rest.
    this.draw();
    const texts = new Set(game.texts());
    for (let time = 0; time < SECONDS_TO_REST; time += FRAME) {
      await this.step();
      for (const text of game.texts()) texts.add(text);
    }
    this.draw();

    const brokenTexts = [...texts].filter((text) => /NaN|undefined|\[object /.test(text));
    return [...brokenTexts.map((text) => `it shows "${text}"`), ...(await this.checkLayout(root))];
  }

  private async checkLayout(root: Node): Promise<string[]> {
    const { screenBoundingBox: page, pixelsPerUnit } = stage;
    const resize = ({ width, height, inset = 0, bottom = 0 }: Screen) =>
      stage.resize(
        width * pixelsPerUnit,
        height * pixelsPerUnit,
        inset * pixelsPerUnit,
        bottom * pixelsPerUnit,
      );
    const faults: string[] = [];
    const check = async (name: string) => {
      const found = await this.lastingLayoutFaults(root);
      faults.push(...found.map((fault) => `${name}, ${fault}`));
    };
    await check("under a host's buttons");
    stage.coverCorner({ width: 0, height: 0 });
    for (const [name, screen] of Object.entries(SCREENS)) {
      resize(screen);
      await check(name);
    }
    resize(page);
    stage.coverCorner(HOST_CORNER);
    await this.step();
    return faults;
  }

  private async lastingLayoutFaults(root: Node): Promise<string[]> {
    // Compared by node, because something that keeps falling past the edge is always there, but never the same.
    const current = () => (root.isRunning ? faultyNodes(root) : new Map<Node, string>());
    await this.step();
    const faults = current();
    for (let time = 0; faults.size && time < SECONDS_OF_FAULT; time += FRAME) {
      await this.step();
      const remaining = current();
      for (const node of faults.keys()) if (!remaining.has(node)) faults.delete(node);
    }
    return [...new Set(faults.values())];
  }

  private async clear() {
    Transfer.hide();
    Popup.getScript().clearPopups();
    // Toasts, dialogs and the busy indicator outlive scenes. Their layers are created again on demand.
    stage.root.destroyChildren();
    stage.showScene(backdrop());
    await this.step();
  }

  /** Opens the screen, runs frames until it shows something, and returns its root. */
  private async open(name: ScreenName): Promise<Node | undefined> {
    const findRoot = openWithSample(name);
    const limit = isScene(name) ? SECONDS_FOR_SCENE : SECONDS_TO_APPEAR;
    for (let time = 0; time < limit; time += FRAME) {
      await this.step();
      const root = findRoot();
      if (root?.isRunning && (CONTAINERS.includes(name) || showsSomething(root))) return root;
      // Scenes wait for their sockets, and game time must not run ahead into their timeouts.
      if (isScene(name)) await pause(FRAME * 1000);
    }
    return undefined;
  }

  /** Runs one frame, and waits for the files and responses that it has requested. */
  private async step() {
    stage.step(FRAME);
    const deadline = world.uptime() + LOADING_TIMEOUT;
    while (!isComplete() || this.pendingRequests > 0) {
      if (world.uptime() > deadline) throw new Error('It never finishes loading.');
      preparePictures(this.renderer);
      await pause(0);
    }
  }

  private draw() {
    this.renderer.render(stage.root.view);
    const error = this.renderer.gl.getError();
    if (error) console.error(`WebGL reports error ${error}.`);
  }
}

const isScene = (name: string) => name.endsWith('Scene');

const pause = (milliseconds: number) => new Promise<void>((done) => world.after(milliseconds, done));

/** Whether the renderer has anything to draw for this screen. */
function showsSomething({ opacity, view }: Node) {
  const { width, height } = view.getBounds();
  return opacity > 0 && width > 0 && height > 0;
}

/** Logs in as `logIn` does, and offers the tour as `window.tour`. */
export async function startTour() {
  const tour = new Tour(await startEngine({ runsFrames: false }));
  expectHostButtons();
  stage.coverCorner(HOST_CORNER);
  await logIn();
  window.tour = tour;
}
