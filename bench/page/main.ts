import { filesLoading, pictures } from '#engine';
import { Popup, type ScreenName, screens } from '#framework';
import { preparePictures, readPicture } from '#src/engine/web-pictures.ts';
import { loadFonts } from '#ui';
import { LocalServer } from '../../test/local-server.ts';
import { play } from '../../test/play.ts';
import { timeOf } from '../../tools/benchmark.ts';
import { BareCopy } from '../support/bare-copy.ts';
import { FullestMoment, ROUND_FRAMES } from '../support/fullest-moment.ts';
import { popupNames, showSample } from '../support/popups.ts';
import { logInVeteran } from '../support/veteran.ts';
import { Display } from './display.ts';

// The real game with real pictures, texts and WebGL. The local server runs in the page too, so that both keep the same
// virtual time and play the same moment however slowly it is drawn.

/** Frames in which the lobby's animations repeat, in which the ice spreads, and in which a popup opens and is filled. */
const LOBBY_FRAMES = 300;
const FREEZE_FRAMES = 60;
const POPUP_FRAMES = 12;

/** Resolves in a new task, after all pending promise callbacks. Unlike a timer, it has no minimum delay. */
const nextTask = () =>
  new Promise((done) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = (event) => {
      port1.close();
      done(event);
    };
    port2.postMessage(undefined);
  });

await loadFonts();
const display = await Display.open();
// `Game.step` polls with `setImmediate` while pictures load. No frame loop runs here, so this also prepares them.
Object.assign(globalThis, {
  setImmediate(callback: () => void) {
    preparePictures(display.renderer);
    nextTask().then(callback);
  },
});
const server = new LocalServer();
const game = await play({ servers: server });
pictures.read = readPicture;
const veteran = await logInVeteran(game, server);

async function mostDrawCalls(frames: number) {
  let most = 0;
  for (let frame = 0; frame < frames; frame++) {
    await game.step();
    most = Math.max(most, display.submit());
  }
  return most;
}

async function measureRoom() {
  const moment = new FullestMoment(veteran);
  await moment.enter();
  const rounds = await moment.play(() => {
    let drawCalls = 0;
    const submitFrame = () => {
      moment.step();
      drawCalls = Math.max(drawCalls, display.submit());
    };
    const script = timeOf(submitFrame, ROUND_FRAMES);
    const copy = new BareCopy(submitFrame);
    display.submit(copy.root);
    display.finish();
    const bare = timeOf(() => {
      copy.move();
      display.draw(copy.root);
    });
    copy.destroy();
    const own = timeOf(() => {
      moment.step();
      display.draw();
    });
    return { own, bare, script, drawCalls };
  });
  moment.useProp('freeze');
  return { rounds, frozenDrawCalls: await mostDrawCalls(FREEZE_FRAMES) };
}

/**
 * Opens a popup for the first time, and returns its longest frame in milliseconds. That covers building it, filling it
 * with replies, rasterising its texts and pictures, and uploading them. Only its script has been fetched before.
 */
async function timePopup(name: ScreenName) {
  await new Promise((done) => screens.load(name, done));
  let longest = 0;
  const playFrame = async (work: () => void) => {
    display.finish();
    const begun = performance.now();
    work();
    preparePictures(display.renderer);
    await nextTask();
    display.submit();
    longest = Math.max(longest, performance.now() - begun);
  };
  const step = () => game.runFrame();
  let opened: ReturnType<typeof showSample> | undefined;
  await playFrame(() => {
    opened = showSample(name);
    step();
  });
  for (let frame = 0; frame < POPUP_FRAMES; frame++) {
    // Virtual time waits for downloads.
    while (filesLoading()) await playFrame(() => {});
    await playFrame(step);
  }
  if (!opened?.node) throw new Error(`${name} didn't open.`);
  Popup.getScript().clearPopups();
  await game.step();
  display.submit();
  return longest;
}

async function timePopups(names: ScreenName[] = popupNames) {
  display.submit();
  const times: [name: ScreenName, milliseconds: number][] = [];
  for (const name of names) times.push([name, await timePopup(name)]);
  return times.sort((a, b) => b[1] - a[1]);
}

const bench = { lobbyDrawCalls: () => mostDrawCalls(LOBBY_FRAMES), measureRoom, timePopups };

declare global {
  interface Window {
    bench: typeof bench;
  }
}
window.bench = bench;
