/*
 * Plays the task features from the popup's buttons down to the local server's records: daily
 * tasks, the newcomer's ladder, the newbie bar in a room and the hundred mission. A test usually
 * arrives in the lobby or a room, writes progress into the server's tally or emits play events,
 * presses buttons by their text and compares what is shown with what the server has paid. Several
 * tests hold back or lose the server's answers to see how the client recovers.
 */
import { expect, test } from 'vitest';
import { stage } from '#engine';
import { CLOSE, gx, Linker, Popup } from '#framework';
import { missionOf } from '#server/features/tasks/hundred-mission.feature.ts';
import { allTasks, isOnLadder, newcomerOf, tallyOf } from '#server/features/tasks/progress.ts';
import type { Player } from '#server/kit/player.ts';
import { prizesOf } from '#server/kit/prize-records.ts';
import { TASK_TYPES, weekGoal } from '#server/tables/tasks.ts';
import type { ChangeUserAddr } from '#src/features/lobby/account/ChangeUserAddr.tsx';
import { after, envelope } from '../../../../test/local-server.ts';
import { mailsOf } from '../../../../test/prizes.ts';
import { RoomServer } from '../../../../test/room.ts';
import {
  arriveInLobby,
  arriveInRoom,
  expectInSync,
  payOrder,
  type Session,
  watchAwards,
} from '../../../../test/session.ts';
import type { NewTaskDrawInfoPop } from './ladder/NewTaskDrawInfoPop.tsx';
import type { NewTaskItem } from './NewTaskItem.tsx';

const PHONE = '13800000001';

/**
 * Gives the server's own record for the period, not a copy: the tests write progress into it and
 * later read from it what was taken.
 */
const tally = ({ player, server }: Session, period: 'day' | 'week' | 'ever') =>
  tallyOf(player, period, server.game.world.now());

async function openTasks({ game }: Session, page: 'DailyView' | 'SproutView') {
  Popup('NewTaskPop').show((pop) => pop.setFirstPage(page));
  await game.step(1.5);
}

/** Makes the server count shots or catches at the player's seat. */
async function play({ game, server, player }: Session, action: 'shot' | 'catch', times: number) {
  const { events, rooms } = server.game;
  const seat = rooms.seatOf(player)!;
  const fish = { id: 1, order: 0, kind: 'fish_xiaochouyu', value: 2 } as const;
  for (let i = 0; i < times; i++) {
    if (action === 'shot') events.emit('shot', { player, seat, stake: 10 });
    else events.emit('catch', { player, seat, fish, by: 'bullet', stake: 10, coins: 0 });
  }
  await game.step(0.2);
}

// The shots and catches finish their tasks on the server before the popup opens, so the page loads
// with awards to claim.
test('quick claim pays all finished tasks in one list, opens a box, and earns a share of the week', async () => {
  const session = await arriveInLobby();
  const { game, server, player } = session;
  tally(session, 'day').actions = { fire: 500, catch: 100 };
  // The week starts 30 points short of its goal, and the quick claim earns exactly the 30 points
  // that the page then shows. That is what puts the player among those who share the week's prize.
  tally(session, 'week').points = weekGoal.points - 30;
  await openTasks(session, 'DailyView');
  await game.press('快速领取');
  await game.see('今日活跃：30');
  expect(game.texts('AwardTipsPop').join()).toContain('5000');
  expect(game.texts('NewTaskPop')).toEqual(expect.arrayContaining(['已完成人数:1', '100.00元']));
  game.find('AwardTipsPop')!.emits(CLOSE);
  await game.step(1);
  const coins = player.coins;
  await game.press('box');
  expect(player.coins).toBe(coins + 2000);
  expectInSync(session);

  // Seven days later the week is over on whichever weekday the test runs. The share then comes as
  // a mail, which is looked for after the tasks have been loaded again.
  server.advanceDays(7);
  await game.closePopups();
  await openTasks(session, 'DailyView');
  session.account.taskConfig.refreshData();
  await game.step(1);
  const shares = mailsOf(player, '周活跃奖励');
  expect(shares.map(({ attachment }) => attachment)).toEqual([{ cardHF: weekGoal.cardHF }]);
});

