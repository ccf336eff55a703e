/*
 * Plays the tutorial against a simulated server and checks both ends: what the client shows, and
 * what the player's record on the server holds. begin logs a player in at a chosen step and waits
 * until that step runs; a test then presses, taps or sends messages, lets game time pass and
 * compares. arriveIn follows the way out of the tutorial into the next scene. TutorialServer
 * stands between the two ends, where it notes the reported steps and can drop one kind of message.
 */
import { expect, test, vi } from 'vitest';
import { bus, GAME_HIDE, GAME_SHOW, KEY_UP, type Socket, stage, touches } from '#engine';
import { type AnyMessage, type EndpointKey, gx, Sound, Transfer } from '#framework';
import { TUTORIAL_FINISHED } from '#server/kit/player.ts';
import { tutorial } from '#server/tables/tutorial.ts';
import { middleOf } from '#src/dev/handle.ts';
import { messageIdOf, readFrame } from '#src/framework/wire/frame.ts';
import type { Game } from '../../../test/play.ts';
import { RoomServer } from '../../../test/room.ts';
import { expectInSync, logIn, type Session, type SessionOptions } from '../../../test/session.ts';
import type { GuideScene } from './GuideScene.tsx';
import { GuideBulletFireMsg, GuideCannonUpgradeMsg, GuideStepOrderMsg } from './messages.ts';

/** Records the reported step numbers, and can ignore a kind of message. */
class TutorialServer extends RoomServer {
  orders: number[] = [];
  /**
   * A message of this kind is dropped before the server handles it, so the client gets no response
   * to it.
   */
  ignores?: AnyMessage;

  override accept(url: string, client: Socket) {
    // This must run first, because it sets the handler that is wrapped below.
    super.accept(url, client);
    if (!url.includes('/ws/room')) return;
    const { onmessage } = client;
    client.onmessage = (frame) => {
      const id = messageIdOf(frame);
      // A report is noted even if it is then dropped, so orders tells what the client sent, not
      // what the server accepted.
      if (id === GuideStepOrderMsg.id) this.orders.push(readFrame(GuideStepOrderMsg, 'send', frame).order);
      if (id !== this.ignores?.id) onmessage?.(frame);
    };
  }
}

/**
 * Outside the tutorial's scene and between two steps these give undefined instead of failing, so
 * that waits can poll them.
 */
const guide = () => stage.scene?.getScript<GuideScene>()?.guide;
const stepName = () => guide()?.currStep?.stepName;
const isMarkedFinished = () => gx.GameManager.getLocalStorage('GUIDE_SCENE_FINISH') === 'true';

async function begin(step = 0, options: SessionOptions = {}) {
  const server = new TutorialServer();
  const session = await logIn({
    tutorial: true,
    server,
    ...options,
    prepare(player) {
      player.guideStep = step;
      // The test's own preparation runs last and can overrule the step set above.
      options.prepare?.(player);
    },
  });
  // A step has to run and the transition has to be over before a test can use the screen.
  await session.game.until(() => stepName() && !Transfer.transfer);
  await session.game.step(1);
  return { ...session, server };
}

/** Takes the gift, and waits for the scene after the tutorial. */
async function arriveIn(scene: string, game: Game) {
  // At most 40 rounds are played. A scene that doesn't come is then reported by the check of its
  // name.
  for (let round = 0; round < 40 && stage.scene?.name === 'GuideScene'; round++) {
    await game.step(1);
    // The scene may have changed during the second just played, and popups of the next scene must
    // stay open.
    if (stage.scene?.name === 'GuideScene') await game.closePopups({ except: 'NewPlayerSailPackagePop' });
  }
  await game.until(() => !Transfer.transfer);
  expect(stage.scene?.name).toBe(scene);
}

async function catchShark({ game }: Session) {
  await game.until(() => game.find('GuideLocateTips'));
  await game.press('locate');
  await game.see('点击下一步>>');
}

