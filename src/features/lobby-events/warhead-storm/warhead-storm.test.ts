/*
 * Plays through the warhead popups in a simulated game against a local server, then checks nodes,
 * texts and the player's counts. Each test arrives in the lobby or a room, reaches a popup through
 * a guide or by opening it directly, and acts on nodes by name or caption. The order of waiting
 * matters: awaited presses let the game run on, while a bare tap lands in the middle of whatever
 * is still moving.
 */
import { expect, test } from 'vitest';
import { stage } from '#engine';
import { CLOSE, gx, Linker, Popup } from '#framework';
import type { Player } from '#server/kit/player.ts';
import { initLoginPopups } from '#src/platform/popups/opening.ts';
import { envelope } from '../../../../test/local-server.ts';
import { arriveInLobby, arriveInRoom, expectInSync, type Session } from '../../../../test/session.ts';

const asOld = (player: Player) => {
  player.preferences = { WARHEAD_STORM_USER_TYPE: 'OLD' };
};

/** Taps the highlighted copy of the node that a guide points at. */
async function followGuide({ game }: Session) {
  // Gives undefined while the guide has no ground node yet, so `until` keeps looking instead of
  // failing.
  const lit = () => Popup.getScript().node.find('ground')?.children[1];
  await game.press(await game.until(lit));
}

/**
 * Waits for the awards, closes them, and lets one more step pass so that what follows the closing
 * has run before the caller's next check.
 */
async function closeAwards({ game }: Session) {
  await game.until(() => game.find('AwardTipsPop'));
  await game.step(1);
  game.find('AwardTipsPop')!.emits(CLOSE, undefined);
  await game.step(1);
}

test('a new player is led from the room to their first box and forging, and back', async () => {
  const session = await arriveInRoom(1, { prepare: (player) => player.change({ coin: 60_000 }) });
  const { game, player, account } = session;
  player.account = { phone: '13800138000', password: '', superPassword: '' };
  Linker('GetExchange', { platform: 'WAP', productId: 201 }).request();
  gx.PopupManager.initLoginPopups = initLoginPopups;
  account.showNewUserStormGuide();
  await game.press('立即前往');
  // The strings only label the steps for the reader: `followGuide` takes no name and taps whatever
  // is lit next.
  for (const _ of ['arena', 'card', 'warhead']) await followGuide(session);
  await game.press('chest-gold');
  await game.see('是否消耗[青铜弹头]炸开宝箱\n获取丰厚奖励？');
  await game.press('确认');
  await closeAwards(session);
  expect(game.find('warhead-27')).toBeUndefined();
  for (const _ of ['tab', 'prize']) await followGuide(session);
  // Read just before the forging, so that the check below measures only its gain of 10.
  const credit = player.count('cardHF');
  await game.press('开始锻造');
  await closeAwards(session);
  expect(player.count('cardHF')).toBe(credit + 10);
  expect(player.preferences).toMatchObject({ WARHEAD_STORM_GUIDE_STEP: 'END', USE_GUIDE_WARHEAD: '1' });
  expectInSync(session);
  await game.press('继续赢话费');
  await game.until(() => stage.scene?.name === 'GameScene');
});

test('an old player is led to the standard warheads; a failed box keeps the choice, and a box opens once', async () => {
  const session = await arriveInLobby({ as: 'veteran', greetings: true, prepare: asOld });
  const { game, server, player } = session;
  await game.press('立即前往');
  for (const _ of ['arena', 'card', 'warhead']) await followGuide(session);
  expect(game.find('cells')!.children.map(({ name }) => name)).toEqual([
    'warhead-30',
    'warhead-132',
    'warhead-133',
  ]);
  server.intercept('WarheadStormBoomBox', () => envelope({ code: 500, message: '宝箱卡住了' }));
  await game.press('chest-wood');
  // Switches the prompt off for later boxes, which is why the second press on the wooden chest
  // needs no confirmation.
  await game.press('不再进行提示');
  await game.press('确认');
  await game.see('宝箱卡住了');
  // Without a handler, the interception ends and the next request gets the server's normal answer.
  server.intercept('WarheadStormBoomBox');
  // The short wait leaves the box still opening, so both taps below arrive while the warhead is in
  // use.
  await game.press('chest-wood', 0.2);
  game.tap('chest-gold');
  game.tap('锻造');
  await game.see('弹头使用中，请稍候！');
  expect(game.find('forge')).toBeUndefined();
  await closeAwards(session);
  // The totals allow for one opened box. A warhead spent by the failed request or by the tap on
  // the gold chest would change them.
  expect([player.count('warhead4'), player.count('forgeFragment')]).toEqual([4, 600]);
  expectInSync(session);
});

test('a failed lookup still lists the standard warheads, and boxes scroll once at a time', async () => {
  const { game, server } = await arriveInLobby();
  server.intercept('GetExchangeList', () => envelope({ code: 500, message: '商城维护中' }));
  Popup('WarheadStormPop').show((pop) => pop.init());
  await game.press('chest-gold');
  await game.see('请选择使用弹头！');
  expect(game.find('cells')!.children).toHaveLength(3);
  await game.press('chest-wood', 0.1);
  game.tap('next');
  await game.step(1);
  // The wooden chest stands in the middle, at 0, so only the press on it scrolled the row. Had the
  // early tap on `next` counted too, it would have moved on.
  expect(['gold', 'wood', 'silver'].map((kind) => game.find(`chest-${kind}`)!.x)).toEqual([-270, 0, 270]);
});

test('the gift log lists a gift under its day', async () => {
  const { game, server } = await arriveInLobby({ as: 'veteran' });
  Linker('GetSendWarhead', {
    propId: 30,
    propNum: '2',
    targetUserId: server.game.players.add().id.toString(),
  }).request();
  await game.step(1);
  // The gift now lies a day back: the log opens on an empty day, and `next` brings up the day that
  // has it.
  server.advanceDays(1);
  Popup('WarheadReceiveLogPop').show();
  await game.see('暂无记录');
  await game.press('next');
  await game.see('白金弹头');
});

test('a forged warhead is added to the count in the drawer', async () => {
  const session = await arriveInLobby({
    as: 'veteran',
    prepare: (player) => player.change({ forgeFragment: 5000 }),
  });
  const { game } = session;
  // A function, because the text is read twice: x5 before the forging and x6 after it.
  const count = () => game.texts('warhead-30');
  gx.GameManager.setLocalStorage('STORM_FORGE_GUIDE', '1');
  Popup('WarheadStormPop').show((pop) => pop.init());
  await game.step(1);
  expect(count()).toEqual(['x5']);
  await game.press('锻造');
  await game.press('白金弹头X1');
  await game.press('forge');
  await closeAwards(session);
  await game.press('炸宝箱');
  expect(count()).toEqual(['x6']);
});

test('the opened box comes back while the forge tab is shown', async () => {
  const { game } = await arriveInLobby({ as: 'veteran' });
  Popup('WarheadStormPop').show((pop) => pop.init());
  await game.press('warhead-30');
  // Kept from before the opening, so that the same node can be checked while hidden and again once
  // it is back.
  const box = game.find('chest-gold')!;
  await game.press(box);
  await game.press('确认');
  const awards = await game.until(() => game.find('AwardTipsPop'));
  await game.step(1);
  awards.emits(CLOSE, undefined);
  // Short enough to catch the box still hidden; the tab is changed within this gap.
  await game.step(0.3);
  expect(box.active).toBe(false);
  game.tap('锻造');
  await game.step(1);
  expect(game.find('forge')).toBeDefined();
  expect(box.active).toBe(true);
});
