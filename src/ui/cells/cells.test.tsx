/*
 * Runs the item cell, its description bubble and the avatar in a played game and compares what
 * they show with literal texts and numbers. Setup starts a game and an account and puts an empty
 * scene on the stage, since `show` adds elements to that scene. The tests then call script methods
 * directly or tap nodes, stepping the game where a popup or a picture load needs time to finish.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { build, type Element, Label, type Node, pictures, Sprite, stage } from '#engine';
import { Popup } from '#framework';
import { haveAccount } from '../../../test/account.ts';
import { play } from '../../../test/play.ts';
import { Avatar, ItemCell } from '../kit/cells.tsx';
import type { Described } from '../popups/DesViewPop.tsx';
import type { PropItem } from './prop-item.tsx';
import type { UserHead } from './user-head.ts';

let game: Awaited<ReturnType<typeof play>>;
let account: ReturnType<typeof haveAccount>;

beforeEach(async () => {
  game = await play();
  account = haveAccount();
  stage.showScene(build(<node />));
});

const show = (element: Element) => stage.scene!.addChild(build(element));

/**
 * `build` runs the `ref` callback before it returns, so `item` is set by the time the readers are
 * handed out. `note` may give undefined because a cell without a note has no flag node.
 */
function cell() {
  let item!: PropItem;
  show(<ItemCell ref={(it) => (item = it)} />);
  return {
    item,
    count: () => item.node.find('count', Label)!.string,
    note: () => item.node.find('note/Label', Label)?.string,
  };
}

test.each([
  // The text set by `initItem`, followed by the three optional formats.
  [{ propId: 3, propNum: 15 }, '1.5', 'x1.5', 'X1.5', '1.5元'],
  [{ propId: 11, propNum: 9999 }, '9999', 'x9999', 'X9999', '9999元'],
  [{ propId: 11, propNum: 12_500 }, '12500', 'x1.25万', 'X1.25万', '1.25万'],
  [{ propId: 19, propNum: 250_000 }, '25000', 'x2.5万', 'X2.5万', '2.5万'],
  [{ propId: 62, propNum: 250 }, '2.5', 'x2.5', 'X2.5', '2.5元'],
])('%o is shown in the player’s units', (row, ...texts) => {
  // Registers item 62 as a `RED_PACK`, whose 250 then reads 2.5, while 15 of item 3 reads 1.5.
  account.propsConfig.initConfigData({
    prop: [{ propId: 62, propNum: 0, name: '红包', icon: 'redPacket.png', propType: 'RED_PACK' }],
  });
  const { item, count } = cell();
  item.initItem(row);
  const seen = [count()];
  // The three formats overwrite the same label, so the text is read after each write.
  for (const write of [
    () => item.FreshNum(row),
    () => item.FreshNoFontNum(row, 'X'),
    () => item.FreshNumYuan(row, ''),
  ]) {
    write();
    seen.push(count());
  }
  expect(seen).toEqual(texts);
});

test('a cell shows a skin’s remaining time, and whether it is equipped', () => {
  const { item, note } = cell();
  // 36 hours are 1.5 days, which `skinTimeLeft` rounds up to "2天".
  const in36Hours = new Date((account.serverTimestamp + 36 * 3600) * 1000);
  account.batteryConfig.setEquipBattery(5002);
  // One cell shows all four skins in turn. The system skin comes after one with a flag, so
  // undefined also proves that the old flag is removed.
  const notes = [
    { skinId: 5001, useEndTime: in36Hours.toISOString() },
    { skinId: 5001 },
    { skinId: 5002 },
    { skinId: 3, isSystem: true },
  ].map((skin) => {
    item.initSkin(skin);
    return note();
  });
  expect(notes).toEqual(['2天', '永久', '已装备', undefined]);
});

test('a tap on an item opens its description on the side with enough room', async () => {
  const places: number[] = [];
  for (const x of [-560, 560]) {
    const node = show(<ItemCell item={{ propId: 3, propNum: 1 }} x={x} y={330} />);
    game.tap(node);
    const bubble = await game.until(() => game.find('DesViewPop'));
    await game.step(0.5);
    expect(game.texts()).toEqual(expect.arrayContaining(['话费', '道具']));
    const { worldBox: box } = bubble;
    expect(box.y + box.height).toBeLessThan(stage.root.height / 2);
    places.push(Math.sign(bubble.x - x));
    // Without closing the bubble and stepping, the next round could find this one instead of its
    // own.
    Popup.getScript().clearPopups();
    await game.step();
  }
  expect(places).toEqual([1, -1]);
  const empty: Node = show(<ItemCell picture="coin" />);
  game.tap(empty);
  await game.step(0.2);
  expect(game.find('DesViewPop')).toBeUndefined();
});

const goods = { awardsName: '周卡', remark: '七天有效', awardsImage: 'coin' };

// The second row shows that a `propId` takes precedence over the goods' own name and remark. In
// the last, the name is the middle part of `awardRule`.
test.each<[Described, string[]]>([
  [goods, ['周卡', '道具', '七天有效']],
  [{ ...goods, propId: 34 }, ['积分', '道具', '积分可参与积分总榜和幸运积分榜']],
  [{ type: '玩法', name: '轮盘', desc: '转一转', spriteFrame: 'coin' }, ['轮盘', '玩法', '转一转']],
  [{ type: 'cannon', boxData: { awardRule: '7,大炮,3', awardIcon: 'coin' } }, ['大炮', '炮皮肤']],
])('%o has its own description', async (data, words) => {
  Popup('DesViewPop').show((pop) => pop.init(show(<node />), data));
  await game.until(() => game.find('DesViewPop'));
  await game.step(0.5);
  expect(game.texts()).toEqual(expect.arrayContaining(words));
});

test('avatars load by number or URL, and fall back to the default on failure', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  let head!: UserHead;
  show(<Avatar ref={(it) => (head = it)} />);
  // 12 is capped at 7; text that is no number, negatives and fractions give 0.
  expect(['3', 12, '', 0, '船长', -2, 1.5].map((name) => head.setUserHeadImage(name))).toEqual([
    3, 7, 0, 0, 0, 0, 0,
  ]);
  pictures.read = () => Promise.reject(new Error('offline'));
  // The call returns 7 at once; the failed load resets the avatar to 0 only later, hence the step.
  expect(head.setUserHeadImage('https://heads/me.png')).toBe(7);
  await game.step();
  expect([head.headType, head.node.find('picture', Sprite)?.picture]).toEqual([0, 'head-0']);
  // An undefined frame keeps the previous one, here -1.
  expect(['unFrame', undefined, 1].map((frame) => head.setUserHeadFrame(frame))).toEqual([-1, -1, 1]);
  expect(head.node.find('frame')?.active).toBe(true);
});
