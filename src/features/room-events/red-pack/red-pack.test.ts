/*
 * Plays the new player's red packs against a local server: firing up to the goal, drawing, the
 * guide's steps and the final exchange. Each test enters a room with a prepared player, mostly
 * through enter, which also offers a way to fill the progress. Where the order of messages
 * matters, a test delivers them by hand on the link instead of waiting for the server. Prizes are
 * counted in pieces of cardHF, ten of which make one unit in the texts.
 */
import { expect, test, vi } from 'vitest';
import { gx, Popup } from '#framework';
import type { Player } from '#server/kit/player.ts';
import { fire, setLevel } from '#server/room/shooting.ts';
import { redPack } from '#server/tables/red-pack.ts';
import {
  NewPlayerFireDrawMsg,
  NewPlayerFireInfoMsg,
  NewPlayerFireTimesUpdateMsg,
} from '#src/room/messages/index.ts';
import { screenFiles } from '#src/screens.gen.ts';
import { propIds } from '#ui';
import { arriveInRoom, expectInSync, watchAwards } from '../../../../test/session.ts';
import type { NewPlayerRedPackDrawPop } from './NewPlayerRedPackDrawPop.tsx';
import type { NewPlayerRedPackPanel } from './NewPlayerRedPackPanel.tsx';

/**
 * With the first guide step stored as shown, FIRE_TASK_COMPLETE is the next one due, so the guide
 * can run on from there to its end.
 */
const prepare = (player: Player) => {
  player.change({ coin: 400_000 }, { cannonLevel: 100 });
  player.preferences.FIRE_TASK_GUIDE_STEP = 'FIRE_TASK_START';
};

/**
 * Waits for the panel, which arrives some time after the room itself.
 */
async function enter() {
  const session = await arriveInRoom(8, { prepare });
  const { game, server, player } = session;
  const panel = (
    await game.until(() => game.find('NewPlayerRedPackPanel'))
  ).getScript<NewPlayerRedPackPanel>()!;
  const seat = server.game.rooms.seatOf(player)!;
  const fill = async (goal: number) => {
    // Each shot adds the seat's level, so a goal of 500 takes 5 shots at level 100.
    for (let fired = 0; fired < goal; fired += seat.level) fire(seat, 0);
    // The shots are fired on the server directly. A change of 0 coins alters nothing, but its
    // report carries the current balance to the client.
    seat.report(player.change({ coin: 0 }));
    await game.until(() => panel.state === 'Ready');
  };
  return { ...session, panel, seat, fill, link: gx.scene.WSLinkManager };
}

test('the panel comes later if its file could not be loaded at first', async () => {
  // Only the first load fails; later ones reach the real loader again.
  const load = vi.spyOn(screenFiles, 'NewPlayerRedPackPanel').mockRejectedValueOnce(new Error('offline'));
  vi.spyOn(console, 'error').mockReturnValue();
  const { game } = await arriveInRoom(8, { prepare });
  await game.until(() => load.mock.calls.length);
  await game.step(1);
  expect(game.find('NewPlayerRedPackPanel')).toBeUndefined();
  await game.until(() => game.find('NewPlayerRedPackPanel'));
  expect(game.texts('NewPlayerRedPackPanel').join()).toContain('抽红包');
});

test('firing leads through every draw and the guide to the next room', async () => {
  const session = await enter();
  const { game, player, panel, fill } = session;
  for (const goal of redPack.draws) {
    // The prize is random for the test, so it is derived from what the player's balance gained.
    const before = player.count('cardHF');
    await fill(goal);
    await game.press('NewPlayerRedPackPanel');
    game.tap('抽奖');
    await game.step(2);
    // The next state has arrived, but is applied only after the animation.
    game.tap('抽奖');
    await game.until(() => game.find('AwardTipsPop'));
    await game.step(2);
    expect(game.texts('AwardTipsPop').join()).toContain(String((player.count('cardHF') - before) / 10));
    await game.closePopups();
    expectInSync(session);
  }
  // After the last draw the panel no longer offers packs but leads on to the next room, which this
  // player's cannon level doesn't allow yet.
  expect([panel.state, player.preferences.FIRE_TASK_GUIDE_STEP]).toEqual(['Clear', 'FIRE_TASK_CONTINUE']);
  await game.press('NewPlayerRedPackPanel');
  await game.see('炮等级不足，无法进入');
});