test('a claim under way stays with its task while the claim before it sorts the list again', async () => {
  const session = await arriveInLobby();
  const { game, server } = session;
  const today = tally(session, 'day');
  today.actions = { fire: 500, catch: 100 };
  await openTasks(session, 'DailyView');
  let requests = 0;
  // Each answer takes a second. The second claim goes out about 0.6 s after the first, so at about
  // 1.4 s the first has been answered and the list sorted again, while the second is still
  // waiting. The one label that says so must therefore belong to the second task.
  server.intercept('GetTaskAward', (answer) => {
    requests++;
    return after(1, answer);
  });
  await game.press('领取', 0.6);
  await game.press('领取', 0.8);
  expect(game.texts('NewTaskPop').filter((text) => text.startsWith('领取'))).toEqual(['领取中']);
  await game.until(() => game.find('AwardTipsPop'));
  // A tap on a claim under way must not send a third request, which the count of two below
  // confirms.
  game.tap('领取中');
  await watchAwards(session);
  await watchAwards(session);
  expect([requests, today.taken.length]).toEqual([2, 2]);
  expectInSync(session);
});

test('quick claim stops at a refusal and shows what was granted', async () => {
  const session = await arriveInLobby();
  const { game } = session;
  const today = tally(session, 'day');
  today.actions = { fire: 500, catch: 100, catchGold: 10 };
  await openTasks(session, 'DailyView');
  // The popup has already loaded this task as finished, so the client still asks for it and the
  // server refuses. Task 102 was granted before that and its award is shown; nothing after the
  // refusal is taken.
  today.actions.catch = 0;
  await game.press('快速领取');
  await game.see('尚未满足领取条件');
  expect(today.taken).toEqual([102]);
  expect(game.texts('AwardTipsPop').join()).toContain('2000');
  expectInSync(session);
});

test('a go button leads into a room, and inside one closes the popup', async () => {
  const session = await arriveInLobby();
  const { game } = session;
  tally(session, 'day').taken = [101];
  await openTasks(session, 'DailyView');
  await game.press('前往');
  // The scene alone is not enough: the player must also have a seat before the popup is opened
  // again.
  await game.until(() => stage.scene?.name === 'GameScene' && gx.CannonManager?.own?.data);
  await game.step(3);
  await game.closePopups();
  await openTasks(session, 'DailyView');
  // Now the player is already in a room, so the button gives a notice and closes the popup instead
  // of changing the scene.
  await game.press('前往');
  await game.see('您已在当前房间!');
  expect(game.find('NewTaskPop')).toBeUndefined();
});

/** Opens the daily page and presses the go button of a task with this trigger. */
async function goTo(session: Session, triggerAction: number, roomId = 0) {
  await openTasks(session, 'DailyView');
  const [task] = session.account.taskConfig.getDataByType('daily');
  const row = session.game.find('NewTaskItem')!.getScript<NewTaskItem>()!;
  // Redraws the row that is found with a copy of a daily task, so the loaded data keeps its own
  // values. Status 0 gives the row a go button.
  row.initView({ ...task!, taskStatus: 0, triggerAction, roomId }, true);
  await session.game.press('前往');
}

// Trigger 18 depends on the room: with room 0 it opens the VIP card, with room 2 the charge popup,
// from the lobby as well as from a room. Trigger 11 leads to the same layer from both places.
test.each([
  ['lobby', 11, 0, 'ArenaLayer'],
  ['room', 11, 0, 'ArenaLayer'],
  ['lobby', 13, 0, 'FirstChargePop'],
  ['room', 18, 0, 'VipCardPop'],
  ['room', 18, 2, 'GameChargePop'],
  ['lobby', 18, 2, 'GameChargePop'],
])('in the %s, the go button of trigger %i for room %i opens %s', async (place, trigger, roomId, opened) => {
  const prepare = (player: Player) => {
    player.cannonLevel = 100;
    player.change({ coin: 100_000 });
  };
  const session = await (place === 'room' ? arriveInRoom(2, { prepare }) : arriveInLobby({ prepare }));
  await goTo(session, trigger, roomId);
  await session.game.until(() => session.game.find(opened)?.isRunning);
  expect(session.account.taskConfig.openGameRoom).toBe(false);
});

