import { Button, type Recording, setWorld } from '#engine';
import { Sound } from '#framework';
import { WebSpeaker } from '#src/engine/web-speaker.ts';
import { catchSounds } from './catch-sounds.ts';
import type { SoundRequest } from './worker.ts';

let soundWorker: Worker | undefined;
let lastRequestId = 0;
const waiting = new Map<number, (recording?: Recording) => void>();

/** Renders a sound in a worker, so that it doesn't block the main thread. */
function renderSound(name: string): Promise<Recording | undefined> {
  soundWorker ??= startWorker();
  const id = ++lastRequestId;
  soundWorker.postMessage({ id, name, caught: catchSounds.get(name) } satisfies SoundRequest);
  return new Promise((done) => waiting.set(id, done));
}

function startWorker() {
  const worker = new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' });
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
