/*
 * Plays through the wardrobe and the growth path in a test room, checking both what the pop-ups
 * show and what the server's player ends up with. `openWardrobe` prepares a player with a mix of
 * skins and opens the wardrobe from the seat's menu; its `ids` and `cell` helpers search the cells
 * collected at that moment.
 */
import { expect, test } from 'vitest';
import { gx, Popup } from '#framework';
import { cannonLevels } from '#server/tables/cannons.ts';
import { enterRoom } from '../../../test/room.ts';
import { arriveInRoom, expectInSync, payOrder } from '../../../test/session.ts';
import type { CannonGrowUpPop } from './CannonGrowUpPop.tsx';
import { CannonSkinItem } from './skin-item.tsx';

/**
 * Lies in the past, so a skin with this end time no longer counts as owned.
 */
const EXPIRED = '2001-01-01 00:00:00';

async function openWardrobe() {
  const room = await enterRoom(undefined, 1, (player) => {
    Object.defineProperty(player, 'vipLevel', { value: 3 });
    // Two skins are valid and two have expired. 5004 and 5005 are advertised, so 5004 is still
    // listed, as locked, while the expired 5002 isn't listed at all.
    player.skins.push(
      { skinCannonId: 5001 },
      { skinCannonId: 5002, useEndTime: EXPIRED },
      { skinCannonId: 5004, useEndTime: EXPIRED },
      { skinCannonId: 5005 },
    );
    player.skin = 5002;
  });
  gx.scene.ControlManager.battery!.menu!.onSwitchClick();
  await room.game.step(1);
  const cells = room.game.find('CannonSkinPop')!.getComponentsBelow(CannonSkinItem);
  const ids = (is: (cell: CannonSkinItem) => boolean) => cells.filter(is).map(({ data }) => data.skinId);
  const cell = (skinId: number) => cells.find(({ data }) => data.skinId === skinId)!;
  return { ...room, ids, cell };
}

test('the wardrobe offers what the player may wear, and says how to get the rest', async () => {
  const { game, ids, cell } = await openWardrobe();
  expect(ids(({ data }) => data.isUnlock)).toEqual([0, 1, 2, 3, 5005, 5001]);
  // These are the level skin, the noble skin, the VIP skins above level 3 and the expired
  // advertised one.
  expect(ids(({ getBtn }) => getBtn.node.active)).toEqual([3001, 1001, 4, 5, 6, 7, 8, 5004]);
  // The skin that was worn has expired.
  expect(ids(({ worn }) => worn.active)).toEqual([0]);
  game.tap(cell(3001).getBtn.node);
  await game.step(0.5);
  expect(game.texts()).toContain('20倍炮解锁哦');
  expect(game.find('CannonSkinPop')).toBeUndefined();
});

test('a skin is worn once the server confirms it, and a festive one idles between its shots', async () => {
  const { game, player, account, ids, cell } = await openWardrobe();
  const { cannon } = gx.scene.ControlManager.battery!;
  cell(5001).wearBtn.press();
  // The press alone doesn't move the mark; it follows in the next step, after the server's answer.
  expect(ids(({ worn }) => worn.active)).toEqual([0]);
  await game.step(1);
  expect(ids(({ worn }) => worn.active)).toEqual([5001]);
  expect([player.skin, account.batteryConfig.getEquipBattery()]).toEqual([5001, 5001]);
  cannon.fire({ x: 0, y: 0 });
  await game.step(1);
  expect(cannon.fireAnim.playing).toBe('pao_guoqing_daiji');
  // Going back to the base skin must also stop the idle animation that the festive one left
  // running.
  cell(0).wearBtn.press();
  await game.step(1);
  expect(cannon.fireAnim.playing).toBeUndefined();
});

test('the noble skin leads to the week card, and can be worn as soon as that is paid', async () => {
  const session = await arriveInRoom(1);
  const { game, player } = session;
  // A function, so that the seat and its menu are looked up afresh at each use.
  const menu = () => gx.scene.ControlManager.battery!.menu!;
  menu().onSwitchClick();
  // The path joins the name that the wardrobe gives the cell with the name of the button inside
  // it.
  await game.press('skin-1001/get');
  await game.press('12元');
  await payOrder(session);
  await game.closePopups();
  // The wardrobe has to be opened again: the noble flag is read from the seat when the cells are
  // built.
  menu().onSwitchClick();
  await game.press('skin-1001/wear');
  expect(player.skin).toBe(1001);
  expectInSync(session);
});

test('the growth path loads page by page, and shows the box that unlocking grants', async () => {
  const { game, account } = await enterRoom();
  Popup('CannonGrowUpPop').show();
  await game.step(2);
  const { list, progressText } = game.find('CannonGrowUpPop')!.getScript<CannonGrowUpPop>()!;
  expect(progressText.string).toBe(`${account.jewels}/${cannonLevels[20]!.jewel}`);
  expect(game.texts('CannonGrowUpPop')).toContain('解锁');
  // Each round scrolls to the end to bring in another page, until the list reports that there are
  // no more.
  await game.until(() => {
    list.view.scrollToBottom();
    return list.view.isDataEnd;
  });
  const grades = Object.keys(cannonLevels).map(Number);
  // Integer keys come in ascending order, so this also proves that the pages join without a gap, a
  // repeat or a row out of order.
  expect(list.entries.map(({ grade }) => grade)).toEqual(grades.filter((grade) => grade > 10));
  expect(list.entries.find(({ boxAward }) => boxAward)).toMatchObject({ grade: 50, boxAward: '12:5,11:5' });
});

test('at the top level the growth path offers nothing to unlock', async () => {
  const { game } = await arriveInRoom(2, { as: 'veteran' });
  Popup('CannonGrowUpPop').show();
  await game.see('已全部解锁');
  // The unlock button and the next level's digits are deactivated at the top level, and their
  // texts must be gone with them.
  expect(game.texts('CannonGrowUpPop')).not.toContain('解锁');
  expect(game.texts('CannonGrowUpPop')).not.toContain('下一炮倍');
});
