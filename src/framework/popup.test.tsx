/*
 * Tests the life of a popup from request to end: loading, opening, queueing, closing by its
 * script, a touch or the back key, and removal on a scene change. `open` and a listener on the bus
 * write callbacks and `CLOSE_POPUP` events to the shared `log`, whose sequence the tests compare.
 * Time advances through `game.step`, in seconds, so positions and opacities seen partway through
 * an animation depend on the steps before. Files, log and listener are renewed before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Button, bus, Component, moveTo, Node, type Screen, screen, stage } from '#engine';
import { play } from '../../test/play.ts';
import { testScreen } from '../../test/screen-names.ts';
import { CLOSE, CLOSE_POPUP, POPUP_FAILED, Popup } from './popup.ts';
import { screens } from './screens.ts';
import { Transfer } from './transfer.ts';

class APop extends Component {}
/**
 * Differs from `APop` in two ways: a touch beside it doesn't close it by default, and it handles
 * the back key itself. `onGameBack` returns nothing, yet the key counts as handled.
 */
class BPop extends Component {
  readonly outsideClose = false;

  onGameBack() {
    log.push('B back');
  }
}

let game: Awaited<ReturnType<typeof play>>;
let log: string[];

/**
 * The wait for a macrotask keeps a popup from opening within the call that requests it, so a test
 * can act while it is still loading.
 */
const file = (Script: new () => Component) => async () => {
  await new Promise(setImmediate);
  return { default: screen(Script, () => <node width={400} height={300} />) as Screen };
};

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  game = await play();
  screens.setFiles({
    APop: file(APop),
    BPop: file(BPop),
    // A plain error ends the request within the second that a case runs. The `TypeError` of a lost
    // connection, used further down, is retried instead.
    LostPop: () => Promise.reject(new Error('no network')),
  });
  log = [];
  // Removes the listener of the previous test, which would otherwise log each close a second time.
  bus.off(CLOSE_POPUP);
  bus.on(CLOSE_POPUP, ({ detail }) => log.push(`${detail} gone`));
});

/** Opens a popup and records every callback that its opener receives. */
function open(name: string, tag = name) {
  // `tag` tells apart several openers of one popup. `end` is `closed` after a normal close,
  // `cleared` if the popup was removed or destroyed, even while loading or queued, and `unopened`
  // if the request was dropped.
  Popup(testScreen(name))
    .finally((end) => log.push(`${tag} ${end}`))
    .show(
      () => log.push(`${tag} shown`),
      (result) => log.push(`${tag} result ${result}`),
    );
}

/**
 * Long enough for a popup to load and open, but too short for a default close to finish. The case
 * that clears a closing popup relies on both.
 */
const wait = () => game.step(0.1);
const clear = () => Popup.getScript().clearPopups();
/**
 * The content is 400 wide, so this point lies beside it, on the shadow.
 */
const touchShadow = () => game.tap({ x: 500, y: 0 });
/**
 * The script runs while the text is being built, so `B back` is logged before `back true`.
 */
const back = () => log.push(`back ${Popup.getScript().onGameBack()}`);
const closeWith = (result: number) => game.find('APop')?.emits(CLOSE, result);

// Each case has a title, steps and the expected log. In the one that opens once, the second
// request is refused while the first is loading, and the third succeeds because clearing has freed
// the name. A popup that is cleared while closing reports no result, since the result follows the
// end of the closing animation.
test.each<[string, (() => unknown)[], string]>([
  [
    'closes with its result',
    [() => open('APop'), wait, () => closeWith(7)],
    'APop shown, APop gone, APop result 7, APop closed',
  ],
  [
    'closes on a touch of its shadow, but not of its content',
    [() => open('APop'), wait, () => game.tap('APop'), wait, () => log.push('still here'), touchShadow],
    'APop shown, still here, APop gone, APop result undefined, APop closed',
  ],
  [
    'stays open on such a touch if its script says so, unless its opener differs',
    [
      () => open('BPop'),
      wait,
      touchShadow,
      () => game.step(1),
      () => log.push('still here'),
      clear,
      wait,
      () => Popup(testScreen('BPop')).outsideClose(true).show(),
      wait,
      touchShadow,
    ],
    'BPop shown, still here, BPop gone, BPop cleared, BPop gone',
  ],
  [
    'opens once, however often it is requested',
    [() => open('APop'), () => open('APop', 'second'), wait, clear, wait, () => open('APop', 'third')],
    'second unopened, APop shown, APop gone, APop cleared, third shown',
  ],
  [
    'lets its script handle the back key, and otherwise closes',
    [() => open('BPop'), wait, () => open('APop'), wait, back, () => game.step(1), back],
    'BPop shown, APop shown, back true, APop gone, APop result undefined, APop closed, B back, back true',
  ],
  ['does not handle the back key when none is open', [back], 'back false'],
  [
    'is removed immediately on a scene change, even while closing',
    [() => open('APop'), wait, () => closeWith(7), wait, clear],
    'APop shown, APop gone, APop cleared',
  ],
  [
    'does not open if the scene changed while it was loading',
    [() => open('APop'), clear, wait, () => log.push(`${game.find('APop')}`)],
    'APop gone, APop cleared, undefined',
  ],
  [
    'ends when its script destroys it',
    [() => open('APop'), wait, () => game.find('APop')?.destroy()],
    'APop shown, APop gone, APop cleared',
  ],
  [
    'ends unopened when there is no screen of its name',
    [() => open('NewPop')],
    'NewPop gone, NewPop unopened',
  ],
  ['frees its name when it can’t be loaded', [() => open('LostPop')], 'LostPop gone, LostPop unopened'],
])('a popup %s', async (_, steps, expected) => {
  for (const step of steps) await step();
  // Lets a close that the last step began finish, so that its result and `closed` are logged.
  await game.step(1);
  expect(log.join(', ')).toBe(expected);
});