test('a go button stops at a locked room, and a sign-in through one finishes its task', async () => {
  const session = await arriveInLobby();
  const { game, account } = session;
  // The player's cannon is below the level that room 3 asks for, so the button ends in a toast
  // that names this level, and openGameRoom must not stay set.
  await goTo(session, 18, 3);
  await game.see(`${account.roomConfig.getRoomConfigById(3)!.enterBatteryLv}级解锁该房间`);
  expect(account.taskConfig.openGameRoom).toBe(false);
  await game.closePopups();

  await goTo(session, 1);
  await game.press('day1/Button');
  await game.until(() => !game.find('AwardTipsPop'));
  await game.press('NewStarPlanPop/close');
  expect(game.texts('NewTaskPop')).toEqual(expect.arrayContaining(['1/1', '快速领取']));
});

test('the final award is refused until the ladder is done, and then ends the time as a newcomer', async () => {
  const session = await arriveInLobby();
  const { game, server, player, account } = session;
  // The number is filled in beforehand, so that the refusal below can come from the unfinished
  // ladder and not from an empty field.
  Popup('ReceiveAwardsPop').show((pop) => {
    pop.phone.string = PHONE;
  });
  await game.step(1);
  await game.press('领取');
  await game.see('任务未完成，无法领取奖励');

  // Puts down each ladder task as taken except the final award itself, which is the one to be
  // claimed.
  const ladder = allTasks.filter((task) => isOnLadder(task) && task.type !== TASK_TYPES.finalAward);
  tally(session, 'ever').taken = ladder.map(({ id }) => id);
  await game.press('领取');
  await game.see('领取成功，请到“兑奖-兑奖纪录”页面查看');
  // Asks once more, past the popup. The single prize in the records below shows that the second
  // request pays nothing.
  Linker('GetSproRedEnvelopes', { taskId: 801, receiverPhone: PHONE }).request();
  account.refreshAccount();
  await game.step(1);
  expect(account.isSprout).toBe(false);
  expect(prizesOf(player, server.game.world.now())).toMatchObject([{ name: '5元话费' }]);
});

test('the ladder shows its guide once, locks higher levels in client and server, and pays out by code', async () => {
  // 1000 of these make one yuan, and the display cuts off instead of rounding: 3239 reads 3.23.
  // After 3 yuan are withdrawn, 239 are left, which read 0.23.
  const session = await arriveInLobby({ prepare: (player) => player.change({ redPacketTicket: 3239 }) });
  const { game, server, player } = session;
  tally(session, 'ever').actions = { catchBoss: 30 };
  await openTasks(session, 'SproutView');
  await game.see('点击任意位置继续');
  game.tap('点击任意位置继续');
  await game.see('(约3.23元)');
  await game.press('king');
  await game.see('完成捕鱼大师可解锁此任务');
  expect(game.texts('NewTaskPop')).not.toContain('领取');
  // Sends the claim directly, because the page offers no button for it: the server has to refuse a
  // locked level by itself.
  Linker('GetTaskAward', { taskId: 701 }).request();
  await game.see('任务未完成，无法领取奖励');

  await game.press('提现');
  await game.press('3元红包');
  await game.see('该奖品已经被小伙伴领完啦');
  await game.press('3元话费');
  const form = game.find('NewTaskDrawInfoPop')!.getScript<NewTaskDrawInfoPop>()!;
  form.phone.string = PHONE;
  await game.press('发送验证码');
  form.code.string = 'wrong';
  await game.press('确认提现');
  await game.see('验证码错误');
  // The server keeps the code it sent to each number, which stands in for reading the text
  // message.
  form.code.string = server.codes[PHONE]!;
  await game.press('确认提现');
  await game.see('(约0.23元)');
  // The second search runs only if the first finds nothing, so this expects neither the withdrawal
  // popup nor the guide, which must not come up again.
  expect(game.find('NewTaskDrawPop') ?? game.find('guide')).toBeUndefined();
  expect(prizesOf(player, server.game.world.now())).toMatchObject([
    { name: '3元话费', receiver: { phone: PHONE } },
  ]);
  expectInSync(session);
});

