/*
 * Runs the node behaviours on a real stage, with game time moved on by `game.step`. Each test adds
 * its nodes, triggers the behaviour by a call, an event, a touch or a resize, and then reads
 * positions, scales or texts. Expected positions are measured from the centre of the parent, so
 * they follow from the stage's size and half the node's own size.
 */
import { beforeEach, expect, test } from 'vitest';
import { Button, build, defineEvent, having, Label, Node, screen, stage, touches } from '#engine';
import { CCGlobal } from '#framework';
import { play } from '../../../test/play.ts';
import { useFakePopups } from '../../../test/popups.tsx';
import { testScreen } from '../../../test/screen-names.ts';
import { ClickShowPop } from './click-show-pop.ts';
import { type Attachment, PrefabAttach } from './prefab-attach.ts';
import { PubliceDrag } from './publice-drag.ts';
import { RollingLabel } from './rolling-label.ts';
import { ShowAction } from './show-action.ts';
import { WidgetFix } from './widget-fix.ts';

let game: Awaited<ReturnType<typeof play>>;

beforeEach(async () => {
  // One test leaves the stage at another size, and the positions below assume edges at 640 and 360
  // from the centre.
  stage.resize(1280, 720);
  game = await play();
});

const NEWS = defineEvent<Attachment>('News');

test('a number rolls up to its new value, and rolls down only if configured to', async () => {
  const label = stage.root.addChild(build(<Label also={having(RollingLabel)} />));
  const rolling = label.getComponent(RollingLabel) as RollingLabel;
  const shown = () => Number(label.getComponent(Label)?.string);
  let ended = 0;
  // The first number has nothing to roll from, so it shows at once, rounded down.
  rolling.setNum(100.9);
  expect(shown()).toBe(100);
  // The label is idle, so the next frame calls this back and forgets it. That is why `ended` is
  // still 1 after the later animations.
  rolling.setEndCbk(() => ended++);
  await game.step();
  rolling.setNum(250);
  // Half of the 1.5 seconds have passed, so the number is near 175, midway between 100.9 and 250.
  await game.step(0.75);
  expect(shown()).toBeGreaterThan(150);
  expect(shown()).toBeLessThan(200);
  await game.step(0.8);
  expect(shown()).toBe(250);
  rolling.setNum(80);
  expect(shown()).toBe(80);
  rolling.rollingType = 'ALL_ROLLING';
  rolling.setNum(40);
  // An animated change shows nothing new until the next frame.
  expect(shown()).toBe(80);
  await game.step(1.6);
  expect([shown(), ended]).toEqual([40, 1]);
});

test('a single marker is attached to and detached from the matching nodes', () => {
  const menu = stage.root.addChild(new Node('menu'));
  const [mail, shop] = ['mail', 'shop'].map((name) => {
    const button = menu.addChild(new Node(name));
    return button.setSize(100, 60);
  }) as [Node, Node];
  const dot = screen('Dot', () => <node width={20} height={20} />);
  const attach = menu.addComponent(PrefabAttach, { prefab: dot });
  attach.Reg(NEWS, mail);
  attach.Reg(NEWS, shop);
  const send = (action: Attachment['action']) =>
    mail.emitEvent(NEWS, { action, offset: { x: 5, y: 0 }, matchfunc: (node: Node) => node === mail });
  const markers = () => [mail, shop].map(({ children }) => children.map(({ active }) => active));
  send('attach');
  // A second attach must reuse the marker, not stack another one.
  send('attach');
  expect(markers()).toEqual([[true], []]);
  // The right edge is at 50; less the inset of 5 and half the marker's width, that gives 35.
  // Likewise 30 - 10 = 20 for the top.
  expect(mail.children[0]?.position).toEqual({ x: 35, y: 20 });
  send('detach');
  expect(markers()).toEqual([[false], []]);
  attach.UnReg(NEWS, mail);
  // `shop` keeps the event registered, so it is still handled, but `mail` is no longer among the
  // nodes visited.
  send('attach');
  expect(markers()).toEqual([[false], []]);
});

test('a floating button is tapped, or dragged to a side', async () => {
  const button = stage.root.addChild(new Node('button').setSize(100, 100));
  let taps = 0;
  button.addComponent(PubliceDrag).setClickEvent(() => taps++);
  const drag = (x: number, y: number) => {
    touches.start(1, button.position);
    touches.move(1, { x, y });
    touches.end(1, { x, y });
  };
  // Exactly 40 still counts as a tap, and a button that was never dragged stays where it is.
  drag(40, 0);
  touches.start(1, button.position);
  // A cancelled touch ends without a lift, so it must not count as a tap.
  touches.cancelAll();
  expect([taps, button.x]).toEqual([1, 0]);
  drag(-60, 900);
  await game.step(0.6);
  // The height is clamped to 360 - 50 = 310, and the negative x sends the button to the left side,
  // at -(640 - 50).
  expect([taps, button.position]).toEqual([1, { x: -590, y: 310 }]);

  // An x of 0 counts as the right side, so the button sets off towards 590 and is caught on the
  // way.
  drag(0, 0);
  await game.step(0.1);
  const { x } = button;
  touches.start(1, button.position);
  await game.step(0.6);
  expect([x > 0 && x < 590, button.x]).toEqual([true, x]);
  touches.end(1, button.position);
  await game.step(0.6);
  // Letting go without moving is a tap, and also resumes the interrupted slide.
  expect([taps, button.x]).toEqual([2, 590]);
});

test('a panel slides into its place', async () => {
  const panel = stage.root.addChild(
    build(<node width={100} height={100} top={0} also={having(ShowAction, { direction: 'UP' })} />),
  );
  // Its place is 360 - 50 = 310, and sliding up starts 200 below that. Delay and slide take 0.5
  // seconds together.
  expect(panel.y).toBe(110);
  await game.step(0.55);
  expect(panel.y).toBe(310);
});

test('backgrounds cover the screen, and panels avoid a notch', () => {
  stage.resize(1560, 720);
  CCGlobal.appInfo = { gameId: 10000, appChannel: 0, model: 'iPhone 12' };
  const [ground, panel] = [
    <node width={1280} height={720} also={having(WidgetFix)} />,
    <node width={100} height={100} left={10} also={having(WidgetFix, { fixType: 'IPHONE_X_FIX' })} />,
  ].map((element) => stage.root.addChild(build(element))) as [Node, Node];
  // The larger ratio wins: 1560 / 1280 here, and 960 / 720 after the resize below.
  expect(ground.scale).toBe(1.21875);
  expect(panel.x).toBeCloseTo(-780 + 10 + (1560 * 26) / 812 + 50);
  stage.resize(1280, 960);
  expect(ground.scale).toBeCloseTo(4 / 3);
});

test('a button opens the popup that it names', async () => {
  useFakePopups(['APop']);
  const opener = having(ClickShowPop, { popName: testScreen('APop') });
  const button = stage.root.addChild(build(<Button width={100} height={100} also={opener} />));
  await game.press(button);
  expect(game.find('APop')).toBeDefined();
});
