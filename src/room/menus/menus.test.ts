/*
 * Plays a room through a simulated game: taps and touches go in, game time moves only when it is
 * stepped, and the tests read scales, positions, settings and counted shots. `sitDown` enters the
 * room and returns the seat with helpers bound to it. The helpers step the clock themselves, so
 * the time they use counts towards the menus' own closing delays.
 */
import { expect, test, vi } from 'vitest';
import { stage, touches } from '#engine';
import { CLOSE, gx, Prefaber, Sound, Transfer } from '#framework';
import { nobilityOf } from '#server/kit/noble.ts';
import { type Player, propIds } from '#server/kit/player.ts';
import { enterRoom } from '../../../test/room.ts';

const FIELD = { x: 0, y: 100 };
/**
 * Puts the end of the privilege as far off as a safe integer allows, so it cannot run out while a
 * test steps the clock.
 */
const makeNoble = (player: Player) => {
  nobilityOf(player).until = Number.MAX_SAFE_INTEGER;
};

/**
 * `own` and `menu` are read once, after two seconds of play. They belong to this room, so a test
 * that changes rooms has to fetch the new ones.
 */
async function sitDown(prepare?: (player: Player) => void) {
  const room = await enterRoom(undefined, 1, prepare);
  const { game } = room;
  await game.step(2);
  const own = gx.scene.ControlManager.battery!;
  const menu = own.menu!;
  const tap = async (target: Parameters<typeof game.tap>[0], seconds = 0.6) => {
    game.tap(target);
    await game.step(seconds);
  };
  /** The shots of the next second. */
  const countShots = async () => {
    // Spying again on the same method returns the existing spy, so `mockClear` is needed to drop
    // the shots of earlier counts. The spy still calls the real method.
    const shots = vi.spyOn(own, 'sendCannonFireMsg').mockClear();
    await game.step(1);
    return shots.mock.calls.length;
  };
  // The menu must be opened first, as its buttons are scaled to 0 until then. Nothing here checks
  // that auto fire began, so the tests where it must stay off can use this too.
  const startAutoFire = async () => {
    await tap(own.assets.base.node);
    await tap(menu.btnAuto.node);
    await tap(FIELD);
  };
  // Looks up the current scene on each call, and so also works after a change of rooms. A button
  // that is already there is kept.
  const attachTrial = async () => {
    const room = gx.scene.ControlManager.node;
    if (!game.find('AutoTrialButton')) Prefaber('AutoTrialButton').attachTo(room).load();
    return game.until(() => game.find('AutoTrialButton'));
  };
  return { ...room, own, menu, tap, countShots, startAutoFire, attachTrial };
}

test('the seat menu opens on a tap and closes by itself, but not while auto fire is on', async () => {
  const { game, own, menu, tap, countShots, startAutoFire } = await sitDown(makeNoble);
  expect(menu.buttons.scale).toBe(0);
  await tap(own.assets.base.node);
  expect(menu.buttons.scale).toBe(1);
  await game.step(3);
  expect(menu.buttons.scale).toBe(0);

  await startAutoFire();
  await game.step(4);
  expect(await countShots()).toBeGreaterThanOrEqual(4);
  expect(menu.buttons.scale).toBe(1);

  await tap(menu.btnAuto.node);
  // The count takes a second, so the scale is read 1.6 seconds after the tap that stopped the
  // fire. One second later the menu has closed.
  expect([await countShots(), menu.buttons.scale]).toEqual([0, 1]);
  await game.step(1);
  expect(menu.buttons.scale).toBe(0);
});

test('the cannon fires for as long as a finger is on the field, at the point of the last one', async () => {
  const { game, own, countShots } = await sitDown();
  const [first, second] = [FIELD, { x: 300, y: 0 }];
  const log: unknown[] = [];
  // `firePoint` is read before the second of counting starts, because array elements are evaluated
  // in order.
  const note = async () => log.push([own.firePoint, (await countShots()) > 2]);
  touches.start(1, first);
  await game.step(0.5);
  touches.start(2, second);
  await note();
  touches.end(2, second);
  await note();
  // The second finger returns before the first one lifts, to show that lifting an older finger
  // leaves the aim alone.
  touches.start(2, second);
  touches.end(1, first);
  await note();
  touches.end(2, second);
  await note();
  expect(log).toEqual([
    [second, true],
    [first, true],
    [second, true],
    [undefined, false],
  ]);
});

test.each(['LOCKED', 'BROKEN'] as const)('auto fire stops when the seat is %s', async (state) => {
  const { game, own, menu, account, startAutoFire } = await sitDown(makeNoble);
  await startAutoFire();
  expect(menu.btnAuto.isAutoState()).toBe(true);
  if (state === 'BROKEN') account.coins = 0;
  own.setState(state);
  await game.step();
  expect([menu.btnAuto.isAutoState(), own.firePoint]).toEqual([false, undefined]);
});