test('a new player shoots, upgrades, locks on, and ends in a real room with all that they won', async () => {
  const { playSound } = Sound;
  // Takes away exactly as many jewels as the player has, so they start with none.
  const session = await begin(0, { prepare: (player) => player.change({ jewel: -player.count('jewel') }) });
  const { game, server, player, account } = session;
  await game.press('GuideActor/shadow');
  await game.see('点击或者长按屏幕任意位置即可开炮');
  // The lock-on is still refused in this step, and the tip must have the prop's name filled in.
  await game.press('locate', 0.3);
  expect(game.texts().join()).toContain('[锁定]道具还未准备好');
  for (let shot = 0; shot < 5; shot++) {
    // The last of these checks comes after four shots, so the plate must not appear before the
    // fifth.
    expect(game.find('GuideGainCoinsTips')).toBeUndefined();
    game.tap({ x: -300, y: 100 });
    await game.step(0.4);
  }
  expect(game.find('GuideGainCoinsTips')).toBeDefined();

  await game.see('点击升级炮台');
  await game.press('statePanel', 0);
  // The second tap on the panel must not buy another level: the player goes from 10 to 20 and
  // stays there.
  game.tap('statePanel');
  await game.until(() => stepName() === 'GuideStepLocate');
  expect([player.cannonLevel, account.cannonLevel, gx.CannonManager?.own?.level]).toEqual([20, 20, 20]);

  const { coins } = player;
  await catchShark(session);
  expect(player.coins).toBeGreaterThan(coins + 2000);
  expect(player.count('locate')).toBe(10);
  await game.press('GuideActor/shadow');
  await arriveIn('GameScene', game);
  // A finished step reports the number of the next one, and -1 reports the end.
  expect([server.orders, player.guideStep]).toEqual([[1, 2, 3, -1], TUTORIAL_FINISHED]);
  expect([account.isThreeDaySign, isMarkedFinished()]).toEqual([true, false]);
  // The tutorial replaces this function while it runs, and must put back the very same one.
  expect(Sound.playSound).toBe(playSound);
  expectInSync(session);
});

test.each([0, 1, 2, 3])('a skip in step %i reports the end once and leaves nothing behind', async (step) => {
  const { game, server } = await begin(step);
  // At this point the shark is held, with caught and stopped both set. The skip has to release it,
  // which the check of the fishes below covers.
  if (step === 3) await game.until(() => game.find('GuideLocateTips'));
  await game.press('guideSkipBtn', 0);
  // A second request to end must have no effect: a single -1 is expected.
  guide()!.skipAllGuide();
  expect(guide()!.node.children.filter(({ active }) => active)).toEqual([]);
  expect(gx.scene.FishManager.fishLayer.fishes.filter((fish) => fish.caught || fish.stopped)).toEqual([]);
  await arriveIn('GameScene', game);
  expect(server.orders).toEqual([-1]);
});

test('a skip between two steps starts no further step, and the back key offers it', async () => {
  const { game, server } = await begin();
  bus.emits(KEY_UP, 'Escape');
  await game.see('跳过引导');
  await game.step(1);
  // This finishes the greeting and sends report 1. The tap on the skip dialog follows before any
  // more game time passes.
  guide()!.skipGuide();
  game.tap('跳过引导');
  await game.until(() => server.orders.length === 2);
  // A response to report 1 that arrives late must not start the shooting step during these frames.
  for (let frame = 0; frame < 30; frame++) {
    await game.step();
    expect(stepName()).toBeUndefined();
  }
  await arriveIn('GameScene', game);
  expect(server.orders).toEqual([1, -1]);
});

test('after a reload the upgrade is not sold again, and the shark is not paid again', async () => {
  const first = await begin(2);
  await first.game.press('statePanel');
  await catchShark(first);
  const { player } = first;
  const { coins } = player;
  // The same server and player are used again from step 2, so the server still knows of the first
  // upgrade and catch.
  const again = await begin(2, { server: first.server, player });
  await again.game.press('statePanel');
  await catchShark(again);
  expect(player.cannonLevel).toBe(20);
  // A paid shark brings more than 2000, as the first test checks, so a gain below 500 shows that
  // this one wasn't paid.
  expect(player.coins).toBeLessThan(coins + 500);
});

