/*
 * Plays the pirate feature through the game's own buttons and messages against a server in the
 * same process. arrive enters the room with a known number of gems, callBoat confirms a summons
 * under a fixed draw, and each test then advances the game in steps and compares it with the
 * server's player. The steps matter, since many values reach the screen only after an animation.
 */
import { expect, test, vi } from 'vitest';
import { gx, type ScriptOf } from '#framework';
import { wheelsOf } from '#server/features/pirates/wheel.ts';
import { Player } from '#server/kit/player.ts';
import { hit } from '#server/room/shooting.ts';
import {
  BulletHitFishMsg,
  PirateCallBoatMsg,
  PirateTurntableConfigMsg,
  PirateTurntableEventDropMsg,
} from '#src/room/messages/index.ts';
import { PrizeRing } from '#ui';
import { catchFish, summon, withLuck } from '../../../../test/catching.ts';
import { loseFile } from '../../../../test/lost-file.ts';
import { arriveInRoom, expectInSync, type Session } from '../../../../test/session.ts';

async function arrive(gems: number, prepare?: (player: Player) => void) {
  const session = await arriveInRoom(6, {
    as: 'veteran',
    prepare(player) {
      // change adds to the count, so the wanted total is passed as a difference.
      player.change({ pirateStone: gems - player.count('pirateStone') });
      prepare?.(player);
    },
  });
  const panel = await session.game.until(() => gx.ControlManager?.menuLayer?.operationManager?.pirateCollect);
  // The panel exists before its config has arrived, and the tests read both.
  await session.game.until(() => panel.config);
  return { ...session, panel, seat: session.server.game.rooms.seatOf(session.player)! };
}

/** Fixes the server's random numbers while the player does something. */
async function lucky({ server }: Session, random: number, action: () => Promise<unknown>) {
  // The draw is fixed for the length of the action only, so the server's later draws are free
  // again.
  const spy = vi.spyOn(server.game.world, 'random').mockReturnValue(random);
  await action();
  spy.mockRestore();
}

/**
 * Opens the confirmation and accepts it. The step of one second lies inside lucky, so that the
 * server handles the summons while its draw is still fixed.
 */
async function callBoat(session: Session, random: number) {
  await session.game.press('召唤');
  await session.game.see('取消');
  const { btnOK } = session.game.find('ToastDialogPop')!.getScript<ScriptOf<'ToastDialogPop'>>()!;
  await lucky(session, random, async () => {
    btnOK.press();
    await session.game.step(1);
  });
}

test('a pirate drops gems and points, and the gems summon a boat that pays once', async () => {
  const session = await arrive(9);
  const { game, panel, player, seat } = session;
  // Nine gems are one short of the cheapest boat: level -1 stands for none, and the button is off.
  expect([panel.canCalledBoatLv, panel.callBtn.disabled]).toEqual([-1, true]);
  await catchFish(session, await summon(session, 'fish_haidao1'));
  // The server has already paid the drop, but the panel keeps the old count until the gems have
  // flown in.
  expect(panel.config!.seaGem).toBe(9);
  await game.step(3);
  expect([panel.config!.seaGem, panel.callBtn.disabled]).toEqual([player.count('pirateStone'), false]);
  // The levels count from 0 here. 29 gems still allow only the first boat, and 30 are enough for
  // the second.
  for (const [gems, level] of [
    [10, 0],
    [29, 0],
    [30, 1],
    [500, 2],
  ] as const) {
    seat.report(player.change({ pirateStone: gems - player.count('pirateStone') }));
    await game.step(1);
    expect(panel.canCalledBoatLv).toBe(level);
  }

  // 500 - 460 leaves 40 gems, enough for the second boat. It costs 30, so 10 remain.
  seat.report(player.change({ pirateStone: -460 }));
  await game.step(1);
  await callBoat(session, 0);
  expect([panel.config!.seaGem, panel.callBtn.disabled]).toEqual([10, true]);
  // A hit's total arrives during the animation, and includes the boat's coins.
  await catchFish(session, await summon(session, 'fish_haigui'));
  // Those 10 gems would pay for a first boat, so it is the boat on show that keeps the button off
  // until now.
  await game.until(() => !panel.callBtn.disabled, 20);
  await game.step(2);
  expectInSync(session);

  panel.onNodeClick();
  await game.press('积分排行');
  await game.see('我的排名');
  // The points earned above must have put the player on the list.
  expect(game.texts('own')).not.toContain('未上榜');
});

