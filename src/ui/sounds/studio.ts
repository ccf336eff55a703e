import { Button, download, loadFile, type Recording, setWorld } from '#engine';
import { Sound } from '#framework';
import { WebSpeaker } from '#src/engine/web-speaker.ts';
import { catchSounds } from './catch-sounds.ts';
import type { SoundRequest } from './worker.ts';
import workerUrl from './worker.ts?worker&url';

let soundWorker: Promise<Worker> | undefined;
let lastRequestId = 0;
const waiting = new Map<number, (recording?: Recording) => void>();

/** Renders a sound in a worker, so that it doesn't block the main thread. */
async function renderSound(name: string): Promise<Recording | undefined> {
  soundWorker ??= startWorker();
  const worker = await soundWorker;
  const id = ++lastRequestId;
  worker.postMessage({ id, name, caught: catchSounds.get(name) } satisfies SoundRequest);
  return new Promise((done) => waiting.set(id, done));
}

async function startWorker(): Promise<Worker> {
  // A worker whose script has failed once never starts, so the script is downloaded into the browser's cache first.
  await loadFile(
    () => download(workerUrl),
    () => true,
  );
  const worker = new Worker(workerUrl, { type: 'module' });
  worker.onmessage = ({ data: { id, recording } }) => {
    waiting.get(id)?.(recording);
    waiting.delete(id);
  };
  worker.onerror = (event) => {
    console.warn('The sound worker failed:', event.message);
    // The next sound starts a new worker.
    soundWorker = undefined;
    for (const done of waiting.values()) done();
    waiting.clear();
  };
  return worker;
}

/** Sets up audio in the browser, including the buttons' click sound. */
export function addSounds() {
  setWorld({ speaker: new WebSpeaker(renderSound) });
  Button.onClick = () => Sound.playSound('sClick');
}