test('a long press uses the free lock-on once, also without any of the player’s own', async () => {
  const { game, player } = await begin(3, {
    prepare: (it) => it.change({ locate: -it.count('locate') }),
  });
  const { propButtons } = gx.scene.ControlManager.battery!;
  await game.until(() => game.find('GuideLocateTips'));
  const point = middleOf(propButtons!.node.find('locate')!);
  touches.start(1, point);
  // The touch lasts long enough to count as a hold, which would otherwise switch on auto-use.
  await game.step(2.2);
  touches.end(1, point);
  expect(propButtons!.propButtons.some(({ autoUse }) => autoUse)).toBe(false);
  await game.see('点击下一步>>');
  expect(player.count('locate')).toBe(0);
});

test('a shark that has passed while the game was hidden comes again', async () => {
  const session = await begin(3);
  bus.emits(GAME_HIDE);
  // Nine seconds bring the shark past the age of 8, the latest at which the step stops it, so
  // another one has to come.
  session.game.world.advance(9000);
  bus.emits(GAME_SHOW);
  await catchShark(session);
});

test('without responses to the step reports the tutorial goes on, and a skip leads into a room', async () => {
  const { game, server } = await begin();
  server.ignores = GuideStepOrderMsg;
  await game.until(() => stepName() === 'GuideStepShotFish');
  await game.press('guideSkipBtn');
  await arriveIn('GameScene', game);
  // The server didn't confirm the end, so the device has to remember it.
  expect(isMarkedFinished()).toBe(true);
});

test('an upgrade without a response is passed over without a celebration', async () => {
  const { game, server, account } = await begin(2);
  server.ignores = GuideCannonUpgradeMsg;
  await game.press('statePanel');
  await game.until(() => stepName() === 'GuideStepLocate');
  // The step ended by its timeout, so the level is still 10 and the unlock of 20 still lies ahead.
  expect([account.cannonLevel, account.cannonConfig.getNextLockConfig()?.grade]).toEqual([10, 20]);
});

// The gift may fail and a room still opens, but without the address of a room the player lands in
// the lobby.
test.each<[EndpointKey, string]>([
  ['GetThreeDaysGift', 'GameScene'],
  ['GetWebSocketUrl', 'HomeScene'],
])('when %s fails at the end, the player arrives in %s', async (endpoint, scene) => {
  const { game, server } = await begin();
  server.intercept(endpoint, () => 'timeout');
  await game.press('guideSkipBtn');
  await arriveIn(scene, game);
});

test('after a minute in another tab the tutorial goes on', async () => {
  const { game, player } = await begin(2);
  bus.emits(GAME_HIDE);
  // The absence must be long enough to lose the connection, which the next check confirms before
  // the player returns.
  game.world.advance(70_000);
  expect(gx.scene.WSLinkManager.connected).toBe(false);
  bus.emits(GAME_SHOW);
  await game.press('statePanel');
  await game.until(() => stepName() === 'GuideStepLocate');
  expect([player.cannonLevel, player.guideStep]).toEqual([20, 3]);
});

test('a report that was lost with the connection is sent again', async () => {
  const { game, server, player } = await begin();
  // The connection is cut before the greeting ends, so report 1 has no open socket to go through.
  server.cut();
  await game.press('GuideActor/shadow');
  await game.until(() => player.guideStep === 1);
  await game.until(() => stepName() === 'GuideStepShotFish');
});

