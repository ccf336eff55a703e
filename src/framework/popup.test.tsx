import { beforeEach, expect, test, vi } from 'vitest';
import { bus, Component, type Screen, screen, stage, touches } from '#engine';
import { CLOSE_POPUP, Popup } from './popup.ts';
import { screens } from './screens.ts';

class APop extends Component {}
class BPop extends Component {
  onGameBack() {
    log.push('B back');
  }
}

const box = () => <node width={400} height={300} />;
let log: string[] = [];

const play = (seconds: number) => {
  for (let time = 0; time < seconds; time += 1 / 60) stage.step(1 / 60);
};
const loaded = () => new Promise((done) => setTimeout(done));

/** Asks for a popup and writes down everything that its opener hears. */
function open(name: string, tag = name) {
  return Popup(name)
    .finally((end) => log.push(`${tag} ${end}`))
    .show(
      () => log.push(`${tag} shown`),
      (result) => log.push(`${tag} result ${result}`),
    );
}

const find = (name: string) =>
  Popup.getScript()
    .node.children.map((holder) => holder.find(name))
    .find(Boolean);

beforeEach(async () => {
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  const fetched = (it: Screen) => () => loaded().then(() => ({ default: it }));
  screens.setFiles({
    APop: fetched(screen(APop, box)),
    BPop: fetched(screen(BPop, box)),
    LostPop: () => Promise.reject(new Error('no network')),
  });
  Popup.getScript().clearPopups();
  play(0.1);
  log = [];
  bus.off(CLOSE_POPUP);
  bus.on(CLOSE_POPUP, ({ detail }) => log.push(`${detail} gone`));
});

const tap = (x: number, y: number) => {
  touches.start(1, { x, y });
  touches.end(1, { x, y });
};
const clear = () => Popup.getScript().clearPopups();
const back = () => log.push(`back ${Popup.getScript().onGameBack()}`);

test.each<[string, (() => unknown)[], string]>([
  [
    'closes with its result',
    [() => open('APop'), loaded, () => find('APop')?.emits('close', 7)],
    'APop shown, APop gone, APop result 7, APop closed',
  ],
  [
    'closes at a touch of its shadow, but not of itself',
    [() => open('APop'), loaded, () => tap(0, 0), () => log.push('still here'), () => tap(500, 0)],
    'APop shown, still here, APop gone, APop result undefined, APop closed',
  ],
  [
    'opens once, however often it is asked for',
    [() => open('APop'), () => open('APop', 'second'), loaded, clear, () => open('APop', 'third'), loaded],
    'second unopened, APop shown, APop gone, APop cleared, third shown',
  ],
  [
    'leaves the back key to its script, and else closes',
    [() => open('BPop'), loaded, () => open('APop'), loaded, back, () => play(1), back],
    'BPop shown, APop shown, back true, APop gone, APop result undefined, APop closed, B back, back true',
  ],
  ['leaves the back key alone when none is open', [back], 'back false'],
  [
    'goes at once with its scene, also while it closes',
    [() => open('APop'), loaded, () => find('APop')?.emits('close', 7), clear],
    'APop shown, APop gone, APop cleared',
  ],
  [
    'stays away when its scene has gone while it was loading',
    [() => open('APop'), clear, loaded, () => log.push(`${find('APop')}`)],
    'APop gone, APop cleared, undefined',
  ],
  [
    'ends when its script destroys it',
    [() => open('APop'), loaded, () => find('APop')?.destroy()],
    'APop shown, APop gone, APop cleared',
  ],
  [
    'counts as closed at once when it has not been built',
    [() => open('NewPop')],
    'NewPop gone, NewPop result undefined, NewPop closed',
  ],
  ['frees its name when it can’t be loaded', [() => open('LostPop'), loaded], 'LostPop gone, LostPop unopened'],
])('a popup %s', async (_, steps, heard) => {
  for (const step of steps) {
    await step();
    play(0.05);
  }
  play(1);
  expect(log.join(', ')).toBe(heard);
});

test('only the newest popup dims the screen', async () => {
  const shadow = (name: string) => {
    const holder = find(name)?.parent;
    return Math.round(holder?.find('shadow_sprite_mask')?.opacity ?? -1);
  };
  Popup('APop').shadowOpacity(100).show();
  await loaded();
  expect(shadow('APop')).toBe(100);
  Popup('BPop').openingScale(1.15).show();
  await loaded();
  play(0.5);
  expect([shadow('APop'), shadow('BPop'), find('BPop')?.scale]).toEqual([0, 204, 1.15]);
  find('BPop')?.emits('close');
  play(0.3);
  expect(shadow('APop')).toBe(160);
});