async function arriveAtBar(server = new RoomServer()) {
  const session = await arriveInRoom(1, { server });
  await session.game.see('捕获5条任意鱼');
  await session.game.step(1);
  return session;
}

test('the newbie bar follows play, claims once by itself or by a tap, and goes on to the next task', async () => {
  const session = await arriveAtBar();
  const { game, player } = session;
  // These shots come while the first task asks for catches. The next task, which counts shots,
  // must still begin at 0/50.
  await play(session, 'shot', 60);
  await play(session, 'catch', 3);
  expect(game.texts('TaskNewbie')).toContain('3/5');
  await play(session, 'catch', 4);
  const coins = player.coins;
  await game.step(5);
  // Seven catches have finished the task of five, but five seconds later the bar has not yet
  // claimed by itself. The next line waits for the claim.
  expect(player.coins).toBe(coins);
  await game.see('发射50发炮弹');
  expect(player.coins).toBe(coins + 1000);
  await game.step(1);
  await game.closePopups();
  expect(game.texts('TaskNewbie')).toEqual(expect.arrayContaining(['0/50', '0.5']));

  await play(session, 'shot', 50);
  // Brings the tap close to the moment of the automatic claim. If both sent a request, the toast
  // about an award already claimed would appear.
  await game.step(5.6);
  game.tap('点击领取奖励');
  await game.see('捕获3条小丑鱼');
  await game.step(1);
  expect(game.texts()).not.toContain('奖励已经领取');
  expectInSync(session);
});

test('the newbie bar misses nothing while it changes tasks', async () => {
  const session = await arriveAtBar();
  const { game, server, account } = session;
  await play(session, 'catch', 5);
  // Grants the award at once and holds back just the reply. The shots fired in that second count
  // for the next task on the server while the bar still shows the old one.
  server.intercept('GetTaskAward', (answer) => {
    const outcome = answer();
    return after(1, () => outcome);
  });
  const { coins } = account;
  await game.press('点击领取奖励', 0.5);
  await play(session, 'shot', 50);
  await game.until(() => account.coins > coins);
  account.cannonLevel += 10;
  await game.see('捕获3条小丑鱼');
});

test('the award of a newbie task shows although the player has left the room before the reply', async () => {
  const session = await arriveAtBar();
  const { game, server, account } = session;
  // The reply takes eight seconds, so the player is in the lobby by then. The award and the task's
  // new status must arrive there all the same.
  server.intercept('GetTaskAward', (answer) => after(8, answer));
  await play(session, 'catch', 5);
  await game.press('点击领取奖励');
  gx.SceneManager.loadScene('HomeScene');
  expect(await watchAwards(session)).toEqual(['X1000']);
  expect(account.taskConfig.getNewbieTaskById(201)).toMatchObject({ taskStatus: 3 });
  expectInSync(session);
});

test('the newbie bar notices that its task was finished while the connection was lost', async () => {
  const server = new RoomServer();
  const session = await arriveAtBar(server);
  // The link is cut before the catches, so no message tells the client about them. The bar offers
  // the claim only if it learns the progress after connecting again.
  server.cut();
  await play(session, 'catch', 5);
  await session.game.press('点击领取奖励');
});

