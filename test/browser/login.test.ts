/*
 * Tests the login scene with typed input: registration by phone, the login that survives a reload,
 * and moving between fields under a keyboard. `register` fills in the form, fetches the code that
 * the development server lists for the phone, and ends in `player`, which waits for the lobby.
 */
import type { Page } from 'playwright-core';
import { expect, inject, test } from 'vitest';
import type { EventType } from '#engine';
import { openGame, tap } from './page.ts';

async function write(page: Page, hint: string, text: string) {
  await tap(page, hint);
  await page.keyboard.type(text);
}

async function readCode(phone: string) {
  // Without a listed code this returns an empty string, so a caller can poll until one appears.
  const page = await (await fetch(`${inject('gameUrl')}api/dev/codes`)).text();
  return page.match(`${phone}：<b>(\\d+)`)?.[1] ?? '';
}

/** Waits for the lobby, and returns the player's user name. */
async function player(page: Page) {
  const account = await page.waitForFunction(() => {
    // The wait goes on until the scene exists and the name is not empty, and then yields the name.
    const { game } = window;
    return game.find?.('HomeScene') && game.gx.AccountManager?.userName;
  });
  return account.jsonValue();
}

async function register(page: Page, phone: string) {
  await tap(page, '切换账号');
  await tap(page, '账号注册');
  await write(page, '请输入11位注册手机号', phone);
  await write(page, '请输入6-12位数字/字母密码', 'secret');
  await write(page, '请输入6位数字', '123456');
  await tap(page, '获取验证码');
  // The code exists only after the server has handled the request, so it is awaited before it is
  // typed.
  await expect.poll(() => readCode(phone)).toMatch(/\d{6}/);
  await write(page, '请输入6位验证码', await readCode(phone));
  await page.keyboard.press('Enter');
  return player(page);
}

test('after a reload, the start button logs in the last player', async () => {
  const page = await openGame('dev.html?show=LoginScene&quiet');
  await tap(page, '开始游戏');
  const visitor = await player(page);
  await page.evaluate(() => window.game.gx.AccountManager?.emits('EVENT_USER_LOGOUT' as EventType));
  // The account must be gone first, or `player` could return the visitor's name.
  await page.waitForFunction(() => !window.game.gx.AccountManager);
  const ben = await register(page, '13900000002');
  await page.reload();
  await tap(page, '开始游戏');
  expect(await player(page)).toBe(ben);
  // Without this, the test would also pass if registration had kept the visitor's account.
  expect(ben).not.toBe(visitor);
});

test('while the keyboard covers half of the page, one touch leads from field to field', async () => {
  const page = await openGame('', { viewport: { width: 640, height: 360 }, isMobile: true, hasTouch: true });
  await page.waitForSelector('canvas:not([hidden])');
  await page.addScriptTag({ type: 'module', url: inject('exposeGameUrl') });
  await page.evaluate(() => {
    // Imitates the keyboard by reporting only the upper 120 of 360 pixels as visible.
    Object.defineProperty(window, 'visualViewport', { value: { offsetTop: 0, height: 120 } });
  });
  await tap(page, '切换账号');
  const [phone, password] = ['请输入11位注册手机号', '请输入6-12位数字/字母密码'];
  await tap(page, phone);
  // Goes on to the password and back to the phone, so both directions are covered.
  for (const hint of [password, phone]) {
    // The position is read anew each time, as the fields may have moved.
    const { x, y } = await page.evaluate((text) => {
      const { game } = window;
      return game.point(game.findTouchable(text)!);
    }, hint);
    await page.touchscreen.tap(x, y);
    // The attribute is read once and not polled, so a field that needs a second touch fails.
    expect(await page.locator(':focus').getAttribute('placeholder')).toBe(hint);
  }
});