test('while the server is out of reach the player can try again or leave, and keeps the tutorial', async () => {
  const { game, server, player } = await begin(0);
  const loseServer = async () => {
    // The server must be out of reach before the cut, or the client could simply reconnect. It is
    // back before the player chooses, so that trying again can succeed.
    server.isOutOfReach = true;
    server.cut();
    await game.see('您与系统失去了联系，请稍后再试！');
    server.isOutOfReach = false;
  };
  // Just the server's record moves to step 2, so trying again must take the step from there and
  // not from the greeting that was running.
  player.guideStep = 2;
  await loseServer();
  await game.press('再试一下');
  await game.until(() => stepName() === 'GuideStepCannon' && !Transfer.transfer);
  await loseServer();
  await game.press('直接退出');
  await arriveIn('HomeScene', game);
  expect([isMarkedFinished(), player.guideStep]).toEqual([false, 2]);
});

test('without the fish values the player can try again', async () => {
  const server = new TutorialServer();
  server.intercept('GetFishConfig', () => 'offline');
  const { game } = await logIn({ tutorial: true, server });
  await game.until(() => game.texts().includes('再试一下'));
  // Without a handler the endpoint answers as usual again.
  server.intercept('GetFishConfig');
  await game.press('再试一下');
  await game.until(() => stepName() === 'GuideStepWelcome');
});

test('five idle minutes lead to the lobby and end the tutorial on this device', async () => {
  const { game } = await begin(1);
  // One second short of the five minutes, so the message comes almost at once.
  gx.scene.ControlManager.sendPeriod = 299;
  await game.see('您已经5分钟没有秀操作，休息一下吧！');
  await game.press('确认');
  await arriveIn('HomeScene', game);
  expect([isMarkedFinished(), gx.GameManager.getItem('GUIDE_STEP')]).toEqual([true, 'EXCHANGE_GIFT']);
});

test('the server ignores a foreign token, a step back, an unknown fish and a level that is not unlocked', async () => {
  const { game, server, player } = await begin(2);
  const link = gx.scene.WSLinkManager;
  const token = server.tokenOf(player);
  const { coins } = player;
  link.send(GuideStepOrderMsg, { order: -1, token: 'forged' });
  link.send(GuideStepOrderMsg, { order: 1, token });
  // The player's level is 10. The pairs are a fish the tutorial doesn't have, a level that is too
  // high, and a negative level.
  for (const [fishConfigId, level] of [
    [1, 10],
    [36, 20],
    [36, -10],
  ]) {
    link.send(GuideBulletFireMsg, { fishConfigId, fishId: 1, level, token });
  }
  await game.step(1);
  expect([player.guideStep, player.coins]).toEqual([2, coins]);
});

test('further sharks yield no profit, whatever the levels of their hits', async () => {
  const { game, server, player } = await begin(3);
  const token = server.tokenOf(player);
  async function catchOne(fishId: number) {
    // All hits but the last have level 1, and the last has the player's own level. If the last hit
    // alone set the pay, the cheap ones would make a profit.
    for (const level of [...Array(tutorial.sharkHits - 1).fill(1), player.cannonLevel])
      gx.scene.WSLinkManager.send(GuideBulletFireMsg, { fishConfigId: 25, fishId, level, token });
    await game.step(1);
  }
  const before = player.coins;
  await catchOne(1001);
  const { coins } = player;
  expect(coins).toBeGreaterThan(before);
  await catchOne(1002);
  // The coins must match exactly, so the second catch brings nothing beyond what its hits cost.
  expect(player.coins).toBe(coins);
});

test('the captain greets the player once the loading screen has gone', async () => {
  // The replaced hide does nothing, so the loading screen stays while the arguments of the calls
  // are recorded.
  const hide = vi.spyOn(Transfer, 'hide').mockReturnValue();
  const { game } = await logIn({ tutorial: true, server: new TutorialServer() });
  // The second argument is the callback for when the screen has gone, and not all calls need to
  // have one.
  const uncover = await game.until(() => hide.mock.calls.map(([, onHide]) => onHide).find(Boolean));
  await game.step(1);
  hide.mockRestore();
  // A second has passed under the loading screen, and the greeting must not have begun.
  expect(stepName()).toBeUndefined();
  Transfer.hide(false, uncover);
  expect(stepName()).toBe('GuideStepWelcome');
});
