import { expect, vi } from 'vitest';
import { bus, GAME_HIDE, GAME_SHOW, type Node, Sprite, stage } from '#engine';
import { gx, Transfer } from '#framework';
import type { AccountManager } from '#platform';
import type { Player } from '#server/kit/player.ts';
import { makeVeteran } from '#server/kit/veteran.ts';
import { goToRoom, skipGreetings, skipRoomGuides } from '#src/dev/shortcuts.ts';
import type { HomeLayer } from '#src/features/lobby/HomeLayer.tsx';
import { propNames } from '#ui';
import { LocalServer } from './local-server.ts';
import { type Game, play } from './play.ts';

/** A player in the real client, and their record on the local server. */
export interface Session {
  game: Game;
  server: LocalServer;
  player: Player;
  account: AccountManager;
}

export interface SessionOptions {
  /** A veteran may enter every room and has plenty of everything. */
  as?: 'new' | 'veteran';
  /** Changes the player's record before the login. */
  prepare?: (player: Player) => void;
  /** A server that the test has set up, such as one with intercepted endpoints. */
  server?: LocalServer;
  /** A game that the test has started with that server. */
  game?: Game;
  /** An existing player of that server, to log in again. */
  player?: Player;
  /** Lets the lobby's greeting popups open, and leaves them to the test. */
  greetings?: boolean;
  /** Lets the rooms' one-time guides show. `tutorial` does too. */
  guides?: boolean;
  /** A new player has to play the tutorial. Use it with `logIn`, since they don't arrive in the lobby. */
  tutorial?: boolean;
  seed?: number;
}

/** Starts the game and logs a player in. It returns before the first scene has opened. */
export async function logIn(options: SessionOptions = {}): Promise<Session> {
  const { server = new LocalServer(), seed } = options;
  // The game logs every popup, and warns of every screen that it doesn't have.
  for (const method of ['log', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  const game = options.game ?? (await play({ servers: server, seed }));
  if (!options.greetings) skipGreetings();
  if (!options.guides && !options.tutorial) skipRoomGuides();
  if (options.tutorial) server.hasTutorial = true;
  const { players } = server.game;
  const player = options.player ?? players.add();
  if (options.as === 'veteran') makeVeteran(player);
  options.prepare?.(player);
  // The token skips the platform login, which would send this event.
  server.game.events.emit('login', { player });
  gx.GameManager.onGetToken({ accessToken: server.tokenOf(player) });
  return { game, server, player, account: gx.account };
}

/**
 * Logs a player in and waits until the real lobby accepts touches.
 *
 * ```ts
 * const session = await arriveInLobby({ as: 'veteran' });
 * await session.game.press('经典渔场');
 * ```
 */
export async function arriveInLobby(options: SessionOptions = {}): Promise<Session> {
  const session = await logIn(options);
  const { game } = session;
  const lobby = await game.until(() => stage.scene?.find('HomeLayer')?.getScript<HomeLayer>());
  await game.until(() => !lobby.touchmask.isValid && !Transfer.transfer);
  await game.step(0.5);
  if (!options.greetings) await game.closePopups();
  return session;
}

/** Takes a player through the real lobby into a room with its menus, and waits until hits count. */
export async function arriveInRoom(roomId = 1, options: SessionOptions = {}): Promise<Session> {
  const session = await arriveInLobby(options);
  const { game } = session;
  goToRoom(roomId);
  await game.until(() => gx.CannonManager?.own?.data && !Transfer.transfer);
  await game.step(1.6);
  await game.closePopups();
  return session;
}

/**
 * Pays for the goods that the player has just chosen: confirms in the game, pays on the local pay page, closes that, and
 * waits until the game has noticed. The popup with the awards is left open.
 */
export async function payOrder({ game, server, account }: Session) {
  const openPage = () => game.world.pages.find(({ url, isClosed }) => url && !isClosed);
  if (!openPage()) await game.press('确认支付', 0);
  const page = await game.until(openPage);
  bus.emits(GAME_HIDE);
  expect(server.game.showPage(page.url, true)).toContain('支付成功');
  page.close();
  bus.emits(GAME_SHOW);
  const showsAwards = () => game.find('AwardTipsPop') || game.find('AwardSkinTipsPop');
  await game.until(() => showsAwards() || !account.isOpenPayCalled);
  await game.step(1);
}

/** Waits until the award list has closed by itself, and returns its amounts. */
export async function watchAwards({ game }: Pick<Session, 'game'>, popup = 'AwardTipsPop') {
  await game.until(() => game.find(popup));
  await game.step(2);
  const amounts = game.texts(popup).filter((text) => text.startsWith('X'));
  await game.until(() => !game.find(popup));
  // What follows the list gets time to run: a popup closes, or a shelf reloads.
  await game.step(0.5);
  return amounts;
}

const DROP_PICTURES = ['scratchCard', 'rich_man_coin'];
const showsDrop = (node: Node): boolean =>
  DROP_PICTURES.includes(node.getComponent(Sprite)?.picture ?? '') || node.children.some(showsDrop);

/** Waits for the event drops that follow a payment's award list, plus one second. The payment ends after them. */
export async function watchDrops({ game }: Pick<Session, 'game'>) {
  const isShowing = () => {
    const list = game.find('AwardTipsPop');
    return game.find('SpringFestiveAnim') || (list && showsDrop(list));
  };
  do {
    await game.until(() => !isShowing());
    await game.step(1);
  } while (isShowing());
}

/** Like `watchAwards`, and then waits out the drops that follow a payment. */
export async function watchPaidAwards(session: Pick<Session, 'game'>) {
  const amounts = await watchAwards(session);
  await watchDrops(session);
  return amounts;
}

/** Presses a buy button, pays, and returns the amounts on the award list once that has closed. */
export async function buy(session: Session, button: string) {
  await session.game.press(button);
  await payOrder(session);
  return watchPaidAwards(session);
}

/** Asserts that the client shows the coins, diamonds and items that the server has for the player. */
export function expectInSync({ server, player, account }: Pick<Session, 'server' | 'player' | 'account'>) {
  // A server that was restarted has another object for the same player.
  const record = server.game.players.byId(player.id)!;
  const names = Object.values(propNames);
  const counts = (count: (name: (typeof names)[number]) => number) =>
    Object.fromEntries(names.map((name) => [name, count(name)]));
  expect({
    ...counts((name) => account.propsConfig.getPropByName(name).propNum),
    coin: account.coins,
    jewel: account.jewels,
  }).toEqual(counts((name) => record.count(name)));
}
