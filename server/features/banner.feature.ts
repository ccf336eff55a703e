/*
 * Fills the banner from two server events and serves its lines. Clients can follow the last line's
 * id in the heartbeat and fetch all the lines with GetHorseLampMsg.
 */
import { fishKinds } from '#src/room/fish/kinds.ts';
import type { GameServer } from '../game-server.ts';
import { bannerLines, plainText, postBanner } from '../kit/banner.ts';
import type { Feature } from '../kit/feature.ts';
import { rooms } from '../tables/rooms.ts';

/**
 * Inserts the text unescaped, so player names go through plainText first.
 */
const gold = (text: string | number) => `<color=#ffe04a>${text}</color>`;

/** Serves the banner's lines, and announces big wins on it. */
export default function banner(server: GameServer): Feature {
  server.events.on('login', () => {
    // The welcome is posted only to an empty banner, so logins don't push out other news.
    if (!bannerLines(server).length) postBanner(server, `欢迎来到渔场！捕获${gold('大鱼')}，就能登上喜报。`);
  });

  server.events.on('bigWin', ({ player, seat: { table }, fish, coins }) => {
    const room = rooms[table.roomId]?.name ?? '渔场';
    const prey = fishKinds[fish.kind].name;
    const currency = table.isPearl ? '珍珠' : '金币';
    postBanner(
      server,
      `恭喜${gold(plainText(player.name))}在${room}捕获${prey}，获得${gold(coins)}${currency}！`,
    );
  });

  return {
    forPlayers: { GetHorseLampMsg: () => ({ messages: bannerLines(server) }) },
    // The id is undefined while there are no lines.
    heartbeat: () => ({ boardMessages: { lastBoardMessageId: bannerLines(server).at(-1)?.id } }),
  };
}
