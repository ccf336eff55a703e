import { Button, type Recording, setWorld } from '#engine';
import { Sound } from '#framework';
import { WebSpeaker } from '../../engine/web-speaker.ts';

let studio: Worker | undefined;
let asked = 0;
const waiting = new Map<number, (recording?: Recording) => void>();

/** Renders a sound in a worker, so that no frame waits for it. */
function order(name: string): Promise<Recording | undefined> {
  studio ??= openStudio();
  const id = ++asked;
  studio.postMessage({ id, name });
  return new Promise((done) => waiting.set(id, done));
}

function openStudio() {
  const worker = new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' });
  worker.onmessage = ({ data: { id, recording } }) => {
    waiting.get(id)?.(recording);
    waiting.delete(id);
  };
  worker.onerror = (event) => {
    console.warn('Sounds can’t be made now:', event.message);
    // The next sound tries anew.
    studio = undefined;
    for (const done of waiting.values()) done();
    waiting.clear();
  };
  return worker;
}

/** Lets the game be heard in a browser, its buttons too. */
export function addSounds() {
  setWorld({ speaker: new WebSpeaker(order) });
  Button.onClick = () => Sound.playSound('sClick');
}
