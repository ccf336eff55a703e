/*
 * Plays three lobby flows against a test server: the prize wheel for downloading the app, the
 * phone binding that leads to the download, and the sea god's coins. Each test arrives in the
 * lobby with a fresh session, presses buttons by their captions and reads the texts on screen.
 * Each also ends up comparing client and server through expectInSync, so a reward shown on one
 * side alone would fail.
 */
import { expect, test } from 'vitest';
import { EditBox } from '#engine';
import { gx, Popup } from '#framework';
import { downloadPrizes, seaGodCoins } from '#server/tables/welcome-gifts.ts';
import type { DownloadListener } from '#src/platform/host/operations.ts';
import { ownCodes } from '#src/platform/host/own-answers.ts';
import { bridge, useHost } from '#src/platform/host/proxy.ts';
import { arriveInLobby, expectInSync } from '../../../../test/session.ts';
import type { GuideDownloadAwardPop } from './GuideDownloadAwardPop.tsx';

test('the wheel stays open while it turns, stops on the prize that was granted, and pays once', async () => {
  const session = await arriveInLobby();
  const { game, player } = session;
  // Counts the first item of each prize beforehand, in wheel order, because the winning index is
  // known only after the draw.
  const before = downloadPrizes.map(({ items }) => player.count(Object.keys(items)[0] as 'coin'));
  Popup('GuideDownloadAwardPop').show();
  await game.step(1);
  const pop = game.find('GuideDownloadAwardPop')!.getScript<GuideDownloadAwardPop>()!;
  await game.press('抽奖');
  // The wheel is still turning here, so this press must not close the popup. The wheel's index is
  // read from it further down.
  await game.press('GuideDownloadAwardPop/close');
  await game.until(() => game.find('AwardTipsPop'));
  const [name, amount] = Object.entries(downloadPrizes[pop.wheel.index]!.items)[0]!;
  expect(player.count(name as 'coin') - before[pop.wheel.index]!).toBe(amount);
  expect(player.preferences.GUIDE_DL_END).toBe(true);
  await game.closePopups();

  Popup('GuideDownloadAwardPop').show();
  await game.step(1);
  await game.press('抽奖');
  expect(game.texts()).toContain('您已经抽过奖了');
  expectInSync(session);
});

test('the guide binds a phone, and then shows the download', async () => {
  const session = await arriveInLobby();
  const { game, server, player, account } = session;
  // Filled when the popup asks for the download. The test then plays the host by calling the
  // popup's own progress method.
  let listener: DownloadListener | undefined;
  const downloadRemoteFile = (popup: DownloadListener) => {
    listener = popup;
  };
  // This host offers just the download operation, which keeps the listener and never finishes by
  // itself.
  useHost({ codes: ownCodes, operations: { downloadRemoteFile }, isType: () => false });
  const type = (field: string, text: string) => {
    game.find(field)!.getComponent(EditBox)!.string = text;
  };
  Popup('GuideDownloadIntroPop').show();
  await game.press('立即下载');
  type('phone', '23800000000');
  await game.press('获取验证码');
  expect(game.texts()).toContain('请输入正确的手机号');
  type('phone', '13800000000');
  await game.press('获取验证码');
  // Once a code is sent, the button's caption gives way to the wait for the next one.
  expect(game.texts()).not.toContain('获取验证码');
  type('code', server.codes['13800000000']!);
  await game.press('绑定');
  expect([player.account?.phone, account.canBindPhone]).toEqual(['13800000000', false]);
  expectInSync(session);

  listener!.onProgressChange!(40);
  expect(game.texts()).toContain('40%');
  // The failure carries the exact text that the popup compares with, so it ends at 100% although
  // the last progress was 40%.
  bridge.onFailed(ownCodes.DOWNLOAD_FILE, 'apk has installed');
  await game.step(1);
  expect(game.texts()).toEqual(expect.arrayContaining(['此应用已安装', '100%']));
});

test("the sea god's coins can be claimed once, from the second day", async () => {
  const session = await arriveInLobby();
  const { game, server, player } = session;
  const { coins } = player;
  // Runs the login check with empty callbacks and tells whether the popup came up one step later.
  const isOffered = async () => {
    gx.PopupManager.loginSeaGod(
      () => {},
      () => {},
    );
    await game.step(1);
    return Boolean(game.find('SeaGodPop'));
  };
  expect(await isOffered()).toBe(false);
  server.advanceDays(1);
  expect(await isOffered()).toBe(true);
  await game.press('领取');
  await game.closePopups();
  // The elements are evaluated in order, so the offer is tried a second time before the coins are
  // compared with a single payment.
  expect([await isOffered(), player.coins]).toEqual([false, coins + seaGodCoins]);
  expectInSync(session);
});
