import { Node, stage } from '#engine';
import { gx } from '#framework';
import { EnterRoomMsg, type RoomEntry } from '../src/room/messages/entry.ts';
import type { RoomPlayer } from '../src/room/messages/players.ts';
import { CannonManager } from '../src/room/seats/cannon-manager.ts';
import { enterField, room } from './fish-field.ts';

/** A seated player. The local player has the id 42. */
export const sitter = (id: number, place: number, more: Partial<RoomPlayer> = {}): RoomPlayer => ({
  id,
  place,
  level: 10,
  coins: 1000,
  jewels: 5,
  name: `${id}`,
  photo: '',
  vipLevel: 0,
  vipSkin: 0,
  ...more,
});

/** Enters a room with its fish and its players, but without menus and awards. */
export async function takeSeat(
  roomPlayers = [sitter(42, 0)],
  { fishes = [], ...more }: Partial<RoomEntry> = {},
) {
  const field = await enterField();
  const link = gx.scene.WSLinkManager;
  const seats = new CannonManager();
  gx.CannonManager = seats;
  const node = stage.scene!.addChild(new Node('CannonManager'));
  node.attachComponent(seats);
  node.startComponent(seats);
  const playerPlace = roomPlayers.find(({ id }) => id === 42)?.place;
  const enter = () =>
    link.deliver(EnterRoomMsg, room(fishes, { playerId: 42, roomPlayers, playerPlace, ...more }));
  enter();
  await field.game.step();
  /** The messages that the client has sent since the last check. */
  const said: string[] = [];
  const { send } = link;
  link.send = (message, ...fields) => {
    said.push([message.name.replace('Msg', ''), ...Object.values(fields[0] ?? {})].join(' '));
    send.call(link, message, ...fields);
  };
  return { ...field, link, seats, own: seats.own!, enter, said: () => said.splice(0).join(', ') };
}
