/*
 * Drives a game through its framework services and checks what the player sees: toasts, dialogs,
 * the waiting sign and the transition screen. A new `play()` precedes each test, which then shows
 * something, moves the time on with `game.step` and compares the visible texts or the callbacks
 * that ran. Taps find buttons by their label. Since many checks compare the whole list of texts,
 * anything left on the screen would make them fail.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { bus, FILE_MISSING, Node, stage, world } from '#engine';
import { play } from '../../test/play.ts';
import { NEWER_VERSION } from './newer-version.ts';
import { Popup } from './popup.ts';
import { Toast } from './toast.ts';
import { Transfer } from './transfer.ts';
import { Waiting } from './waiting.ts';
import { WebSocketLink } from './wire/link.ts';

let game: Awaited<ReturnType<typeof play>>;

beforeEach(async () => {
  vi.spyOn(console, 'log').mockReturnValue();
  game = await play();
  // A transition screen left showing would add its own texts to `game.texts()`.
  Transfer.hide();
});

test('a toast is not repeated while it is visible', async () => {
  const seen = (text: string) => game.texts().filter((it) => it === text).length;
  Toast('甲').show();
  Toast('甲').show();
  Toast('').show();
  await game.step(1);
  expect(seen('甲')).toBe(1);
  Toast('乙').show();
  Toast('甲').show();
  // Only the latest toast counts as a repeat: 甲 appears a second time while its first copy still
  // shows, because 乙 came in between.
  await game.step(0.5);
  expect([seen('甲'), seen('乙')]).toEqual([2, 1]);
  await game.step(2.4);
  expect(game.texts()).toEqual([]);
  // Once the earlier toasts have gone, the same text may be shown again.
  Toast('甲').show();
  await game.step(0.1);
  expect(seen('甲')).toBe(1);
});

test('toasts move out of the way of an award list, whichever appears first', async () => {
  const heights = () => Toast.getScript().node.children.map(({ y }) => Math.round(y));
  const awards = new Node('awards');
  Toast('甲').show();
  await game.step(0.1);
  Toast.getScript().makeWayFor(awards);
  Toast('乙').show();
  await game.step(0.5);
  // Taking the largest y covers both toasts: 甲, which was there before the list, and 乙, which came
  // after it.
  expect(Math.max(...heights())).toBeLessThan(-200);
  awards.destroy();
  Toast('丙').show();
  await game.step(0.5);
  // The last child is 丙, the newest. Destroying the list's node is enough to bring new toasts back
  // to the middle.
  expect(heights().at(-1)).toBeCloseTo(0);
});

test('a dialog calls its button’s callback after closing, and survives a scene change', async () => {
  const log: string[] = [];
  const showDialog = () =>
    Toast('退出吗？')
      .dialogStyle((dialog) => dialog.setEnsureBtnTxt('退出'))
      .show(
        () => log.push('confirmed'),
        () => log.push('cancelled'),
      );
  showDialog();
  await game.step(0.5);
  // `clearPopups` is what a scene change calls, and the dialog has to outlast it.
  Popup.getScript().clearPopups();
  expect(Popup.getScript().onGameBack()).toBe(true);
  expect(game.texts()).toEqual(['退出吗？', '取消', '退出']);
  game.tap('退出');
  // A second tap must not change the answer.
  game.tap('取消');
  // The tap itself calls nothing; the callback follows within the next half second, once the
  // dialog has closed.
  expect(log).toEqual([]);
  await game.step(0.5);
  expect(log).toEqual(['confirmed']);
  showDialog();
  await game.step(0.5);
  game.tap('取消');
  await game.step(0.5);
  expect(log).toEqual(['confirmed', 'cancelled']);
  expect(game.texts()).toEqual([]);
});

test('the lost-connection dialog waits for the open one, and does nothing once the room has been left', async () => {
  stage.showScene(new Node('GameScene'));
  const okCbk = vi.fn();
  Toast('退出吗？').dialogStyle().show();
  await game.step(0.5);
  stage.scene!.addComponent(WebSocketLink).onBreakoff({ error: '网络断开', okCbk });
  // Each pass expects one dialog alone, so the second may appear only after the first has been
  // confirmed.
  for (const text of ['退出吗？', '网络断开']) {
    await game.step(0.5);
    expect(game.texts()).toEqual([text, '确认']);
    game.tap('确认');
    await game.step(0.5);
  }
  expect(okCbk).toHaveBeenCalledOnce();

  stage.scene!.addComponent(WebSocketLink).onBreakoff({ okCbk });
  await game.step(0.5);
  stage.showScene(new Node('LoginScene'));
  game.tap('确认');
  await game.step(0.5);
  // Still the one call from before: confirming after the scene was replaced adds none.
  expect(okCbk).toHaveBeenCalledOnce();
});

test('a newer version is offered once, also after other files are missing', async () => {
  const isOutdated = vi.spyOn(world, 'isOutdated');
  for (const answer of [false, true, true, true]) {
    isOutdated.mockResolvedValue(answer);
    bus.emits(FILE_MISSING);
    await game.step(1);
    if (game.texts().includes(NEWER_VERSION)) await game.press('取消');
    game.world.advance(60_000);
  }
  // The first event gets `false`, so the second asks again and gets `true`. After that offer the
  // last two don't ask, though a minute passes between events.
  expect(isOutdated).toHaveBeenCalledTimes(2);
});

test('a dialog without a cancel callback has one button', async () => {
  Toast({ title: '提示', tips: '详情' }).dialogStyle().show();
  await game.step(0.5);
  expect(game.texts()).toEqual(['提示', '详情', '确认']);
});

/** One step per second: "+" begins a wait, "-" ends one, a letter shows a text. */
test.each([
  ['+  ', '###'],
  ['+-+', '#.#'],
  ['++- ', '####'],
  ['++--', '###.'],
  ['-+-+', '.#.#'],
  ['+           ', '########....'],
  ['++-         ', '#########...'],
  ['+   +          ', '############...'],
  ['a-+-', 'a.#.'],
  ['a          +', 'aaaaaaaa...#'],
  ['+a-', '#a#'],
])('waits %j show %j', async (steps, shown) => {
  let seen = '';
  // Shows are counted, so "++-" keeps the sign. A wait nobody ends disappears after about 8
  // seconds, counted from the latest show: "+   +" lasts 4 + 8 = 12.
  for (const step of steps) {
    if (step === '+') Waiting.show();
    else if (step === '-') Waiting.hide();
    else if (step !== ' ') Waiting.show(step);
    await game.step(0.5);
    // Sampled in the middle of each second, away from the moments at which steps happen.
    const sign = game.find('WaitingSign');
    seen += sign?.active ? game.texts()[0] || '#' : '.';
    await game.step(0.5);
  }
  expect(seen).toBe(shown);
});

test('the transition screen shows the loading progress', async () => {
  expect(Transfer.progress).toBe(0);
  Transfer.setTips('prepare').show();
  const lines: (string | undefined)[] = [];
  for (const progress of [0, 0.5, 1]) {
    Transfer.progress = progress;
    // Read without a step in between, so the text must change as soon as the progress is set.
    lines.push(game.texts()[0]);
  }
  expect(lines).toEqual(['正在搭建炮台', '正在瞄准目标', '准备……']);
  expect(Transfer.progress).toBe(1);
  // Options set while a transition screen shows don't carry over to the next one.
  Transfer.setTips('welcome').show();
  Transfer.hide();
  await game.step(0.3);
  Transfer.show();
  Transfer.setProgress(0.5);
  expect(game.texts()).toEqual([]);
  Transfer.setText('欢迎');
  Transfer.setProgress(0.6);
  // A text set directly stays when the progress moves on.
  expect(game.texts()).toEqual(['欢迎']);
});
