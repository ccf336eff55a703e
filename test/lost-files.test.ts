/*
 * Checks what the player sees when a screen's file fails to load and can be had later, or arrives
 * after the player has moved on. `loseFile` makes the requests fail until the function it returns
 * is called, so the place of that call in each test decides when the file can arrive. Each test
 * starts with a new session in the lobby.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { stage } from '#engine';
import { gx, packages, Transfer } from '#framework';
import { loseFile } from './lost-file.ts';
import { countRequests } from './prizes.ts';
import { arriveInLobby, type Session } from './session.ts';

const FAILED = '加载失败，请检查网络后重试！';

let session: Session;
let game: Session['game'];
beforeEach(async () => {
  session = await arriveInLobby({ as: 'veteran' });
  ({ game } = session);
  vi.spyOn(console, 'error').mockReturnValue();
});

/**
 * The scene's name alone isn't enough, because a transfer may still be showing.
 */
const isInRoom = () => stage.scene?.name === 'GameScene' && !Transfer.transfer;
const isArenaOpen = () => Boolean(game.find('ArenaLayer'));

test('a room that can’t be loaded offers to try again, also while a notice says the same', async () => {
  const bringBack = loseFile('HomeChat', 'GameScene');
  await game.press('HomeChatOpenBtn', 0.5);
  await game.press('快速开始');
  await game.see(FAILED);
  bringBack();
  await game.press('确认');
  await game.until(isInRoom);
});

test('a layer that comes late neither uncovers nor enters the room that the player has chosen', async () => {
  const bringLayer = loseFile('ArenaLayer');
  await game.press('竞技场', 0.5);
  // Losing the room's file as well keeps the transfer waiting while the layer comes in.
  const bringRoom = loseFile('GameScene');
  gx.SceneManager.enterGameRoom(2);
  await game.until(() => Transfer.transfer);
  bringLayer();
  await game.step(3);
  expect(Boolean(Transfer.transfer)).toBe(true);
  bringRoom();
  await game.until(isInRoom);
  expect(isArenaOpen()).toBe(false);
});

test('impatient taps bring one question, and its answer does nothing in another scene', async () => {
  const bringBack = loseFile('ArenaLayer');
  for (let tap = 0; tap < 6; tap++) await game.press('竞技场', 2.5);
  await game.step(2);
  expect(game.texts()).toContain(FAILED);
  await game.step(15);
  // The question is still unanswered here, so its button is pressed only once the player is in the
  // room.
  gx.SceneManager.enterGameRoom(2);
  await game.until(isInRoom);
  bringBack();
  await game.press('确认', 3);
  expect([isArenaOpen(), game.texts().includes(FAILED)]).toEqual([false, false]);
});

test('a layer that is still loading opens although the player declines to download another one', async () => {
  const bringBack = loseFile('RoomLayer');
  packages.setPackagesConfig({ arena: { prefabs: ['prefabs/ArenaLayer'] } });
  // Reports a failure at once instead of downloading, which stands for the player declining the
  // arena's package.
  packages.download = (_name, _done, failed) => failed(true);
  await game.press('经典渔场');
  await game.press('竞技场');
  packages.setPackagesConfig({});
  bringBack();
  await game.until(() => game.find('RoomLayer'));
});

test('impatient taps ask the game server no more than one does', async () => {
  const bringBack = loseFile('RoomLayer');
  for (let tap = 0; tap < 12; tap++) await game.press('经典渔场', 0.5);
  // Created after the twelve taps, while the layer's file is still lost, so that the count covers
  // what its arrival sets off.
  const pots = countRequests(session, 'GetPoolInfo');
  bringBack();
  await game.until(() => game.find('RoomLayer'));
  await game.step(3);
  expect(pots.count).toBe(4);
});
