/*
 * Plays the award popups and effects in a simulated game, and checks what the player would see and
 * what the account holds afterwards. Each test first enters a room or arrives in the lobby,
 * because the `gx` objects that it then uses belong to that session. Game time moves on through
 * calls such as `game.until`, `game.step` and `game.see`, so an assertion holds for the moment at
 * which the call before it returned.
 */
import { expect, test, vi } from 'vitest';
import { Digits, Sprite, stage } from '#engine';
import { gx, Popup, Prefaber } from '#framework';
import { EVENT_CANNON_UPGRADE } from '#platform';
import { enterRoom, RoomServer } from '../../../../test/room.ts';
import { arriveInLobby } from '../../../../test/session.ts';
import { CannonFireMsg, CannonSkinMsg } from '../../messages/cannons.ts';
import type { AnimMermaidsPop } from './AnimMermaidsPop.tsx';
import type { BubbleBoxPrefeb } from './BubbleBoxPrefeb.tsx';
import type { JinLiDeadEffect } from './JinLiDeadEffect.tsx';
import { SYMBOLS } from './mermaid-reel.tsx';

// The tiers are passed unsorted, as 900, 100, 500, and must still be climbed from the lowest. A
// prize of 500 stops at the second tier, and one of 7, below them all, still shows the first.
test.each([
  [500, ['100', '500']],
  [900, ['100', '500', '900']],
  [7, ['100']],
])('a koi prize of %i climbs %j, and then shows the queued word', async (awardType, tiers) => {
  const { game } = await enterRoom();
  const newYearButton: { wordData?: { propId: number } } = { wordData: { propId: 90 } };
  Object.assign(gx.scene.ControlManager, { menuLayer: { newYearButton } });
  const showWord = vi.spyOn(gx.PopupManager, 'showSpringFestivalAward').mockReturnValue();
  gx.scene.AwardManager.playJinLiDeadAnim({
    place: gx.scene.CannonManager.own!.data!.place,
    awardType,
    awardConfig: [900, 100, 500],
  });
  const effect = await game.until(() => game.find('JinLiDeadEffect'));
  const { gates } = effect.getScript<JinLiDeadEffect>()!;
  const counted: string[] = [];
  // Notes the number on each active gate at every poll, overwriting the one before, so what
  // remains once the effect is destroyed is the last number that each gate showed. Gates that
  // never open leave no entry.
  await game.until(() => {
    for (const [tier, gate] of gates.children.entries()) {
      if (gate.active) counted[tier] = gate.find('number', Digits)!.string;
    }
    return !effect.isValid;
  });
  expect(counted).toEqual(tiers);
  expect(showWord.mock.calls).toEqual([[undefined, 90, undefined, true]]);
  expect([gx.scene.AwardManager.isHaveJinLiEffect, newYearButton.wordData]).toEqual([undefined, undefined]);
});

test("the mermaid's reels stop one after another on the digits that the server sent", async () => {
  const { game } = await enterRoom();
  const done = vi.fn();
  gx.scene.AwardManager.playAwardMermaidsPop({ battery: gx.scene.CannonManager.own!, imageNum: 135 }, done);
  const slot = await game.until(() => game.find('AnimMermaidsPop')?.getScript<AnimMermaidsPop>());
  const begun = stage.time;
  for (const [index, seconds] of [2.3, 3.5, 4.8].entries()) {
    await game.until(() => slot.reels[index]!.result);
    // A precision of 0.7 allows a difference of 10^-0.7 / 2, which is about 0.1 seconds.
    expect(stage.time - begun).toBeCloseTo(seconds, 0.7);
  }
  await game.step(0.5);
  // Symbols still on the strip above or below the middle are active too, so only those within one
  // unit of the centre line count.
  const onPayline = slot.contents
    .getComponentsBelow(Sprite)
    .filter(({ node }) => node.active && Math.abs(slot.contents.pointFrom(node).y) < 1);
  // Adding 1 to the index turns a picture back into its digit, as digits start from 1.
  expect(onPayline.map(({ picture }) => SYMBOLS.indexOf(picture) + 1)).toEqual([1, 3, 5]);
  // The callback is due when the popup closes, not when the last reel stops.
  expect(done).not.toHaveBeenCalled();
  await game.until(() => !slot.isValid);
  expect(done).toHaveBeenCalledOnce();
});

