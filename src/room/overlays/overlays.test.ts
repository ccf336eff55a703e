/*
 * Checks the overlays in a running room: ticket drops, the unlock banner with its max-level tip,
 * the score badge, chat bubbles and the player card. Each test enters a room or takes a seat,
 * triggers the overlay through a message, a tap or a call on the seat, steps the game's clock and
 * reads texts and nodes back. The steps are chosen to land inside or after the overlays' own
 * timings, so a changed duration may need a changed step here.
 */
import { expect, test } from 'vitest';
import { bus, RichText } from '#engine';
import { gx } from '#framework';
import { ON_NEWROOM_MSG_RECEIVED } from '#platform';
import { enterRoom } from '../../../test/room.ts';
import { sitter, takeSeat } from '../../../test/room-seats.ts';
import { LotteryDropMsg, ScratchCardDropMsg, TreasureDropMsg } from '../messages/drops.ts';

test('dropped tickets stack while they overlap, and only the first lottery card is explained', async () => {
  const { game } = await enterRoom();
  const link = gx.scene.WSLinkManager;
  const { y } = gx.scene.ControlManager.battery!.getAwardAnimPosition();
  const drops = () => gx.scene.ControlManager.cannonStatus!.drops.node.children;
  // Heights are relative to the seat's award position, where the drops start.
  const heights = () => Object.fromEntries(drops().map((drop) => [drop.name, Math.round(drop.y - y)]));
  const hints = () => game.texts().filter((text) => text.includes('活动页面')).length;
  link.deliver(LotteryDropMsg, { lotteryNum: 1 });
  link.deliver(ScratchCardDropMsg, { cardNum: 1 });
  link.deliver(LotteryDropMsg, { lotteryNum: 1 });
  // At half a second the drops hang still. The second lottery card has replaced the first in slot
  // 0 at -20, and the scratch card is in slot 1 at -20 + 120 = 100.
  await game.step(0.5);
  expect([drops().length, heights(), hints()]).toEqual([2, { lottery: -20, scratchCard: 100 }, 1]);
  // Long enough for the drops and the hint to go, so the next tickets start again from the lowest
  // slot.
  await game.step(7);
  link.deliver(TreasureDropMsg, {});
  link.deliver(LotteryDropMsg, { lotteryNum: 1 });
  await game.step(0.5);
  expect([heights(), hints()]).toEqual([{ treasureTicket: -20, lottery: 100 }, 0]);
});

test('unlocking a level above what the room allows names a better room and leaves the seat as it is', async () => {
  const { game, account, player } = await enterRoom(undefined, 1, (player) => player.change({ jewel: 5000 }));
  const own = gx.scene.ControlManager.battery!;
  const { name, enterMaxBatteryLv } = account.roomConfig.getEnterRoomConfig()!;
  const tip = () => game.texts(own.node).find((text) => text.includes('最高使用'));
  own.onAddLevel();
  await game.step(0.5);
  // Each round unlocks one more level. The tip must stay away until the player's level passes the
  // room's maximum.
  while (player.cannonLevel <= enterMaxBatteryLv) {
    expect(tip()).toBeUndefined();
    own.showUnlockPop();
    await game.step(1);
    expect(game.texts(own.node)).toContain('解锁成功');
  }
  expect(tip()).toContain(`${name}最高使用<color=#FFEB00>${enterMaxBatteryLv}</>级炮`);
  expect(own.level).toBe(enterMaxBatteryLv);
  // With the second stepped in the loop this makes 4, past the tip's 3.5 seconds and the banner's
  // 1.8.
  await game.step(3);
  expect([tip(), own.node.find('CannonStatusUnlocked')]).toEqual([undefined, undefined]);
});

test('the grand match shows the score bonus of the level', async () => {
  const { game } = await enterRoom();
  const own = gx.scene.ControlManager.battery!;
  gx.SceneManager.roomData.batteryRate = '100#100#0.05#0.5';
  // Level 300 is two full steps above 100, so 2 * 0.05 gives 10%. Level 100 is not above the start
  // and 199 has no full step, so the badge shown for 300 must vanish. Level 2000 would earn 95%
  // but is capped at 50%.
  const bonuses = [300, 100, 199, 2000].map((level) => {
    own.level = level;
    own.status!.playFightScoreAdd();
    return game.texts(own.node).find((text) => text.endsWith('%'));
  });
  expect(bonuses).toEqual(['10%', undefined, undefined, '50%']);
});

// Only a message that is an emoji as a whole keeps its markup and is enlarged; anything else is
// escaped, so players cannot put tags into the chat.
test.each([
  ['<img src="game_face03"/>', '<img src="game_face03"/>', 3],
  ['<img src="coin"/>', '&lt;img src="coin"/&gt;', 1],
  ['<img src="game_face03"/><b>', '&lt;img src="game_face03"/&gt;&lt;b&gt;', 1],
  ['<on click="hide">a</on>', '&lt;on click="hide"&gt;a&lt;/on&gt;', 1],
])('the chat line %s shows on its seat as %s', async (msg, markup, scale) => {
  const { game } = await takeSeat([sitter(42, 0), sitter(7, 2)]);
  bus.emits(ON_NEWROOM_MSG_RECEIVED, { playerId: 7, msg });
  const bubble = game.find('FishChatLayer')!;
  const [text] = bubble.getComponentsBelow(RichText);
  expect([text!.string, text!.node.scale, bubble.y > 0]).toEqual([markup, scale, true]);
  expect(bubble.parent!.children.filter(({ name }) => name === bubble.name)).toHaveLength(1);
});

test('a tap on another cannon shows its player for three seconds', async () => {
  const { game, seats } = await takeSeat([
    sitter(42, 0),
    sitter(7, 3, { name: '深海里的老船长', vipLevel: 4 }),
  ]);
  seats.getOccupied(3)!.assets.base.press();
  await game.step(1);
  const card = game.find('PlayerInfoPopup')!;
  expect(game.texts(card)).toEqual(['昵称:', '深海里的老...', '等级:', '10', 'VIP:', '4']);
  // 3.5 seconds after the tap, the card's 3 seconds and its 0.3 of shrinking are both over.
  await game.step(2.5);
  expect(card.scale).toBe(0);
});
