import { type Socket, stage } from '#engine';
import { gx, Transfer } from '#framework';
import type { Player } from '#server/kit/player.ts';
import { useEmptyScenes } from './empty-scenes.tsx';
import { LocalServer } from './local-server.ts';
import { play } from './play.ts';
import { logIn } from './session.ts';

/** The local server behind a network that can fail. */
export class RoomServer extends LocalServer {
  /** Whether new connections are refused. */
  isOutOfReach = false;
  private sockets: Socket[] = [];

  /** Closes all connections, simulating a network failure. */
  cut() {
    for (const socket of this.sockets.splice(0)) socket.close();
  }

  override accept(url: string, client: Socket) {
    if (this.isOutOfReach) {
      client.close();
      return;
    }
    this.sockets.push(client);
    super.accept(url, client);
  }
}

/** Sends a new player to a room through an empty lobby, for tests of the room alone. See also `arriveInRoom`. */
export async function goFishing(server = new RoomServer(), roomId = 1, prepare?: (player: Player) => void) {
  const game = await play({ servers: server });
  useEmptyScenes(['LoginScene', 'HomeScene', 'HomeLayer']);
  const { player } = await logIn({ game, server, prepare });
  await game.until(() => stage.scene?.name === 'HomeScene');
  gx.SceneManager.enterGameRoom(roomId);
  await game.until(() => gx.WSLinkManager?.wsurl);
  return { game, server, player, account: gx.account };
}

/** Like `goFishing`, and waits until the player's hits count. */
export async function enterRoom(...args: Parameters<typeof goFishing>) {
  const room = await goFishing(...args);
  await room.game.until(() => gx.CannonManager?.own?.data && !Transfer.transfer);
  await room.game.step(2.1);
  return room;
}