test('a new level is celebrated while the player goes on shooting, and the flying items outlive the popup', async () => {
  const { game, account } = await enterRoom();
  const send = vi.spyOn(gx.scene.WSLinkManager, 'send');
  account.playerLevel = 7;
  // The round without awards sits between two with them, so it also shows that neither the reward
  // title nor the amount lingers from the popup before.
  for (const awards of [[{ propId: 2, propNum: 7000 }], [], [{ propId: 2, propNum: 7000 }]]) {
    gx.scene.AwardManager.onLevelUpgrade(awards);
    const pop = await game.until(() => game.find('AccountUpgradePop'));
    await game.step(0.8);
    const texts = game.texts(pop);
    expect(texts).toContain('7');
    expect([texts.includes('升级奖励'), texts.includes('7000')]).toEqual(Array(2).fill(awards.length > 0));
    // Forgets earlier messages, so that the shot found below must come from the tap made while the
    // popup is up.
    send.mockClear();
    game.tap({ x: 0, y: 0 });
    await game.step(2.1);
    expect(send.mock.calls.map(([message]) => message)).toContain(CannonFireMsg);
    expect(pop.isValid).toBe(false);
  }
});

test("the box bubble shows its level's box, and is removed at a level without one", async () => {
  const { game, account } = await enterRoom(new RoomServer(), 1, (player) =>
    player.change({}, { cannonLevel: 40 }),
  );
  account.cannonConfig.refreshData();
  await game.step(1);
  let bubble: BubbleBoxPrefeb | undefined;
  Prefaber('BubbleBoxPrefeb')
    .attachTo(gx.scene.AwardManager.node)
    .load((it) => {
      bubble = it;
    });
  // The bubble arrives through the load callback, so this waits until the variable is set.
  const { node } = await game.until(() => bubble);
  await game.press(node.find('bubble')!);
  expect(game.texts(node)).toEqual(['2', '倍奖励', '木宝箱', '宝箱', '解锁下一炮倍即可获得：冰冻x5、锁定x5']);
  // A tap elsewhere folds the description away and leaves only the multiplier.
  game.tap({ x: 400, y: 200 });
  expect(game.texts(node)).toEqual(['2', '倍奖励']);
  // The level is set before the event is emitted, so listeners that read the account already find
  // 50.
  account.cannonLevel = 50;
  account.emits(EVENT_CANNON_UPGRADE, {
    grade: 50,
    diamond: 0,
    coin: 0,
    isAutoUnlock: false,
    upGradeData: {},
  });
  expect(node.isValid).toBe(false);
});

test('a bought skin equips itself after its countdown in the lobby', async () => {
  const { game, player, account } = await arriveInLobby({ as: 'veteran' });
  Popup('AwardSkinTipsPop').show((pop) => pop.init([{ propDesc: '炮台' }, { propId: 1, propNumAdd: 60 }], 3));
  await game.see('装备(4s)');
  expect(game.texts('AwardSkinTipsPop')).toEqual(['获得新炮台', 'X60', '装备(4s)']);
  // Nothing presses the button here: the countdown clicks it when it runs out.
  await game.see('装备成功！');
  expect([player.skin, account.batteryConfig.getEquipBattery()]).toEqual([3, 3]);
});

test("in a room, only the local player's new skin counts as equipped", async () => {
  const { game, player, account } = await enterRoom(new RoomServer(), 1, (it) =>
    it.change({}, { cannonLevel: 20 }),
  );
  Popup('AwardSkinTipsPop').show((pop) => pop.init([{}], 3001));
  await game.see('装备(4s)');
  // For a whole number p, 3 - p never equals p, so this place is never the player's own.
  gx.scene.WSLinkManager.deliver(CannonSkinMsg, {
    place: 3 - gx.scene.CannonManager.own!.data!.place,
    skinId: 3001,
  });
  await game.step(0.5);
  expect(game.texts()).not.toContain('装备成功！');
  // Presses the button before its countdown is over, which sends the request for this skin.
  await game.press('装备(4s)', 0);
  await game.see('装备成功！');
  expect([player.skin, account.batteryConfig.getEquipBattery()]).toEqual([3001, 3001]);
});