test('a lock-on stops auto fire, and keeps it off while it runs', async () => {
  const { own, menu, tap, startAutoFire } = await sitDown(makeNoble);
  await startAutoFire();
  own.onUseProp({ propId: propIds.locate, propTime: 10 });
  await tap(FIELD, 3);
  expect(menu.btnAuto.isAutoState()).toBe(false);
  // About 4.8 seconds of the lock-on's 10 have passed when this is done (3 for the tap, 1.8 for
  // the three taps here), so it is still running.
  await startAutoFire();
  expect([Boolean(own.locate), menu.btnAuto.isAutoState()]).toEqual([true, false]);
});

test('without the privilege, auto fire stays off', async () => {
  const { menu, countShots, startAutoFire } = await sitDown();
  await startAutoFire();
  expect([menu.btnAuto.isAutoState(), await countShots()]).toEqual([false, 0]);
});

test('the trial starts auto fire, continues in the next room and ends once', async () => {
  const { game, account, tap, countShots, attachTrial } = await sitDown();
  await tap(await attachTrial());
  await tap('确认');
  await tap(FIELD);
  expect(await countShots()).toBeGreaterThanOrEqual(4);
  // A precision of -1 accepts a difference below 5. The item holds an end time on the server's
  // clock, and about 2.2 seconds have passed since the confirmation.
  expect(Number(gx.GameManager.getItem('AUTO_TRIAL_TIME')) - account.serverTimestamp).toBeCloseTo(898, -1);

  gx.SceneManager.loadScene('HomeScene');
  await game.until(() => stage.scene?.name === 'HomeScene');
  // Moves the end close, so that the trial can run out within the test. It must be stored before
  // the room is entered, where the button picks it up.
  gx.GameManager.setItem('AUTO_TRIAL_TIME', account.serverTimestamp + 20);
  gx.SceneManager.enterGameRoom(1);
  // The seat counts only once the transfer between scenes is over.
  const { menu } = await game.until(() => (Transfer.transfer ? undefined : gx.ControlManager?.battery));
  const button = await attachTrial();
  expect(game.texts(button)).toContainEqual(expect.stringMatching(/^00:00:[12]\d$/));
  menu!.startAutoState();
  expect(menu!.btnAuto.isAutoState()).toBe(true);

  const end = vi.spyOn(gx.PopupManager, 'showVipCardPopAfterTrial');
  // Two seconds more than the 20 that were stored, so the end is certainly passed.
  await game.step(22);
  expect(end).toHaveBeenCalledOnce();
  expect([button.isValid, menu!.btnAuto.isAutoState()]).toEqual([false, false]);
  expect(gx.GameManager.getItem('AUTO_TRIAL_TIME')).toBe('-1');
});

test('the drawer holds the settings and the exit, and closes by itself or on a touch of the field', async () => {
  // With this level the exit opens `GameExitPop`; the default player of the last test gets the
  // phone credit reminder instead.
  const { game, tap } = await sitDown((player) => {
    player.cannonLevel = 50;
  });
  const drawer = gx.scene.ControlManager.drawerMenu!;
  await tap('openBtn');
  await tap('声音', 0.1);
  await tap('高画质', 0.1);
  expect([Sound.getMusicVol(), Sound.getSoundVol()]).toEqual([0, 0]);
  expect(gx.scene.FishManager.fishLayer.isQualityMode).toBe(false);
  expect(gx.GameManager.getLocalStorage('IS_QUALITY_MODE')).toBe('false');
  // The tray is still out 4.1 seconds after the last tap, and back at 0 by 5.6.
  await game.step(4);
  expect(drawer.tray.x).toBe(-270);
  await game.step(1.5);
  expect(drawer.tray.x).toBe(0);

  await tap('openBtn');
  // Only 0.6 seconds pass here, too few for the drawer to close by itself, so the touch must have
  // done it.
  await tap(FIELD);
  expect(drawer.tray.x).toBe(0);

  await tap('openBtn');
  await tap('退出');
  game.find('GameExitPop')!.emits(CLOSE, true);
  await game.until(() => stage.scene?.name === 'HomeScene');
});

test("a newcomer is reminded of their phone credit, and leaves only through the reminder's exit button", async () => {
  const { game } = await sitDown();
  const drawer = gx.scene.ControlManager.drawerMenu!;
  drawer.onBackHomeScene();
  await game.press('继续赚话费');
  expect([stage.scene?.name, game.find('HFExitGamePop')]).toEqual(['GameScene', undefined]);
  drawer.onBackHomeScene();
  await game.press('直接退出');
  await game.until(() => stage.scene?.name === 'HomeScene');
});
