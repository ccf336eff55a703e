/*
 * Opens guides over two buttons in a running game and checks where the highlighted copies lie,
 * which taps get through and what closes the guide. Taps are simulated and time advances only
 * through `game.step`, so a change that the guide makes in its frame updates needs a step before
 * it can be checked.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest';
import { Button, build, having, type Node, stage } from '#engine';
import { Popup } from '#framework';
import { play } from '../../../test/play.ts';
import { ShowAction } from '../behaviours/show-action.ts';
import { GuideShadow } from './guide-shadow.ts';

const BESIDE = { x: -600, y: 300 };

let game: Awaited<ReturnType<typeof play>>;
let clicks: string[];
let menu: Node;
let buttons: Node[];

beforeEach(async () => {
  game = await play();
  clicks = [];
  const button = (name: string, x: number) => (
    <Button name={name} x={x} width={80} height={40} scale={0.5} click={() => clicks.push(name)} />
  );
  // The uneven scales make a copy's size depend on all its target's ancestors: the mail button's
  // 0.5 becomes 1 across and 1.5 down.
  menu = stage.root.addChild(
    build(
      <node x={200} y={-100} width={400} height={100} scaleX={2} scaleY={3}>
        <node right={0} width={100} height={100} also={having(ShowAction, { distance: 100 })}>
          {button('shop', 10)}
        </node>
        {button('mail', -60)}
      </node>,
    ),
  );
  buttons = ['shop', 'mail'].map((name) => game.find(name)!);
  await game.step(1);
});

/**
 * Any child of this node counts, not just a shadow. The back key test also opens a popup, so it
 * looks nodes up by name instead.
 */
const isDark = () => Popup.getScript().node.children.length > 0;

test('a target that has slid outside its parent is highlighted in place and still works', async () => {
  const [target] = menu.children as [Node];
  let copy: Node | undefined;
  GuideShadow(target).show((it) => {
    copy = it;
  });
  await game.step(1);
  expect(copy?.worldBox).toEqual(target.worldBox);
  expect(copy?.find('GuideHandTapHint')).toBeDefined();

  // Without `setCbk` the copy gets no touch handler of its own, so its button runs the original
  // click and the guide stays open.
  game.tap(copy!.find('shop')!);
  expect([clicks, isDark()]).toEqual([['shop'], true]);
  game.tap(BESIDE);
  expect(isDark()).toBe(false);
});

test('a highlighted button stays in place when the screen is resized', async () => {
  // The stage is shared, so its size is restored even if an expectation fails.
  onTestFinished(() => stage.resize(1280, 720));
  const corner = stage.root.addChild(
    build(<Button name="bag" width={80} height={80} right={10} bottom={20} />),
  );
  let copy: Node | undefined;
  GuideShadow(corner).show((it) => {
    copy = it;
  });
  const { x } = corner;
  stage.resize(1600, 720);
  // The resize event only sets a flag. The copy, which has lost its `Widget`, is moved in the next
  // `lateUpdate`.
  await game.step();
  expect(corner.x).toBeGreaterThan(x);
  expect(copy?.worldBox).toEqual(corner.worldBox);
});

test('a tap on one of several targets calls the guide’s callback and closes it', async () => {
  let copies: Node[] = [];
  const taps: unknown[] = [];
  GuideShadow(buttons)
    .setForce(true)
    .setCbk((...tap) => taps.push(...tap))
    .show((them) => {
      copies = them;
    });
  await game.step();
  game.tap(BESIDE);
  expect(isDark()).toBe(true);
  expect(copies.map((copy) => copy.find('GuideHandTapHint'))).toEqual([undefined, undefined]);
  game.tap(copies[1]!);
  // The callback's arguments are spread into one list: target, copy and index. The copy's handler
  // stops the touch, so no click is recorded.
  expect(taps).toEqual([buttons[1], copies[1], 1]);
  expect([clicks, isDark()]).toEqual([[], false]);
});

test.each<[string, (guide: { closeGuide(): void }) => unknown]>([
  ['its time is over', () => game.step(0.1)],
  ['its opener closes it', (guide) => guide.closeGuide()],
  ['its target is destroyed', () => menu.destroy()],
  [
    'its target is hidden',
    () => {
      menu.active = false;
    },
  ],
])('even a forced guide ends when %s', async (_, end) => {
  // The first case adds 0.1 to the 1.9 seconds and so reaches the limit of 2. The others act at
  // 1.9, before the timer is due, and the last two are noticed only in the guide's next `update`.
  const guide = GuideShadow(buttons[0]).setForce(true).setAutoHideT(2).show();
  await game.step(1.9);
  expect(isDark()).toBe(true);
  await end(guide);
  await game.step();
  expect(isDark()).toBe(false);
});

test('a forced guide that points off the screen ends with any touch', async () => {
  // With no copy on the screen, `dismiss` ignores the force setting.
  menu.x = 2000;
  GuideShadow(buttons[0]).setForce(true).show();
  await game.step();
  expect(isDark()).toBe(true);
  game.tap(BESIDE);
  expect(isDark()).toBe(false);
});

test.each([true, false])('the back key does not get past a guide (forced: %s)', async (isForced) => {
  const back = () => Popup.getScript().onGameBack();
  Popup('CustomerServicePop').show();
  await game.step(1);
  const guide = GuideShadow(buttons[1]).setForce(isForced).show();
  expect(back()).toBe(true);
  await game.step(1);
  // The back key closes an unforced guide and leaves a forced one, but the popup beneath stays
  // open either way. Once the guide is gone, the next press closes the popup, and the one after
  // finds nothing to close and returns false.
  expect([Boolean(game.find('ground')), Boolean(game.find('CustomerServicePop'))]).toEqual([isForced, true]);

  guide.closeGuide();
  back();
  await game.step(1);
  expect(back()).toBe(false);
});
