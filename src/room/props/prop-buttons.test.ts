/*
 * Plays sessions against a server whose player the tests can change directly, and checks the row
 * of prop buttons: which ones show, which cool down, and what a tap or a hold costs. `sitWith`
 * seats the player with given counts and returns helpers that press the buttons and read their
 * state. The tests step the game's time by hand, so the waits are chosen to fall before or after
 * the end of a prop or cool-down.
 */
import { expect, test, vi } from 'vitest';
import { bus, GAME_HIDE, GAME_SHOW, touches } from '#engine';
import { gx } from '#framework';
import type { Items } from '#server/kit/player.ts';
import { middleOf } from '#src/dev/handle.ts';
import { Angler } from '../../../test/angler.ts';
import { arriveInRoom, expectInSync } from '../../../test/session.ts';
import { CannonPropMsg } from '../messages/cannons.ts';

/** A player who isn't a VIP sits down with exactly these counts. */
async function sitWith(items: Items, cannonLevel = 50) {
  // `change` takes differences, so the present count is subtracted: a player who has 10 and should
  // have 2 gets -8. Items that aren't named keep their counts.
  const session = await arriveInRoom(1, {
    prepare: (player) => {
      const counts = Object.entries(items) as [keyof Items, number][];
      player.change(Object.fromEntries(counts.map(([name, n]) => [name, n - player.count(name)])), {
        cannonLevel,
      });
    },
  });
  const { game } = session;
  const own = gx.scene.ControlManager.battery!;
  // Without shots no fish drops a prop, or a drill that ends the running one.
  own.cannon.fire = () => undefined;
  const row = own.propButtons!;
  const button = (name: string) => row.propButtons.find(({ propName }) => propName === name)!;
  return {
    ...session,
    own,
    row,
    button,
    tap: (name: string) => game.press(button(name).node),
    async hold(name: string) {
      const point = middleOf(button(name).node);
      touches.start(1, point);
      // Longer than the two seconds after which a button emits its hold event.
      await game.step(2.2);
      touches.end(1, point);
    },
    // Leaves out hidden buttons, whereas `button` finds them too.
    shown: () => row.propButtons.filter(({ node }) => node.active).map(({ propName }) => propName),
    cooling: () => row.propButtons.filter((each) => each.isCooling()).map(({ propName }) => propName),
  };
}

test('a free prop replaces its paid kind, and blocks the other lock-type props while it runs', async () => {
  const session = await sitWith({ crazyFree: 1, cloneFree: 0 }, 10);
  const { game, own, row, button, tap, shown, cooling } = session;
  expect(shown()).toEqual(['locate', 'freeze', 'crazyFree', 'clone']);
  expect(row.propButtons.filter(({ isLocked, node }) => isLocked && node.active)).toHaveLength(2);
  // Records touches that reach the seat. The list must stay empty, or tapping a button would also
  // aim or shoot.
  const fire = vi.spyOn(own, 'onTouchStart');
  const placeOf = (name: string) => middleOf(button(name).node).x;
  const places = [placeOf('crazyFree'), placeOf('clone')];
  await tap('crazyFree');
  expect([own.costRate, shown()]).toEqual([2, ['locate', 'freeze', 'crazy', 'clone']]);
  // The paid kind takes over the free one's place, so the row doesn't shift under the player's
  // finger.
  expect([placeOf('crazy'), placeOf('clone')]).toEqual(places);
  await tap('locate');
  expect(game.texts().join()).not.toContain('稍后再试');
  await game.step(4);
  await tap('locate');
  await game.see('您正在使用[免费狂暴]道具，稍后再试...');
  await game.until(() => !own.locate);
  await game.step(3);
  // The refused taps used up nothing, so the count of locks is still 10.
  expect([cooling(), button('locate').countLabel.string, fire.mock.calls]).toEqual([[], '10', []]);
  expectInSync(session);
});

