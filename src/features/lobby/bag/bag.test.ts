/*
 * Plays the bag in a running game: equipping a skin, using VIP cards, giving items, and changing
 * the name and avatar. Each test opens the page for a player prepared to suit it, presses cells
 * and buttons by name or caption, and compares the page with the server's player. The gift test
 * also sends requests past the form, to show that the server makes its own checks. The last test
 * replaces the host with a slow app to check the waiting times.
 */
import { expect, test } from 'vitest';
import { world } from '#engine';
import { Linker, Popup } from '#framework';
import { bridge } from '#platform';
import { DAY, timeText } from '#server/kit/days.ts';
import { mailboxOf } from '#server/kit/mail.ts';
import { responseCodes } from '#src/platform/host/codes.ts';
import type { PlatformTable } from '#src/platform/host/operations.ts';
import { useHost } from '#src/platform/host/proxy.ts';
import { fillForm } from '../../../../test/forms.ts';
import { arriveInLobby, expectInSync, type SessionOptions } from '../../../../test/session.ts';

const GOLD_WARHEAD = 29;

/**
 * Opens the bag in a new session. The step gives the page time to appear before a test looks for
 * its cells.
 */
async function openBag(options?: SessionOptions) {
  const session = await arriveInLobby(options);
  Popup('BagPop').show();
  await session.game.step(1);
  return session;
}

test('an equipped skin moves to the front', async () => {
  const { game, player } = await openBag({
    // The skin has a day and a half left, which the description must round up to two days.
    prepare: ({ skins }) => skins.push({ skinCannonId: 5001, useEndTime: timeText(world.now() + 1.5 * DAY) }),
  });
  await game.press('炮台');
  const cells = () => game.find('skin-0')!.parent!.children.map(({ name }) => name);
  // One screen holds 35 cells, so two skins leave 33 blanks.
  expect(cells()).toEqual(['skin-0', 'skin-5001', ...Array(33).fill('blank')]);
  await game.press('skin-5001');
  expect(game.texts('BagPropDescPopItem')).toContain('2天');
  await game.press('装备');
  expect(game.texts('BagPropDescPopItem')).toContain('已装备');
  // The server's player and the order of the cells must both have changed, without the tab being
  // opened again.
  expect([player.skin, cells()[0]]).toEqual([5001, 'skin-5001']);
});

test('VIP cards raise the level, without counting as a payment', async () => {
  // The player gets 240 cards. The tap in the middle of the slider picks 120 and the plus button
  // one more, so 121 are used and 119 remain.
  const session = await openBag({ prepare: (player) => player.change({ vipExperience: 240 }) });
  const { game, account } = session;
  await game.press('prop-66');
  await game.press('使用');
  await game.see('请设置需要使用的数量!');
  await game.press('SlideProgress');
  await game.press('VipCardView/Stepper/plus');
  await game.press('使用');
  expect(game.texts('BagPop')).toEqual(expect.arrayContaining(['数量0/119', 'VIP1']));
  // Reads the account from the server again, so the numbers below are not just the client's own
  // sums. The 121 points must not show up in recharge.
  account.refreshAccount();
  await game.step(1);
  expect([account.vipLevel, account.vipExp, account.recharge]).toEqual([1, 121, 0]);
  expectInSync(session);
});

