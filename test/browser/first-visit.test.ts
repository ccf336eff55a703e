import type { Page } from 'playwright-core';
import { expect, inject, test } from 'vitest';
import type { CCPopup } from '#src/framework/popup.ts';
import { drawFrame, openGame, TIMEOUT, tap, tapAny } from './page.ts';

declare global {
  interface Window {
    /** Set by `watchCatches` when a catch has raised the coins on the player's seat. */
    hasWon?: boolean;
  }
}

const VIEWPORT = { width: 640, height: 360 };
/** A point of the page where a room has only water. */
const SEA = { x: 250, y: 150 };

let page: Page;

const texts = () => page.evaluate(() => window.game.texts());
const shows = (text: string) => async () => (await texts()).includes(text);
const has = (name: string) => () => page.evaluate((name) => Boolean(window.game.find(name)?.isRunning), name);
const coins = () => page.evaluate(() => window.game.gx.account.coins);
const fire = () => page.mouse.click(SEA.x, SEA.y);

/** Whether a popup or a guide is shown or loading. */
const isCovered = () =>
  page.evaluate(() => {
    const layer = window.game.find('CCPopup');
    return Boolean(layer?.children.length || layer?.getScript<CCPopup>()?.requests.size);
  });

/**
 * Repeats a move until its goal is reached, and draws the result. The game opens popups and guides on its own schedule,
 * so any single tap may be swallowed.
 */
async function repeatUntil(isDone: () => Promise<boolean>, move: () => Promise<unknown>) {
  const deadline = Date.now() + TIMEOUT;
  while (!(await isDone())) {
    if (Date.now() > deadline) throw new Error(`The player is stuck at: ${(await texts()).join(' | ')}`);
    await move();
    await page.waitForTimeout(100);
  }
  await drawFrame(page);
}

/** Taps one of the targets, or else removes what covers them: follows a guide's hand, or presses the back key. */
async function tapOrDismiss(...targets: string[]) {
  const canTap = await page.evaluate((targets) => targets.some(window.game.findTouchable), targets);
  if (canTap) await tapAny(page, ...targets);
  else if (await isCovered()) await dismiss();
  // On a busy machine, a tap meant for a closing popup can land on a card of the lobby and open its page.
  else await tapAny(page, 'HomeScene/back');
}

async function dismiss() {
  const guided = await page.evaluate(() => {
    const lit = window.game.find('CCPopup')?.children.at(-1)?.children.at(-1);
    return lit?.find('GuideHandTapHint') && window.game.point(lit);
  });
  if (guided) await page.mouse.click(guided.x, guided.y);
  else await page.keyboard.press('Escape');
}

async function playTutorial() {
  await repeatUntil(shows('点击或者长按屏幕任意位置即可开炮'), () => tapAny(page, 'GuideActor/shadow'));
  await repeatUntil(shows('点击升级炮台'), fire);
  await repeatUntil(has('GuideLocateTips'), () => tapAny(page, 'statePanel'));
  await tap(page, 'locate');
  await tap(page, 'GuideActor/shadow');
  // The welcome gift leads on to the first room.
  await repeatUntil(has('GameScene'), () => tapAny(page, '立即领取'));
  expect(await page.evaluate(() => window.game.gx.account.cannonLevel)).toBe(20);
}

/** Leaves the room through its drawer, and closes the popups with which the lobby greets the player. */
async function goToLobby() {
  // The lobby counts each finished round of greetings.
  const greetings = () => page.evaluate(() => window.game.gx.GameManager.getLocalStorage('TODAY_SIGN_INFO'));
  const before = await greetings();
  await repeatUntil(has('HomeLayer'), () => tapOrDismiss('直接退出', '退出', 'openBtn'));
  await repeatUntil(async () => (await greetings()) !== before && !(await isCovered()), tapOrDismiss);
}

/** Runs in the page. */
function watchCatches() {
  const cannons = window.game.gx.scene.CannonManager;
  const onHit = cannons.onBulletHitFishMsg.bind(cannons);
  cannons.onBulletHitFishMsg = (hit) => {
    const seat = cannons.own!;
    const before = seat.coins;
    onHit(hit);
    window.hasWon ||= Boolean(hit.isCaught) && seat.coins > before;
  };
}

/** A catch takes a few shots, and the tutorial's coins pay for thousands. */
async function catchFish() {
  const isSeated = () => page.evaluate(() => Boolean(window.game.gx.CannonManager?.own?.data));
  await repeatUntil(isSeated, () => tapOrDismiss('快速开始'));
  await page.evaluate(watchCatches);
  const hasWon = () => page.evaluate(() => window.hasWon === true);
  await repeatUntil(hasWon, async () => ((await isCovered()) ? dismiss() : fire()));
}

async function buyCoins() {
  const before = await coins();
  await repeatUntil(has('GoodsShelf'), () => tapOrDismiss('gold', 'ShopButton'));
  await tap(page, '￥6');
  const [payPage] = await Promise.all([page.waitForEvent('popup'), tap(page, '确认支付')]);
  await payPage.click('text=确认支付');
  await payPage.waitForSelector('text=支付成功');
  await payPage.close();
  await page.waitForFunction(() => window.game.texts().includes('X60000'));
  await expect.poll(coins).toBe(before + 60_000);
}

test("on the players' page, a newcomer plays the tutorial, catches a fish and buys coins", async () => {
  page = await openGame('', { viewport: VIEWPORT });
  await page.waitForSelector('canvas');
  // Only a development build exposes `window.game` without the extra script.
  expect(await page.evaluate(() => window.game.gx)).toBeUndefined();
  await page.addScriptTag({ type: 'module', url: inject('exposeGameUrl') });

  await tap(page, '开始游戏');
  await playTutorial();
  await goToLobby();
  await catchFish();
  await goToLobby();
  await buyCoins();
});