// The lowest draw and one close to 1 reach the two ends of the wheel, slots 0 and 7.
test.each([
  [0, 0],
  [0.99, 7],
])('the wheel of a boat, with a draw of %f, stops on slot %i and pays', async (random, slot) => {
  const session = await arrive(60);
  const { game, panel } = session;
  // This first draw of 0.2 decides that the boat brings a wheel; the second, below, picks the
  // slot.
  await callBoat(session, 0.2);
  const wheel = await game.until(() => game.find('PirateLuckDraw'), 20);
  await lucky(session, random, () => game.press('开始'));
  const [ring] = wheel.getComponentsBelow(PrizeRing);
  await game.until(() => !ring!.isSpinning);
  expect(ring!.index).toBe(slot);
  // The wheel's prize is compared only after the boat has left and the credits have settled.
  await game.until(() => !panel.isShowingBoat, 20);
  await game.step(1);
  expectInSync(session);
});

// The wheel is put on the server before the player enters, as if left from an earlier visit, and
// must open without a summons.
test('an unspun wheel comes back, ignores others’ results, and can be closed after a refusal', async () => {
  const session = await arrive(0, (player) => wheelsOf(player).push({ level: 1, coins: 10_000 }));
  const { game, player } = session;
  const wheel = await game.until(() => game.find('PirateLuckDraw'));
  const propInfo = [{ propId: 2, propNum: 5000 }];
  // The result names player -7, so this player's ring must not start.
  gx.scene.WSLinkManager.deliver(PirateTurntableEventDropMsg, {
    playerId: -7,
    place: 3,
    rewardIndex: 2,
    propInfo,
  });
  expect(wheel.getComponentsBelow(PrizeRing)[0]!.isSpinning).toBe(false);
  // With the wheel gone from the server, the spin is refused, and giving up has to close the popup
  // all the same.
  wheelsOf(player).pop();
  await game.press('开始');
  await game.press('giveUp');
  expect(wheel.isValid).toBe(false);
  expectInSync(session);
});

// Both offers arrive while the popup's file is held back, so each finds no open wheel. Once the
// file is there, three more seconds give a second wheel time to show up.
test('a wheel that is offered again while its file is late opens only once', async () => {
  const { game } = await arrive(0);
  const bringBack = loseFile('PirateLuckDraw');
  const turntableRewardConfig = [{ propId: 2, propNum: 5000, rewardId: 1, rewardLv: 1 }];
  for (let offer = 0; offer < 2; offer++) {
    gx.scene.WSLinkManager.deliver(PirateTurntableConfigMsg, { coinNumber: 100, turntableRewardConfig });
    await game.step(1);
  }
  bringBack();
  await game.until(() => game.find('PirateLuckDraw'));
  await game.step(3);
  expect(gx.scene.AwardManager.node.children.filter(({ name }) => name === 'PirateLuckDraw')).toHaveLength(1);
});

