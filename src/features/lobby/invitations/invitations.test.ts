/*
 * Covers both kinds of invitation, friends and apprentices, from the popups down to the server's
 * bookkeeping. The tests press through the popups for the player's own actions, while bind lets
 * other players enter codes by sending requests straight to the server. Time, payments and
 * unlocked cannons are simulated on the server, and the pages are then opened to show the result.
 * The last test needs no client and reads the server's answer directly.
 */
import { expect, test } from 'vitest';
import { type EndpointKey, GameUrls, Popup } from '#framework';
import { inviteCodeOf } from '#server/features/invitations/invite-codes.ts';
import type { Player } from '#server/kit/player.ts';
import { fillForm } from '../../../../test/forms.ts';
import { LocalServer } from '../../../../test/local-server.ts';
import { countRequests, mailsOf, register, saveReceiver } from '../../../../test/prizes.ts';
import { arriveInLobby, expectInSync } from '../../../../test/session.ts';
import { TestWorld } from '../../../../test/world.ts';
import type { ShareRecruitInfo } from './ShareRecruitInfo.tsx';

/**
 * For each kind, first the endpoint that sends the SMS code and then the one that binds. The
 * helper below relies on this order.
 */
const KEYS = {
  friend: ['GameShareidentifyingCode', 'GetGameShareinviteAward'],
  master: ['GetGameRecruitIdentifyCode', 'GetGameRecruitInviteAward'],
} as const;

/**
 * Gives each player a phone number of their own, since a number that was already used is refused.
 */
const phoneOf = ({ id }: Player) => `13800${id}`;

/** Enters a code as another client would. Returns the refusal, if there is one. */
function bind(
  server: LocalServer,
  kind: keyof typeof KEYS,
  player: Player,
  owner: Player,
  phone = phoneOf(player),
) {
  const headers = { Authorization: server.tokenOf(player) };
  const ask = (key: EndpointKey, body: object) =>
    JSON.parse(server.game.answer({ url: GameUrls[key].path, headers, body: JSON.stringify(body) }).body);
  // Has to come first: it makes the server store the SMS code that the next request reads from
  // server.codes.
  ask(KEYS[kind][0], { phone });
  return ask(KEYS[kind][1], {
    phone,
    inviteCode: inviteCodeOf(owner).code,
    indentifyCode: server.codes[phone],
  }).message;
}

test('a friend enters a code once, and both get their award by mail', async () => {
  const { game, server, player } = await arriveInLobby();
  const { players } = server.game;
  const inviter = players.add();
  const phone = phoneOf(player);
  // Counts the binding requests from here on, to show that the two taps below send just one.
  const bindings = countRequests({ server }, 'GetGameShareinviteAward');
  Popup('GameSharePop').show();
  await game.press('输入邀请码');
  fillForm(game, 'GameShareEnterPwdPop', phone);
  await game.press('获取验证码');
  expect(game.texts()).not.toContain('获取验证码');
  // The form is filled a second time because the SMS code exists only after the request above.
  fillForm(game, 'GameShareEnterPwdPop', phone, inviteCodeOf(inviter).code, server.codes[phone]!);
  game.tap('确定');
  game.tap('确定');
  await game.see('绑定成功，请去邮箱领取奖励!');
  expect([bindings.count, mailsOf(player, '邀请奖励').length, mailsOf(inviter, '邀请奖励').length]).toEqual([
    1, 1, 1,
  ]);

  const other = players.add();
  // The refusals in order: a second code for a bound player, a code from one's own invited friend,
  // one's own code, and a phone number that another player has used.
  expect([
    bind(server, 'friend', player, other),
    bind(server, 'friend', inviter, player),
    bind(server, 'friend', other, other),
    bind(server, 'friend', other, inviter, phone),
  ]).toEqual([
    '您已经绑定过邀请码',
    '不能互相填写邀请码',
    '不能填写自己的邀请码',
    '您的手机已经绑定过其他邀请码',
  ]);
  // Together with the first friend this makes seven bindings on one day, but the inviter gets five
  // mails: the daily limit holds back the last two.
  for (let friends = 0; friends < 6; friends++) bind(server, 'friend', players.add(), inviter);
  expect(mailsOf(inviter, '邀请奖励')).toHaveLength(5);
});

test("the invite page copies the player's code, shares it as a picture, and lists the friends", async () => {
  const { game, server, player } = await arriveInLobby();
  const friend = server.game.players.add();
  // Bound before the page opens, so that the award history has a friend to list.
  bind(server, 'friend', friend, player);
  const { code } = inviteCodeOf(player);
  Popup('GameSharePop').show();
  await game.see(code);
  await game.press('复制');
  expect(game.world.copiedText).toBe(code);
  await game.press('立即分享');
  expect(game.texts('GameSharePicturePop')).toContain(code);
  await game.press('微信分享');
  await game.see('该渠道暂不支持分享，请截图分享!');
  await game.closePopups({ except: 'GameSharePop' });
  await game.press('奖励详情');
  expect(game.texts('GameShareAwardInfoPop')).toContain(String(friend.id));
});

