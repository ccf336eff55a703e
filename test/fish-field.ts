import { Texture } from 'pixi.js';
import { Node, pictures, stage } from '#engine';
import { gx, WebSocketLink } from '#framework';
import { FishManager } from '../src/room/fish/fish-manager.ts';
import { fishKinds } from '../src/room/fish/kinds.ts';
import { FishInfo } from '../src/room/fish/tables.ts';
import { EnterRoomMsg, type RoomEntry } from '../src/room/messages/entry.ts';
import { RefreshFishMsg } from '../src/room/messages/fish.ts';
import type { FishSpawn } from '../src/room/messages/records.ts';
import { haveAccount } from './account.ts';
import { play } from './play.ts';

/** The room clock at the time of entry. */
const NOW = 100;

/** A spawn as the server sends it. By default its time is the time of entry. */
export const spawn = (id: number, name: string, more: Partial<FishSpawn> = {}): FishSpawn => ({
  type: 1,
  id,
  name,
  time: NOW,
  path: 0,
  dead: [],
  ...more,
});

/** The server's entry response for a room with these fish. */
export const room = (fishes: FishSpawn[], more: Partial<RoomEntry> = {}): RoomEntry => ({
  code: 0,
  playerId: 1,
  roomId: 1,
  roomPlayers: [],
  timestamp: NOW,
  freezeTime: 0,
  fishes,
  ...more,
});

/** Enters a room that has nothing but fish. */
export async function enterField(fishes: FishSpawn[] = [], more?: Partial<RoomEntry>) {
  const game = await play();
  const account = haveAccount();
  for (const info of Object.values(FishInfo)) info.value = 1;
  for (const kind of Object.keys(fishKinds)) pictures.addDrawn(kind, Texture.WHITE);
  const scene = new Node('GameScene');
  stage.showScene(scene);
  const link = scene.addComponent(WebSocketLink);
  gx.WSLinkManager = link;
  const manager = scene.addChild(new Node('FishManager')).addComponent(FishManager);
  gx.FishManager = manager;
  link.deliver(EnterRoomMsg, room(fishes, more));
  // One fish is created per frame.
  await game.step((fishes.length + 1) / 60);
  const layer = manager.fishLayer;
  return {
    game,
    account,
    manager,
    layer,
    refresh: (...fishes: FishSpawn[]) =>
      link.deliver(RefreshFishMsg, { timestamp: Math.floor(layer.timestamp), fishes }),
    /** The fish that have started moving, as "id.order". */
    swimming: () =>
      layer.fishes
        .filter((fish) => fish._moveBezier)
        .map(({ data, order }) => `${data?.id}.${order}`)
        .sort()
        .join(' '),
  };
}
