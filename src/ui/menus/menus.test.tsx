/*
 * Builds fold-out panels, button groups and tab pages in a running game and checks their state
 * after taps and steps of time. Each test gets a new game with an empty scene, adds its nodes
 * there through `show`, and moves the clock itself with `game.step`. That makes it possible to
 * look at a slide or a delay at a chosen moment.
 */
import { beforeEach, expect, test } from 'vitest';
import { Button, build, type Element, Node, stage } from '#engine';
import { play } from '../../../test/play.ts';
import { FoldOut } from './fold-out.tsx';
import { FoldPanel } from './fold-panel.ts';
import { CLICK_CANCEL, CLICK_START, RadioButton } from './radio-button.ts';
import { TabView } from './tab-view.ts';

let game: Awaited<ReturnType<typeof play>>;
beforeEach(async () => {
  game = await play();
  stage.showScene(new Node('scene'));
});

/**
 * Needs the scene that `beforeEach` has set. Returns the added node, so that a test can go
 * straight to its component.
 */
const show = (element: Element) => stage.scene!.addChild(build(element));

const Fold = ({ name, delayTime }: { name: string; delayTime?: number }) => (
  <FoldOut name={name} icon="icon-gift" width={200} height={80} delayTime={delayTime}>
    {[]}
  </FoldOut>
);
const foldOf = (node: Node) => node.getComponent(FoldPanel)!;

test('a panel slides out and back, ignores taps while moving, and closes automatically after its delay', async () => {
  const { menuPanel } = foldOf(show(<Fold name="gifts" delayTime={3} />));
  const closed = menuPanel.x;
  game.tap('gifts/button');
  await game.step(0.15);
  // This tap comes 0.15 seconds into the slide. If it counted, the panel would not end up at its
  // full 200 to the left.
  game.tap('gifts/button');
  await game.step(0.3);
  expect(menuPanel.x).toBe(closed - 200);
  // The panel is still open 2.85 seconds after the first tap. At 3.45 seconds the delay of 3 has
  // passed and it is back in place.
  await game.step(2.4);
  expect(menuPanel.x).toBe(closed - 200);
  await game.step(0.6);
  expect(menuPanel.x).toBe(closed);
});

test('a panel may start open, its close delay can be restarted, and init runs the hooks', async () => {
  const fold = foldOf(
    show(
      <FoldOut icon="icon-gift" width={200} height={80} delayTime={3} isOpenStatus isFirstShow outSideClose>
        {[]}
      </FoldOut>,
    ),
  );
  await game.step(2);
  // Restarts the delay after 2 of its 3 seconds, which is why the panel is still open at 4.5
  // seconds.
  fold.showTimer = 0;
  await game.step(2.5);
  expect(fold.menuPanel.x).toBeCloseTo(0);
  await game.step(1);
  expect([fold.menuPanel.x, fold.showTimer]).toEqual([200, 6]);

  const calls: boolean[] = [];
  // Records the status at the moment of the call: `init` runs the hook once while the panel is
  // still closed, and leaves the panel open.
  fold.onOutSideClose = () => calls.push(fold.isOpenStatus);
  fold.init();
  expect([calls, fold.isOpenStatus, fold.showTimer]).toEqual([[false], true, 0]);

  // The button still works after the owner has stopped the slide.
  fold.menuPanel.stopActions();
  fold.onMenuButtonClick();
  expect(fold.isOpenStatus).toBe(false);
});

test('nested panels close before their parent', async () => {
  const [outer, first, second] = ['outer', 'first', 'second'].map((name, index) => {
    const node = show(<Fold name={name} />);
    node.y = index * 150;
    return foldOf(node);
  }) as [FoldPanel, FoldPanel, FoldPanel];
  outer.childrenPanel = [first, second];
  for (const fold of [outer, first]) fold.showPanel();
  await game.step(0.4);
  // With a child open, the tap closes only that child, and the parent follows within 0.4 seconds.
  // Later, with no child open, the same tap closes the parent at once.
  game.tap('outer/button');
  expect([outer, first].map(({ isOpenStatus }) => isOpenStatus)).toEqual([true, false]);
  await game.step(0.4);
  expect(outer.isOpenStatus).toBe(false);
  outer.showPanel();
  await game.step(0.4);
  game.tap('outer/button');
  expect(outer.isOpenStatus).toBe(false);
});

test('one button of a group is selected, by a tap or by code', async () => {
  const events: string[] = [];
  const group = show(<RadioButton />).getComponent(RadioButton)!;
  const names = ['a', 'b', 'c'];
  group.buttonArray = names.map(
    (name, index) =>
      show(<Button name={name} width={90} height={64} x={index * 100} />).getComponent(Button)!,
  );
  group.node.on(CLICK_START, ({ detail }) => events.push(`+${detail.node.name}`));
  group.node.on(CLICK_CANCEL, ({ detail }) => events.push(`-${detail.node.name}`));
  game.tap('b');
  game.tap('b');
  // A choice emits one event per button in group order. The second tap on b adds nothing, because
  // the selected button is disabled.
  expect(events.splice(0)).toEqual(['-a', '+b', '-c']);
  group.setState(2);
  expect(events).toEqual([]);
  await game.step();
  expect(events.splice(0)).toEqual(['-a', '-b', '+c']);
  // No button has index 7, so all three are cancelled and enabled again, and c can be tapped next.
  group.setState(7);
  await game.step();
  expect(events).toEqual(['-a', '-b', '-c']);
  game.tap('c');
  expect(group.getCurIndexButton()?.node.name).toBe('c');

  // Setting the shorter list also drops the listener on a. Its node stays in the scene, but a tap
  // on it emits nothing.
  group.removeNode(0);
  group.pushNode(show(<Button name="d" width={90} height={64} x={300} />));
  events.length = 0;
  game.tap('a');
  game.tap('d');
  expect(events).toEqual(['-b', '-c', '+d']);
});

test('each tab shows its page, including a tab added later', async () => {
  const view = show(<TabView />).getComponent(TabView)!;
  const tab = (name: string, x: number) => build(<Button name={name} width={90} height={64} x={x} />);
  view.nodeTab = show(<node />);
  view.nodeContent = show(<node />);
  const pages = [new Node(), new Node()] as const;
  view.AddTabAndContent(tab('a', 0).getComponent(Button)!, pages[0]);
  // `start` binds the first tab in this step. The second tab comes after that, so
  // `AddTabAndContent` must bind again itself; the chosen index stays 0.
  await game.step();
  view.AddTabAndContent(tab('b', 100).getComponent(Button)!, pages[1]);
  const shown = () => pages.map(({ active }) => active);
  expect(shown()).toEqual([true, false]);
  game.tap('b');
  expect(shown()).toEqual([false, true]);
});
