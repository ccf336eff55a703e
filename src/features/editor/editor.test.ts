import { Texture } from 'pixi.js';
import { expect, test, vi } from 'vitest';
import { bus, KEY_UP, type Point, pictures, touches } from '#engine';
import { gx } from '#framework';
import { fishKinds } from '#src/room/fish/kinds.ts';
import { FishInfo, FishPath, type ShoalInfo } from '#src/room/fish/tables.ts';
import type { PathRecord } from '#src/room/paths/bezier.ts';
import { curveToPoints } from '#src/room/paths/polygon.ts';
import { fillForm } from '../../../test/forms.ts';
import { type Game, play } from '../../../test/play.ts';
import type { EditAllPathPop } from './saved/EditAllPathPop.tsx';
import { sizeStream } from './shoals/streams.ts';
import { startEditor } from './start.ts';
import { EditStorage } from './storage.ts';

const builtIn = JSON.stringify({ FishInfo, FishPath });

/** Opens the editor with a stored text, and without the game's managers, as on its own page. */
async function openEditor(stored: string | null = builtIn) {
  const game = await play();
  bus.offOwner(gx.GameManager);
  for (const name of Object.keys(gx)) Reflect.deleteProperty(gx, name);
  for (const kind of Object.keys(fishKinds)) pictures.addDrawn(kind, Texture.WHITE);
  if (stored !== null) game.world.storage.setItem('fishdata', stored);
  startEditor();
  return game;
}

const storedText = (game: Game) => game.world.storage.getItem('fishdata');
const swimming = () => gx.scene.FishManager.fishLayer.fishes.filter((fish) => fish._moveBezier);

async function pressAll(game: Game, ...targets: string[]) {
  for (const target of targets) await game.press(target, 0.4);
}

/** Drags a dot to a point of the field. */
function drag(game: Game, order: number, to: Point) {
  const dot = game.find(`dot${order}`)!;
  const end = dot.parent!.toWorld(to);
  touches.start(1, dot.toWorld());
  touches.move(1, end);
  touches.end(1, end);
}

/** Opens the list of saved entries and filters it by name, so that the test needn't scroll. */
async function findSaved(game: Game, name: string) {
  await game.press('allPath', 0.4);
  const { list } = game.find('EditAllPathPop')!.getScript<EditAllPathPop>()!;
  list.show(list.entries.filter((entry) => entry.name === name));
  await game.step();
}

test('the store starts with the built-in tables, and saving any entry unchanged leaves it as it was', async () => {
  const game = await openEditor(null);
  expect(storedText(game)).toBe(builtIn);
  const names = Object.keys(FishInfo).filter((name) => !name.startsWith('fish_shoal'));
  for (const name of names) {
    await findSaved(game, name);
    await pressAll(game, name, '确定', 'row0', '保存', 'close');
    expect(storedText(game) === builtIn, name).toBe(true);
  }
});

test.each(['fish_hetun', 'fish_ghetun'])(
  "through %s a saved fish's record can be changed, and no path",
  async (name) => {
    const game = await openEditor();
    await findSaved(game, name);
    await pressAll(game, name);
    expect(game.texts('EditPathInfoPop')).not.toContain('fish_hetun');
    await pressAll(game, '普通', '旋转', '有影子', '快速游动', '确定', '保存');
    const record = { type: 'AWARD', stand: true, shadow: false, death: 'M', name: 'fish_hetun' };
    const tables = JSON.parse(builtIn);
    expect(JSON.parse(storedText(game)!)).toEqual({
      ...tables,
      FishInfo: { ...tables.FishInfo, fish_hetun: record },
    });
  },
);

test.each([
  '{"FishInfo":',
  '[]',
  '{"FishInfo":{"a":{"name":"b","group":{}}}}',
  '{"FishPath":{"a":[{"velocity":1,"pointxs":[],"pointys":[],"lengths":[]}]}}',
])('a damaged store is reported and kept: %s', async (damaged) => {
  const game = await openEditor(damaged);
  expect(game.texts().join()).toContain('已损坏');
  await pressAll(game, 'newOne', '点击选择', 'fish_hetun', '确定', '新建路径', '保存');
  expect(game.texts()).not.toContain('已保存');
  expect(storedText(game)).toBe(damaged);
});

test("a new queue is stored whole or not at all, and leaves its kind's record as it was", async () => {
  const game = await openEditor();
  const [koi] = Object.entries(fishKinds).find(
    ([, { type, shadowless }]) => !shadowless && type !== 'NORMAL' && type !== 'AWARD',
  )!;
  await pressAll(game, 'newLine', '点击选择', koi);
  fillForm(game, 'EditPathInfoPop', 'row');
  await pressAll(game, '确定', '新建路径');

  // There is room for the queue's record, but not for its path.
  const { storage } = game.world;
  const setItem = storage.setItem.bind(storage);
  const almostFull = vi.spyOn(storage, 'setItem').mockImplementation((key, text) => {
    if (text.length > builtIn.length + 100) throw new Error('Quota exceeded');
    setItem(key, text);
  });
  await pressAll(game, '保存');
  expect(game.texts().join()).toContain('保存失败');
  expect(storedText(game) === builtIn).toBe(true);

  almostFull.mockRestore();
  await pressAll(game, '保存');
  expect(EditStorage.getInfoData('row')).toEqual({ name: koi, group: { index: [0, 2], delay: 1.2 } });
  expect(EditStorage.getPathData('row')).toHaveLength(1);
  expect(EditStorage.getInfoData(koi)).toEqual(JSON.parse(builtIn).FishInfo[koi]);
});

