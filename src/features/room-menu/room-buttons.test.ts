/*
 * Enters each room that isn't a match room as a veteran, presses the menu's buttons one by one and
 * expects that the server refuses nothing. Refusals reach one list by two ways: StrictServer notes
 * HTTP replies whose code isn't 200, and a listener notes error messages from the room's link.
 * Each button starts with an empty list, so a refusal is charged to the button that caused it.
 */
import { expect, test } from 'vitest';
import { Button, type HttpOutcome, type HttpRequest, type Node } from '#engine';
import { gx } from '#framework';
import { warheadRooms } from '#server/tables/relief.ts';
import { rooms } from '#server/tables/rooms.ts';
import { game as handle } from '#src/dev/handle.ts';
import { ErrorCodeMsg } from '#src/room/messages/index.ts';
import { LocalServer } from '../../../test/local-server.ts';
import { arriveInRoom } from '../../../test/session.ts';
import { MenuLayer } from './MenuLayer.tsx';

/** Records what it refuses. */
class StrictServer extends LocalServer {
  refusals: string[] = [];

  override answer(request: HttpRequest) {
    const outcome = super.answer(request) as Exclude<HttpOutcome, string>;
    const { code, message } = JSON.parse(outcome.body);
    if (code !== 200) this.refusals.push(`${request.url}: ${message}`);
    return outcome;
  }
}

const roomIds = Object.keys(rooms)
  .map(Number)
  .filter((id) => !rooms[id]!.match);

test.each(roomIds)('the server allows whatever the buttons of room %i ask for', async (roomId) => {
  const server = new StrictServer();
  const { game } = await arriveInRoom(roomId, { as: 'veteran', server });
  await game.step(2);
  const menu = gx.scene.ControlManager.node.find('MenuLayer', MenuLayer)!;
  gx.scene.WSLinkManager.on(ErrorCodeMsg, ({ code }) => server.refusals.push(`error ${code}`), menu);
  const slot = menu.operationManager.node.getComponentsBelow(Button).map(({ node }) => node);
  const columns = [menu.menuLeft, menu.menuRight, menu.menuRight2].flatMap(({ node }) => node.children);
  const refused: Record<string, string[]> = {};
  for (const button of [...columns, ...slot.filter(handle.findTouchable)] as Node[]) {
    // A new array rather than a cleared one, because `refused` keeps the old one by reference.
    server.refusals = [];
    await game.press(button, 0.5);
    // A summons costs something, so the player is asked first. The last button agrees.
    if (game.find('ToastDialogPop')) await game.press(game.texts('ToastDialogPop').at(-1)!);
    if (server.refusals.length) refused[button.name] = server.refusals;
    await game.closePopups();
  }
  expect(refused).toEqual({});
  // The warhead panel must exist in exactly the rooms that the server lists for it.
  expect(Boolean(menu.warheadPanel)).toBe(warheadRooms.includes(roomId));
});