test('after a lost connection, what the game has to show comes late, and what the player has opened fails', async () => {
  const lost = () => Promise.reject(new TypeError('Failed to fetch'));
  const load = vi.fn<() => Promise<{ default: Screen }>>(lost);
  screens.setFiles({ APop: load, BPop: load });
  open('APop');
  bus.on(POPUP_FAILED, () => log.push('told'));
  const button = stage.root.addChild(new Node('button'));
  button.setSize(100, 100);
  // This popup is opened from within a tap, which makes it the player's. `APop` above was
  // requested without one.
  button.addComponent(Button, { click: () => open('BPop') });
  game.tap(button);
  // Nothing is reported after 14 seconds, and by 16 the player's popup has failed, so its time
  // limit lies between the two. The game's own request stays pending.
  await game.step(14);
  expect(log.splice(0)).toEqual([]);
  await game.step(2);
  expect(log.splice(0)).toEqual(['told', 'BPop gone', 'BPop unopened']);
  // The connection is back: the pending `APop` must open within the next 10 seconds without a new
  // request.
  load.mockImplementation(file(APop));
  await game.step(10);
  expect(log).toEqual(['APop shown']);
});

test('a popup can be queued until others of the same name have closed', async () => {
  const openInTurn = (tag: string) =>
    Popup(testScreen('APop'))
      .inTurn()
      .finally((end) => log.push(`${tag} ${end}`))
      .show(() => log.push(`${tag} shown`));
  open('APop', 'first');
  for (const tag of ['second', 'third', 'fourth']) openInTurn(tag);
  await wait();
  closeWith(7);
  await game.step(1);
  closeWith(8);
  await game.step(1);
  clear();
  await game.step(1);
  // The openers in turn pass no result callback, so `second` logs just its end. On clearing, the
  // waiting `fourth` ends before the open `third`.
  expect(log.filter((entry) => !entry.endsWith('gone')).join(', ')).toBe(
    'first shown, first result 7, first closed, second shown, second closed, third shown, fourth cleared, third cleared',
  );
});

test('a queued dialog waits for the one before it, also if the scene changes and other popups are removed', async () => {
  const layer = stage.root.addChild(new Node('dialogs'));
  for (const tag of ['first', 'second'])
    Popup(testScreen('APop'))
      .onLayer(layer)
      .inTurn()
      .show(() => log.push(`${tag} shown`));
  open('BPop');
  await wait();
  // Clears the popup layer with `BPop` on it. The dialogs have a layer of their own, so the first
  // stays open and the second keeps waiting.
  clear();
  await wait();
  log.push('changed');
  game.find('APop')?.emits(CLOSE);
  await game.step(1);
  expect(log.join(', ')).toBe(
    'first shown, BPop shown, BPop gone, BPop cleared, changed, APop gone, second shown',
  );
});