test('a formation is drawn, previewed, saved, found again and deleted', async () => {
  let game = await openEditor();
  await pressAll(game, 'newTeam', '点击选择', 'fish_hetun', 'count4');
  // The back key must not close a form.
  bus.emits(KEY_UP, 'Escape');
  await game.step(0.5);
  for (const refused of ['', 'fish_shayu', 'fish_zlfangyu', 'fish_shoal_1']) {
    fillForm(game, 'EditPathInfoPop', refused, '100');
    await game.press('确定');
    expect(game.find('EditNewPathPop'), refused).toBeUndefined();
  }
  fillForm(game, 'EditPathInfoPop', 'constructor');
  await pressAll(game, '确定', '新建路径', 'count5');
  drag(game, 0, { x: -500, y: 100 });
  drag(game, 0, { x: 0, y: 50 });
  drag(game, 2, { x: 10, y: -5000 });
  fillForm(game, 'EditPathInfo', '5000', '50', '120000');
  fillForm(game, 'EditPathInfo', 'fast');
  await game.step(1.5);
  expect(swimming()).toHaveLength(4);
  await pressAll(game, '新建路径');
  fillForm(game, 'EditPathInfo', '', '0');
  await pressAll(game, '新建路径', '删除', 'row1', '保存');

  game = await openEditor(storedText(game));
  const [first, second, ...others] = EditStorage.getPathData('constructor') as [PathRecord, PathRecord];
  expect(others).toEqual([]);
  expect(first).toMatchObject({ velocity: 1000, stayRate: 0.5, stayTime: 120 });
  expect(
    curveToPoints(first)
      .map(({ x, y }) => `${x},${y}`)
      .join(' '),
  ).toBe('-937,50 -468.5,322.5 10,-645 468.5,-322.5 937,-645');
  expect(second).toEqual({ ...first, velocity: 10, stayRate: undefined, stayTime: undefined });
  const offsets = [
    [0, 0],
    [100, 0],
    [-50, -86.6025],
    [-50, 86.6025],
  ].map(([x, y]) => ({ x, y }));
  expect(EditStorage.getInfoData('constructor')).toEqual({
    name: 'fish_hetun',
    group: { index: [0, 4], offsets },
  });

  await findSaved(game, 'constructor');
  await game.see('组合        fish_hetun × 4');
  await game.press('删除');
  expect(storedText(game) === builtIn).toBe(true);
});

test('a shoal numbers its streams and their mirror images, selected or not, and swims', async () => {
  const game = await openEditor();
  await game.press('newShoal');
  fillForm(game, 'EditShoalNamePop', 'tide', '22000');
  await game.press('确定');
  await game.see('时长必须大于 22000 毫秒');
  fillForm(game, 'EditShoalNamePop', 'tide', '80000');
  await game.press('确定');
  for (const shape of ['添加直线', '添加波浪', '添加圆环'])
    await pressAll(game, shape, '点击选择', 'fish_hudieyu', '确定');
  await game.press('row0');
  drag(game, 1, { x: 300, y: 250 });
  await pressAll(game, '修改', '确定', '保存');

  const { group, duration } = EditStorage.getInfoData('tide') as ShoalInfo;
  const [paths] = EditStorage.getPathData('tide') as [PathRecord[]];
  expect(duration).toBe(80);
  expect(group.map(({ index }) => index.join('+')).join(' ')).toBe('0+64 64+64 128+56 184+56 240+59 299+59');
  expect(paths.map(({ pointxs, pointys }) => `${pointxs[0]},${pointys[0]}`).join(' ')).toBe(
    '-937,250 -937,-250 -964,0 -964,0 -500,645 500,645',
  );
  expect(paths.slice(2, 4)).toEqual(
    (EditStorage.getPathData('fish_shoal_1') as [PathRecord[]])[0].slice(0, 2),
  );

  await game.press('close');
  await findSaved(game, 'tide');
  await game.press('tide', 3);
  expect(game.texts()).not.toContain('保存');
  const orders = swimming()
    .filter((fish) => fish.info.name === 'fish_hudieyu')
    .map((fish) => fish.order);
  expect(orders).toEqual(expect.arrayContaining(group.map(({ index }) => index[0])));
});

test('a dragged loop moves with its mirror image, and a deleted stream leaves the shoal', async () => {
  const game = await openEditor();
  await game.press('newShoal');
  fillForm(game, 'EditShoalNamePop', 'ring', '80000');
  await game.press('确定');
  for (const shape of ['添加直线', '添加圆环'])
    await pressAll(game, shape, '点击选择', 'fish_hudieyu', '确定');
  const starts = () => {
    const [paths] = EditStorage.getPathData('ring') as [PathRecord[]];
    return paths.map(({ pointxs, pointys }) => `${pointxs[0]},${pointys[0]}`).join(' ');
  };
  await game.press('row1');
  drag(game, 5, { x: 0, y: 0 });
  drag(game, 0, { x: -300, y: 0 });
  await game.press('保存');
  expect(starts()).toBe('-937,100 -937,-100 -300,645 300,645');

  await pressAll(game, 'row0', '删除', '保存');
  expect(starts()).toBe('-300,645 300,645');
  await pressAll(game, 'row0', '删除');
  expect([game.find('dot0'), game.find('row0'), swimming()]).toEqual([undefined, undefined, []]);
});

test.each([
  [30, 2, { count: 10, velocity: 120 }],
  [80, 1, { count: 68, velocity: 100 }],
  [30, 3, { count: 10, velocity: 100 }],
])('a stream of %d s with a fish every %d s is %o', (duration, interval, size) => {
  expect(
    sizeStream({ velocity: 100, pointxs: [], pointys: [], lengths: [1200] }, interval, duration),
  ).toEqual(size);
});
