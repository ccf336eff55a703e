/*
 * Covers replies that succeed but carry nothing. A server that can be switched to `data: null` is
 * used for screens in general and for loading again, while intercepted endpoints supply lists that
 * are validly empty. The two must look different to the player: missing data offers another try,
 * an empty list says that there is nothing.
 */
import { expect, test, vi } from 'vitest';
import { type HttpRequest, stage } from '#engine';
import { gx, Popup, Prefaber, screens } from '#framework';
import { openWithSample } from '#src/dev/show.ts';
import { envelope } from './local-server.ts';
import { RoomServer } from './room.ts';
import { arriveInLobby, arriveInRoom } from './session.ts';

/** From `isEmpty` on, its responses bring no data. */
class EmptyServer extends RoomServer {
  isEmpty = false;

  override answer(request: HttpRequest) {
    return this.isEmpty ? envelope({ code: 200, data: null }) : super.answer(request);
  }
}

/**
 * The player enters the room with normal replies, and only then does the server go empty, so the
 * screens are what is tested and not the arrival.
 */
async function arriveAtEmptyServer() {
  // A sample reads the page's address.
  vi.stubGlobal('location', { href: 'http://localhost/' });
  const server = new EmptyServer();
  const { game } = await arriveInRoom(5, { as: 'veteran', server });
  server.isEmpty = true;
  return game;
}

test('every screen copes with responses that bring no data', async () => {
  const game = await arriveAtEmptyServer();
  const faults: string[] = [];
  for (const name of screens.names.filter((name) => !name.endsWith('Scene'))) {
    const findRoot = openWithSample(name);
    await game.step(0.5);
    // These are the traces that a missing value leaves when it is put into a text. Faults are
    // collected, so one run names each broken screen.
    const broken = game.texts().filter((text) => /NaN|undefined|\[object /.test(text));
    if (broken.length) faults.push(`${name} shows ${broken}`);
    findRoot()?.destroy();
    // Popups left open would add their texts to the next screen's check.
    Popup.getScript().clearPopups();
  }
  expect(faults).toEqual([]);
});

test('a list that is rightly empty is no failure', async () => {
  const { game, server } = await arriveInLobby({ as: 'veteran' });
  for (const key of ['GetResortList', 'GetActivityList', 'GetGiftInfoByType'] as const)
    server.intercept(key, () => envelope({ code: 200, data: [] }));
  Prefaber('ResortLayer').attachTo(stage.scene!).load();
  await game.see('暂无游戏');
  gx.PopupManager.showActivityPop();
  await game.see('暂无活动');
  // Here the reply does hold data, but with mark 0 the popup has to close by itself, once, and
  // report that nothing was bought.
  server.intercept('GetNewerMultiData', () => envelope({ code: 200, data: { mark: 0 } }));
  const closed = vi.fn();
  Popup('NewerMultiGiftPop').show((pop) => pop.init(), closed);
  await game.until(() => closed.mock.calls.length, 5);
  expect(closed).toHaveBeenCalledExactlyOnceWith({ hide: true, buy: false });
});

test.each(['PokerPop', 'SeacraftPop'] as const)('without data, %s can be loaded again', async (name) => {
  const game = await arriveAtEmptyServer();
  Popup(name).show();
  await game.step(1);
  expect(game.texts(name)).toContain('重新加载');
});