test('a claimed newbie task whose reply was lost gives way to the next one', async () => {
  const session = await arriveAtBar();
  const { game, server } = session;
  await play(session, 'catch', 5);
  // The first claim is granted, but the client hears that it is offline. The handler then removes
  // itself, so the second press reaches the server normally and asks for an award that is already
  // taken.
  server.intercept('GetTaskAward', (answer) => {
    answer();
    server.intercept('GetTaskAward');
    return 'offline';
  });
  await game.press('点击领取奖励');
  await game.press('点击领取奖励');
  await game.see('发射50发炮弹');
});

test('the newbie list opens only the current task, and level 100 brings the remaining awards', async () => {
  const session = await arriveAtBar();
  const { game, server, player } = session;
  await game.press('捕获5条任意鱼');
  expect(game.texts('NewTaskShowPop').filter((text) => text === '前往')).toHaveLength(1);
  await play(session, 'catch', 5);
  await game.press('领取');
  expect(game.find('NewTaskShowPop')).toBeUndefined();
  await game.see('发射50发炮弹');
  expect(newcomerOf(player).newbieProgress).toBe(0);

  // Level 100 sends the remaining awards by mail, and level 150 must not send them again: the list
  // below has to hold exactly one mail.
  for (const level of [100, 150]) server.game.events.emit('cannonUnlocked', { player, level });
  const mails = mailsOf(player, '新手任务奖励');
  expect(mails).toMatchObject([{ attachment: { coin: 6000, cardHF: 80 } }]);
});

test('the newbie list hides while an offer is open, and returns when it closes', async () => {
  const { game, account } = await arriveAtBar();
  await game.press('捕获5条任意鱼');
  for (const offer of ['FirstChargePop', 'ShopPop']) {
    await game.press('一键领取');
    await game.press(`${offer}/close`);
    // The first turn offers the first charge. With a recharge of 6 on the account, the second turn
    // offers the shop.
    account.recharge = 6;
  }
  await game.press('NewTaskShowPop/close');
  expect(game.find('NewTaskShowPop')).toBeUndefined();
});

test('the hundred mission runs from its button through the pack to a prize', async () => {
  const session = await arriveInRoom(2, {
    as: 'veteran',
    // The turnover is one shot short: 49,990 and a stake of 10 make the 50,000 that the popup
    // shows as 5W. The vouchers fall short of the prize until the mission adds its own, and the
    // exchange then uses up the whole stock.
    prepare(player) {
      player.account = { phone: PHONE, password: '', superPassword: '' };
      player.change({ phoneVoucher: 980 });
      missionOf(player).turnover = 49_990;
    },
  });
  const { game, server, player } = session;
  const closeAwards = async () => {
    (await game.until(() => game.find('AwardTipsPop'))).emits(CLOSE);
    await game.step(1);
  };
  // The first row is phone credit, whatever the mall calls it.
  server.intercept('InversionGift', (answer) => {
    const { data } = JSON.parse((answer() as { body: string }).body);
    Object.assign(data.list[0].awardsList[0], { awardsType: 2, propId: undefined });
    return envelope({ code: 200, data });
  });
  await play(session, 'shot', 1);
  await game.press('HundredMissionBtn');
  await game.see('5W/20W');
  await game.press('领 取');
  await game.press('￥30 解锁');
  await payOrder(session);
  expect(game.texts('AwardTipsPop')).toContain('X1');
  await game.closePopups();

  // A mall that does not answer must not keep a player who has paid from their awards.
  server.intercept('InversionGift', () => envelope({ code: 500, message: '商城维护中' }));
  await game.press('HundredMissionBtn');
  await game.press('领 取');
  await closeAwards();
  expect(game.texts('HundredMissionPop')).toContain('100');
  await game.press('兑 奖');
  await game.press('兑 换');
  await game.press('继续兑换');
  game.find('ChangeUserAddr')!.getScript<ChangeUserAddr>()!.userPhone.string = PHONE;
  await game.press('确定');
  await closeAwards();
  await game.see('剩余: 49件');
  expect(prizesOf(player, server.game.world.now())).toMatchObject([{ name: '100元话费' }]);
  expect(player.count('phoneVoucher')).toBe(0);
  expectInSync(session);
});