test('behind a curtain popups wait in turn, and one that goes first opens before them', async () => {
  const popups = Popup.getScript();
  screens.setFiles({ APop: file(APop), BPop: file(BPop), FirstPop: file(class FirstPop extends APop {}) });
  const curtain = popups.createShadow();
  // While the curtain is there, requests are queued. One for a name that is already waiting is
  // still refused at once.
  popups.curtain = curtain;
  open('APop');
  open('APop', 'second');
  open('BPop');
  const withdrawn = Popup(testScreen('FirstPop')).finally((end) => log.push(`withdrawn ${end}`));
  withdrawn.show(() => log.push('withdrawn shown'));
  // Ending a waiting request takes it out of the queue and frees its name, so `FirstPop` can be
  // requested again below.
  withdrawn.end('unopened');
  await wait();
  Popup(testScreen('FirstPop'))
    .first()
    .show(() => log.push('FirstPop shown'));
  curtain.destroy();
  // Opens the first waiting popup. The others follow one by one, as each is closed in the loop.
  popups.openNext();
  await game.step(1);
  for (const name of ['FirstPop', 'APop', 'BPop']) {
    game.find(name)?.emits(CLOSE);
    await game.step(1);
  }
  expect(log.filter((entry) => !entry.endsWith('gone')).join(', ')).toBe(
    'second unopened, withdrawn unopened, FirstPop shown, APop shown, APop result undefined, APop closed, BPop shown, BPop result undefined, BPop closed',
  );
});

test('only the newest popup dims the screen, and no shadow outlives its scene', async () => {
  // Returns -1 if the popup or its shadow can't be found, which can't be mistaken for an opacity
  // of 0.
  const shadow = (name: string) => {
    const holder = game.find(name)?.parent;
    return Math.round(holder?.find('shadow_sprite_mask')?.opacity ?? -1);
  };
  Popup(testScreen('APop')).shadowOpacity(100).show();
  await wait();
  expect(shadow('APop')).toBe(100);
  Popup(testScreen('BPop')).openingScale(1.15).show();
  await game.step(0.5);
  // The older shadow has faded out and the newer one is at 204. The opening scale is also the one
  // the popup keeps.
  expect([shadow('APop'), shadow('BPop'), game.find('BPop')?.scale]).toEqual([0, 204, 1.15]);
  game.find('BPop')?.emits(CLOSE);
  await game.step(0.3);
  expect(shadow('APop')).toBe(160);

  Popup(testScreen('BPop')).show();
  await game.step(0.5);
  // Closing the older popup, which lies underneath, must leave the shadow of the newest at 204.
  game.find('APop')?.emits(CLOSE);
  await game.step(0.1);
  expect(shadow('BPop')).toBe(204);

  // A shadow that belongs to no popup has to disappear with the rest.
  Popup.getScript().createShadow();
  clear();
  expect(Popup.getScript().node.children).toEqual([]);
});

test('a prebuilt popup is reused', async () => {
  screens.setFiles({ ShopPop: async () => ({ default: screen('ShopPop', () => <node />) as Screen }) });
  // Leads to the preloading of popups, so a `ShopPop` exists before anyone opens it.
  Transfer.hide(true);
  await game.step(0.2);
  const shop = game.find('ShopPop');
  for (const _ of [1, 2]) {
    Popup(testScreen('ShopPop')).show((pop: unknown) => log.push(pop === shop ? 'the same' : 'another'));
    // There is no step in between: a prebuilt popup moves to the popup layer within `show`.
    // Closing returns it to the cache, so the second round finds the same node.
    expect(shop?.parent?.name).toBe('popup');
    shop?.emits(CLOSE);
    await game.step(0.3);
  }
  expect(log).toEqual(['the same', 'ShopPop gone', 'the same', 'ShopPop gone']);
  clear();
  expect(shop?.isValid).toBe(false);
});

test('a popup slides into its place, and out again while it fades', async () => {
  Popup(testScreen('APop')).slideIn(600).slideOut(500).show();
  await wait();
  const popup = game.find('APop')!;
  // The popup starts displaced by 600 and is still on its way after a tenth of a second. It ends
  // at 0 with scale 1.
  expect(popup.y).toBeGreaterThan(50);
  await game.step(0.5);
  expect([popup.y, popup.scale]).toEqual([expect.closeTo(0), 1]);
  popup.emits(CLOSE);
  await game.step(0.1);
  expect(popup.y).toBeGreaterThan(200);
  expect(popup.opacity).toBeLessThan(128);
  await game.step(0.1);
  expect(popup.isValid).toBe(false);
});

test('a popup stays visible for the whole of its own closing action, while its shadow fades', async () => {
  // The action takes one second, longer than the default fade, which would hide the popup before
  // it has moved out.
  Popup(testScreen('APop'))
    .closingAction(moveTo(1, 0, 480))
    .show();
  await game.step(1);
  const popup = game.find('APop')!;
  popup.emits(CLOSE);
  await game.step(0.8);
  const opacities = [popup, popup.parent!, game.find('shadow_sprite_mask')!].map(({ opacity }) => opacity);
  // After 0.8 seconds the popup and its holder are fully opaque, while the shadow is gone. The
  // popup is destroyed once the action has ended.
  expect(opacities).toEqual([255, 255, 0]);
  await game.step(0.3);
  expect(popup.isValid).toBe(false);
});