test('a treasure box spills coins on hits, and pays the rest when it breaks', async () => {
  const session = await arrive(120);
  const { game, panel, player, seat } = session;
  await callBoat(session, 0.99);
  // The box swims only after the boat's stay of 13 seconds, so 14 are needed.
  await game.step(14);
  const box = gx.scene.FishManager.getFishByName('fish_baoxiang')[0]!;
  expect([game.texts(box.node), panel.callBtn.disabled]).toEqual([['100000'], true]);
  const gains: number[] = [];
  gx.scene.WSLinkManager.on(BulletHitFishMsg, ({ gainCoins }) => gains.push(gainCoins), panel);
  seat.shoot();
  // A hit with luck 0.1 spills 4000 coins without breaking the box, which leaves 96000 on it.
  withLuck(session, 0.1, () => hit(seat, { fishId: box.data!.id, fishOrder: 0, level: seat.level }));
  await game.step(0.5);
  expect([game.texts(box.node), session.account.coins]).toEqual([['96000'], player.coins]);
  // However lucky, a robot neither breaks it nor gets any of its coins.
  const robot = seat.table.join(new Player(-7, 0), seat.level);
  robot.earn(seat.level);
  robot.shoot();
  withLuck(session, 0, () => hit(robot, { fishId: box.data!.id, fishOrder: 0, level: robot.level }));
  await catchFish(session, box);
  // In order: the spill, nothing for the robot's hit, then the remaining 96000 together with 150
  // times the level for the catch.
  expect(gains).toEqual([4000, 0, 96_000 + 150 * seat.level]);
  await game.until(() => !panel.callBtn.disabled);
  expectInSync(session);
});

test("a refusal frees the button; another player's boat pays nothing, and leaves its box after 13 s", async () => {
  const session = await arrive(10);
  const { game, panel, player, seat } = session;
  // Only the server's count drops. The client still believes in 10 gems and leaves the button on,
  // which is how the summons gets as far as a refusal.
  player.change({ pirateStone: -10 });
  await callBoat(session, 0);
  expect(panel.callBtn.disabled).toBe(false);
  // Gives the gems back, so that both sides agree again in the final comparison.
  player.change({ pirateStone: 10 });

  const spawn = seat.table.sea.spawn('fish_baoxiang', 0);
  const propInfo = [{ propId: 2, propNum: 5000 }];
  seat.send(PirateCallBoatMsg, { ...spawn, userId: -7, place: 3, boatLevel: 3, eventId: 2, propInfo });
  const boxes = () => gx.scene.FishManager.getFishByName('fish_baoxiang').length;
  // At 12 seconds the other player's boat is still there, without a box, and leaves this player's
  // button on. Two more seconds pass the limit of 13: the box appears and the button goes off.
  await game.step(12);
  expect([boxes(), panel.callBtn.disabled]).toEqual([0, false]);
  await game.step(2);
  expect([boxes(), panel.callBtn.disabled]).toEqual([1, true]);
  expectInSync(session);
});

test('the treasure tab is pointed out once, draws once per press, and cores expire overnight', async () => {
  const session = await arrive(0, (player) => Object.assign(player.preferences, { PIRATE_BOX_GUIDE: 1 }));
  const { game, panel, player, server } = session;
  panel.onNodeClick();
  await game.see('用海盗核心赢取大额话费');
  expect(gx.GameManager.getItem('PIRATE_BOX_GUIDE')).toBe('2');
  await game.press('海盗宝藏');
  await lucky(session, 0.5, () => game.press('开始抽奖'));
  // This tap falls into the running draw. Had it been accepted, fewer than 990 cores would be
  // left.
  game.tap('开始抽奖');
  await game.until(() => game.find('AwardTipsPop'), 15);
  const box = game.find('PirateInfoPop')!.getScript<ScriptOf<'PirateInfoPop'>>()!.box!;
  expect([box.counter.showNum, player.count('pirateScore')]).toEqual([5000, 990]);
  expectInSync(session);

  // The client's page stays open over the change of day, so its press meets an empty count on the
  // server and must end with the lock released.
  server.advanceDays(1);
  box.onDrawBtnClick();
  await game.see('海盗核心不足');
  expect([box.isDrawing, player.count('pirateScore')]).toEqual([false, 0]);
});