test('auto-use continues until the props run out, and spends no diamonds', async () => {
  const { game, own, player, button, hold, cooling } = await sitWith({ locate: 2 });
  // A payment in diamonds would show among these calls as a negative `jewel`.
  const pay = vi.spyOn(player, 'change');
  await hold('locate');
  await game.see('正在自动使用[锁定]道具');
  await game.step(25);
  // The first lock has run out by now, and the second, which took the count from 1 to 0, is still
  // running.
  expect([own.locate?.prop.propName, player.count('locate')]).toEqual(['locate', 0]);
  await game.see('数量不足，停止自动使用[锁定]');
  expect([cooling(), button('locate').autoUse, button('locate').iconJewel.active]).toEqual([[], false, true]);
  expect(pay.mock.calls.filter(([{ jewel = 0 }]) => jewel < 0)).toEqual([]);
});

test('auto-use waits while nobody looks on, and goes on afterwards', async () => {
  const { game, own, player, hold } = await sitWith({ locate: 9 });
  await hold('locate');
  await game.step(1);
  expect(player.count('locate')).toBe(8);
  bus.emits(GAME_HIDE);
  // Long enough for the running lock to end. If auto-use went on in the background, the count
  // would fall below 8.
  game.world.advance(40_000);
  expect([player.count('locate'), own.locate?.prop.propName]).toEqual([8, undefined]);
  bus.emits(GAME_SHOW);
  await game.step(1);
  expect([player.count('locate'), own.locate?.prop.propName]).toEqual([7, 'locate']);
});

test('an auto-use that the server refuses frees the buttons', async () => {
  const { game, own, player, button, hold, cooling } = await sitWith({ locate: 2 });
  await hold('locate');
  await game.step(18);
  // Taken away while the first lock still runs, so that the next automatic use finds neither a
  // prop nor diamonds to pay with.
  player.change({ locate: -player.count('locate'), jewel: -player.count('jewel') });
  await game.until(() => !own.locate);
  await game.step(5.1);
  expect([cooling(), button('locate').autoUse]).toEqual([[], false]);
});

test('a missing prop costs diamonds after a confirmation that can be switched off', async () => {
  const session = await sitWith({ freeze: 0, jewel: 5 });
  const { game, player, tap, cooling } = session;
  // Replaced by a stub, so that the shop doesn't open over the game and its calls can be counted.
  const shop = vi.spyOn(gx.PopupManager, 'showShopPop').mockReturnValue();
  await tap('freeze');
  await game.see('使用[冰冻]将消耗2钻石');
  await game.press('取消');
  expect(player.count('jewel')).toBe(5);
  await tap('freeze');
  await game.press('不再进行提示');
  await game.press('确认');
  // A freeze costs 2 diamonds: the confirmed one leaves 3, and the tap that ends the first round
  // leaves 1 without asking again. The tap that ends the second round can't be paid for and opens
  // the shop.
  for (const jewels of [3, 1]) {
    expect([player.count('jewel'), cooling()]).toEqual([jewels, ['freeze']]);
    await game.step(10);
    await tap('freeze');
  }
  expect(shop).toHaveBeenCalledOnce();
  expectInSync(session);
});

test("anybody's freeze starts the player's cool-down, five seconds longer for each other player", async () => {
  const { game, server, row, tap, hold, cooling } = await sitWith({});
  // With three players seated, the cool-down grows by 5 * (3 - 1) = 10 seconds. After 11 seconds
  // the ice is therefore gone while the button still cools.
  const others = [new Angler(server).enter(1), new Angler(server).enter(1)];
  others[0]!.player.cannonLevel = 50;
  await game.step(2);
  others[0]!.send(CannonPropMsg, { propId: 12 });
  await game.step(11);
  expect([gx.scene.FishManager.fishLayer.isFreeze, cooling()]).toEqual([false, ['freeze']]);
  await tap('freeze');
  await game.see('[冰冻]道具正在冷却，稍后再试...');
  await hold('freeze');
  await game.see('冰冻道具不支持自动使用');
  // Together with the 11 seconds before and the 2.2 of the hold, this outlasts the lengthened
  // cool-down.
  await game.step(6);
  expect(cooling()).toEqual([]);
  // A button that has finished cooling still refuses the tap in this state, with a message of its
  // own.
  row.setPropButtonState(false);
  row.setPropButtonsTips();
  await tap('freeze');
  await game.see('特殊状态，暂时无法使用[冰冻]道具，请稍后再试...');
});