test('a gift is checked, sent once, and arrives as mail', async () => {
  const session = await openBag({ as: 'veteran' });
  const { game, server, player } = session;
  const friend = server.game.players.add();
  const id = String(friend.id);
  await game.press(`prop-${GOLD_WARHEAD}`);
  await game.press('赠送');
  // Each row but the last breaks one check, in the order in which the form makes them. The zero
  // before the player's own id shows that ids are compared as numbers. The last row is valid and
  // leads to the confirmation.
  for (const [target, amount, toast] of [
    ['', '1', '请填写赠送人ID'],
    [`0${player.id}`, '1', '不能赠送给自己哦！'],
    [id, '', '请填写赠送数量'],
    [id, '0', '赠送数量必须是大于0的整数哦！'],
    [id, '6', '赠送数量不能超过当前拥有的数量哦！'],
    [id, '2', `您将要发送给 ID:${id}`],
  ] as const) {
    fillForm(game, 'SendWarheadPop', target, amount);
    await game.press('赠送', 0.1);
    await game.see(toast);
  }
  // Two taps with no time between them must send one gift: of 5 warheads 3 remain, not 1.
  game.tap('确定');
  game.tap('确定');
  await game.see('道具赠送成功，请提醒对方在邮件查看');
  expect(game.texts(`prop-${GOLD_WARHEAD}`)).toEqual(['3']);

  const gift = { propId: GOLD_WARHEAD, propNum: '1', targetUserId: id };
  // Sent without the form, so only the server can refuse them. The "4" is too many because 3 are
  // left after the gift.
  const amounts = ['0', '-1', '1.5', 'x', '4'].map((propNum) => ({ propNum }));
  for (const fault of [...amounts, { propId: 2 }, { targetUserId: '7' }, { targetUserId: `${player.id}` }]) {
    Linker('GetSendWarhead', { ...gift, ...fault }).request();
    await game.step(1);
  }
  // The array must match in length too, so this also proves that none of the faulty requests
  // delivered anything.
  expect(mailboxOf(friend).mails).toMatchObject([
    { title: `${player.name}赠送给您：黄金弹头x2`, attachment: { warhead3: 2 }, sender: player.id },
  ]);
  // The sender gets a mail as well, as a record of the gift.
  expect(mailboxOf(player).mails).toContainEqual(
    expect.objectContaining({ title: `您赠送给${friend.name}：黄金弹头x2`, sender: player.id }),
  );
  expect(player.count('warhead3')).toBe(3);
  expectInSync(session);
});

// The first player lacks both the item and the VIP level, and must be told about the item. With
// one warhead, only the level is missing.
test.each([
  [0, '黄金弹头不足，是否去捕鱼场获取黄金弹头?'],
  [1, 'VIP2以上用户才能赠送好友哦！'],
])('a new player with %i warheads is told what is missing for a gift', async (count, tip) => {
  const { game } = await openBag({ prepare: (player) => player.change({ warhead3: count }) });
  await game.press(`prop-${GOLD_WARHEAD}`);
  await game.press('赠送');
  expect(game.texts('SendWarheadPop')).toContain(tip);
});

test('changing the name or avatar fails at once in a browser, and works in an app, also in a slow one', async () => {
  const { game, account } = await openBag();
  const rename = async (name: string, toast: string) => {
    fillForm(game, 'ChangeUserName', name);
    await game.press('确 定', 0.1);
    await game.see(toast);
  };
  // No host is set up yet, so the avatar and the name both fail at once. The name with a space is
  // turned down earlier, by the form's own check.
  await game.press('head');
  await game.press('确 定');
  await game.see('修改头像失败');
  await game.press('ChangeHead/panel/close');
  await game.press('rename');
  await rename('阿 海', '昵称必须为2到20位的数字、字母或汉字哦~');
  await rename('阿海', '修改昵称失败');

  // Answers 12 seconds of game time after the call, through the same entry point that a real host
  // uses.
  const answerLate = (code: number, reply: object) =>
    world.after(12_000, () => bridge.onSuccess(code, JSON.stringify(reply)));
  const operations: PlatformTable['operations'] = {
    updateNickName: () => void answerLate(responseCodes.RES_UPDATE_NICKNAME, {}),
    // Sends the chosen avatar back in the reply, from which the account takes its new one.
    updateLocalAvatar: (msg) => void answerLate(responseCodes.RES_UPDATE_LOCAL_AVATAR, { msg }),
    updateUserInfo: () => void answerLate(responseCodes.RES_MODIFY_USER_RECEIVE_INFO, {}),
  };
  useHost({ codes: responseCodes, operations, isType: (type) => type === 'ANDROID' });
  // After 10.5 seconds there must be no word of failure, although no answer has come. Another 2.5
  // seconds make 13, which is past the reply at 12.
  const save = async (button: string) => {
    await game.press(button, 10.5);
    expect(game.texts()).not.toContainEqual(expect.stringMatching(/失败|异常/));
    await game.step(2.5);
  };
  fillForm(game, 'ChangeUserName', '阿海');
  await save('确 定');
  await game.press('head');
  await game.press('head-6');
  await save('确 定');
  expect([account.userName, account.userHead]).toEqual(['阿海', '6']);
  expect(game.texts('BagUserInfo')).toContain('阿海');
  Popup('ChangeUserAddr').show();
  await game.step(1);
  fillForm(game, 'ChangeUserAddr', '阿海', '13800138000');
  await save('确定');
  // The form has closed, so the late reply was still accepted as a success.
  expect(game.find('ChangeUserAddr')).toBeUndefined();
});