test('the recruiting page leads to the rules, to a master and to the picture with the code', async () => {
  const { game, server, player } = await arriveInLobby();
  const master = server.game.players.add();
  const phone = phoneOf(player);
  const { code } = inviteCodeOf(player);
  Popup('ShareRecruitPop').show();
  await game.see(code);
  await game.press('rules');
  expect(game.texts('ShareRecuitRule')).toContain('收徒规则');
  await game.closePopups({ except: 'ShareRecruitPop' });
  await game.press('立即分享');
  expect(game.texts('GameSharePicturePop')).toEqual(expect.arrayContaining([code, '拜我为师 带你捕大鱼']));
  await game.closePopups({ except: 'ShareRecruitPop' });
  await game.press('绑定师父');
  fillForm(game, 'GameShareEnterPwdPop', phone);
  await game.press('获取验证码');
  fillForm(game, 'GameShareEnterPwdPop', phone, inviteCodeOf(master).code, server.codes[phone]!);
  await game.press('确定');
  await game.see('绑定成功，请去邮箱领取奖励!');
  // A successful binding closes the form by itself.
  expect(game.find('GameShareEnterPwdPop')).toBeUndefined();
});

test('apprentices earn the master money for a while, and each is listed once', async () => {
  const session = await arriveInLobby();
  const { game, server, player } = session;
  const { players, events } = server.game;
  // Adds a new player and binds them at once, while the account is still young enough to be
  // accepted.
  const recruit = () => {
    const apprentice = players.add();
    apprentice.name = `徒弟${apprentice.id}`;
    expect(bind(server, 'master', apprentice, player)).toBeUndefined();
    return apprentice;
  };
  // Both accounts are created now, but only the first is bound. After 30 days one has an old bond
  // and the other is too old to get one.
  const [expired, veteran] = [recruit(), players.add()];
  server.advanceDays(30);
  expect(bind(server, 'master', veteran, player)).toBe('注册7天内的新玩家才能拜师');
  const apprentices = Array.from({ length: 119 }, recruit);
  // Both unlock the same cannon, but the old bond earns nothing. The balance of 3.00 therefore
  // comes from the newest apprentice alone.
  for (const apprentice of [expired, apprentices.at(-1)!])
    events.emit('cannonUnlocked', { player: apprentice, level: 1000 });

  Popup('ShareRecruitPop').show();
  await game.see('3.00');
  // All 120 bonds count as invited, and 119 as valid, because the first has expired.
  expect(game.texts('ShareRecruitPop')).toEqual(expect.arrayContaining(['120', '119']));
  expectInSync(session);
  await game.press('我的徒弟');
  expect(game.texts('ShareRecruitInfo')).toEqual(expect.arrayContaining(['已绑定', '3元']));
  const list = game.find('ShareRecruitInfo')!.getScript<ShareRecruitInfo>()!.list;
  // The expired apprentice is the oldest and stands last, so the list must be scrolled until its
  // final page has loaded.
  await game.until(() => {
    list.view.scrollToBottom();
    return game.texts('ShareRecruitInfo').includes('无效');
  });
  // Newest first. Comparing the whole array also fails on a missing or repeated entry, such as one
  // at a page boundary.
  const names = [expired, ...apprentices].map(({ name }) => name).reverse();
  expect(list.entries).toMatchObject(names.map((nikeName) => ({ nikeName })));
});

test("an apprentice's payment earns the master a share, which the page cashes out", async () => {
  const session = await arriveInLobby({ prepare: register });
  const { game, server, player } = session;
  const apprentice = server.game.players.add();
  bind(server, 'master', apprentice, player);
  const goods = { id: 'coins', name: '金币', price: 648, items: {} };
  // The master's share is a tenth: a price of 648 brings 64.80.
  server.game.events.emit('payment', { player: apprentice, price: goods.price, goods });
  Popup('ShareRecruitPop').show();
  await game.see('64.80');
  // The button on the page and the one in the popup it opens have the same caption, hence two
  // presses.
  await game.press('提现');
  await game.press('提现');
  await saveReceiver(session);
  await game.see('提现成功,请留意微信信息！');
  // The page has already shown 64.80, so this proves that the popup's report reached it, and not
  // that the initial text is still there.
  expect(game.texts('ShareRecruitPop')).toContain('0.00');
  expectInSync(session);
});

test("a player's bonds go when the player is removed from the file by hand", () => {
  const server = new LocalServer();
  new TestWorld(7, server);
  const { players } = server.game;
  const master = players.add();
  // The middle of a chain: an apprentice of one player and the master of another, so that a bond
  // in each direction has to go.
  const removed = players.add();
  const apprentice = players.add();
  expect(bind(server, 'master', removed, master)).toBeUndefined();
  expect(bind(server, 'master', apprentice, removed)).toBeUndefined();
  server.restartWithout(removed);
  // Read after the restart, and the apprentice is looked up again by ID, so that the payment goes
  // to the restarted game.
  const { game } = server;
  const player = game.players.byId(apprentice.id)!;
  // The payer's master no longer exists, and the payment has to go through all the same.
  game.events.emit('payment', { player, price: 6, goods: game.mall.order(player, 'coins-6').goods });
  const { body } = game.answer({
    url: GameUrls.GetGameRecruitDetail.path,
    headers: { Authorization: server.tokenOf(master) },
    body: '{"page":1,"count":8}',
  });
  expect(JSON.parse(body).data.details).toEqual([]);
});