test('the shots needed follow the cannon level, and neither old progress nor an early draw counts', async () => {
  const { game, player, panel, seat, link } = await enter();
  setLevel(seat, 50);
  for (let shot = 0; shot < 10; shot++) fire(seat, 0);
  await game.step(0.5);
  // Ten shots at level 50 make 500 of 5000, and the other 4500 take 90 more.
  expect(panel.shotsLabel.string).toContain('>90<');
  // Progress of 50 is behind the 500 already reached and must be ignored. If it counted, level 100
  // would need 50 shots instead of 45.
  link.deliver(NewPlayerFireTimesUpdateMsg, { roomId: 8, curWaterFlow: 50 });
  setLevel(seat, 100);
  await game.step(0.5);
  expect(panel.shotsLabel.string).toContain('>45<');
  // One request names a wrong goal and the other the right one too early. Neither may pay.
  link.send(NewPlayerFireDrawMsg, { needWaterFlow: 500 });
  link.send(NewPlayerFireDrawMsg, { needWaterFlow: 5000 });
  await game.step(0.5);
  expect(player.count('cardHF')).toBe(0);
});

test('an unknown pack shows no prize, and closing during a draw shows the prize at once', async () => {
  const { game, fill, link } = await enter();
  await fill(redPack.draws[0]!);
  await game.press('NewPlayerRedPackPanel');
  link.deliver(NewPlayerFireDrawMsg, { awardId: 99 });
  // Longer than the whole animation of 4.65 seconds, so a prize would have appeared by now.
  await game.step(6);
  expect(game.find('AwardTipsPop')).toBeUndefined();
  await game.press('抽奖');
  await game.press('NewPlayerRedPackPop/close');
  expect(game.find('AwardTipsPop')).toBeDefined();
  await game.closePopups();
  // The response may also come when the popup has closed already.
  link.deliver(NewPlayerFireDrawMsg, { awardId: 1 });
  await game.step(1);
  expect(game.find('AwardTipsPop')).toBeDefined();
});

test('a prize is one of the packs that were shown, although the next ones have come first', async () => {
  const { game, fill, link } = await enter();
  await fill(redPack.draws[0]!);
  await game.press('NewPlayerRedPackPanel');
  // Keeps the request from the server, so that the test alone decides what arrives and in which
  // order.
  link.send = () => {};
  await game.press('抽奖');
  // Reuses awardId 1 with another amount. If the prize were looked up here, its 100 pieces would
  // show as 10 instead of the amount of the pack that was on screen.
  link.deliver(NewPlayerFireInfoMsg, {
    isFinish: 0,
    jumpRoomId: 0,
    endTime: 0,
    curWaterFlow: 0,
    needWaterFlow: 900,
    remainDrawTimes: 1,
    awards: [{ awardId: 1, propId: propIds.cardHF, propNum: 100 }],
  });
  await game.step(0.1);
  link.deliver(NewPlayerFireDrawMsg, { awardId: 1 });
  // The expected amount comes from the table of the first draw's packs.
  expect(await watchAwards({ game })).toEqual([`X${redPack.packs[0]!.pieces / 10}`]);
});

test('the exchange form checks the number, and pays out once after the last draw', async () => {
  const session = await enter();
  const { game, player, account, seat } = session;
  player.account = { phone: '13800000000', password: '', superPassword: '' };
  account.isVisitor = false;
  seat.report(player.change({ cardHF: 600 }));
  await game.step(0.5);
  // Reopens the form only if the last attempt closed it, so the same helper serves refusals and
  // successes.
  const confirm = async (phone: string, toast: string) => {
    if (!game.find('NewPlayerRedPackDrawPop')) {
      Popup('NewPlayerRedPackDrawPop').show();
      await game.press('兑换');
    }
    game.find('NewPlayerRedPackDrawPop')!.getScript<NewPlayerRedPackDrawPop>()!.phoneBox.string = phone;
    await game.press('确定');
    await game.see(toast);
  };
  await confirm('2380000', '请填写正确的手机号');
  await confirm('13800000000', '请先完成新手红包任务');
  // Marks all draws as made on the server's state, which saves playing them.
  Object.assign(player.state.redPack!, { drawsMade: redPack.draws.length });
  await confirm('13800000000', '兑换成功，请到兑奖-兑换记录中查看！');
  await confirm('13800000000', '您已经兑换过了');
  // One payout takes 300 of the 600 pieces; a second would have left none.
  expect(player.count('cardHF')).toBe(300);
  expectInSync(session);
});
