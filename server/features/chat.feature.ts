import {
  ChatChannel,
  type ChatRecord,
  HomeChatEnterRoomMsg,
  HomeChatSendMsg,
  HomeErrorCode,
  HomeErrorCodeMsg,
  LONGEST_CHAT_TEXT,
} from '#src/features/lobby/chat/messages.ts';
import { HeartBeatMsg } from '#src/framework/wire/heartbeat-msg.ts';
import type { GameServer } from '../game-server.ts';
import { timestampOf, timeText } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { type Player, playerState } from '../kit/player.ts';
import { byId, Connection, on } from '../room/connection.ts';
import type { Table } from '../room/table.ts';
import { chat } from '../tables/chat.ts';

const CHAT_SOCKET = '/ws/chat';
/** The error code for messages that the client's own checks would have stopped. The client shows nothing for it. */
const NOT_ALLOWED = 5;

type Line = ChatRecord & { sendTime: string };

const speakerOf = playerState('chat', () => ({ spokeAt: 0, strikes: 0, mutedUntil: 0 }));

const vipLevelOf = (type: number) => chat.vipLevel[type === ChatChannel.world ? 'world' : 'room'];

/** The world channel and one channel for each table, on a socket of their own. */
export default function lobbyChat(server: GameServer): Feature {
  const { world, players } = server;
  const store = server.state('chat', () => ({ lastId: 0, worldLines: [] as Line[] }));
  /** A table's messages are discarded with the table. */
  const tableLines = new WeakMap<Table, Line[]>();
  const members = new Map<Connection, { token: string; player: Player; type: number }>();

  /**
   * The lines of a player's channel. The room channel is that of the table where they sit now, whatever id the client
   * names, so nobody reads or writes at another table.
   */
  function channelOf(player: Player, type: number) {
    if (type === ChatChannel.world) return store.worldLines;
    const table = server.rooms.seatOf(player)?.table;
    if (table && !tableLines.has(table)) tableLines.set(table, []);
    return table && tableLines.get(table);
  }

  server.events.on('loggedOut', ({ player }) => {
    for (const [connection, member] of members) if (member.player === player) connection.close();
  });

  function forgetClosed() {
    for (const connection of members.keys()) if (!connection.isOpen) members.delete(connection);
  }

  /** Returns the error code, if the player may not say this now. */
  function check(player: Player, type: number, words: string) {
    const speaker = speakerOf(player);
    const now = world.now();
    if (now < speaker.mutedUntil) return HomeErrorCode.USER_AN_EXCUSE;
    if (player.vipLevel < vipLevelOf(type)) return NOT_ALLOWED;
    if (!words.trim() || [...words].length > LONGEST_CHAT_TEXT) return NOT_ALLOWED;
    if (now < speaker.spokeAt + chat.secondsBetweenLines * 1000) return NOT_ALLOWED;
    if (!chat.bannedWords.some((word) => words.replace(/\s/g, '').includes(word))) return undefined;
    if (++speaker.strikes % chat.mute.strikes === 0) speaker.mutedUntil = now + chat.mute.minutes * 60_000;
    return HomeErrorCode.USER_MSG_ERROR;
  }

  function post(player: Player, channel: Line[], msg: string) {
    const { id: playerId, name: nickName, head: headImg, vipLevel: vipLv } = player;
    const line = {
      msgId: ++store.lastId,
      nickName,
      headImg,
      msg,
      sendTime: timeText(world.now()),
      playerId,
      vipLv,
    };
    channel.push(line);
    channel.splice(0, channel.length - chat.history);
    speakerOf(player).spokeAt = world.now();
    players.save();
    forgetClosed();
    for (const [connection, member] of members) {
      if (channelOf(member.player, member.type) === channel) connection.send(HomeChatSendMsg, line);
    }
  }

  const handlers = byId<Connection>([
    on(HeartBeatMsg, (connection) => connection.send(HeartBeatMsg, { timestamp: timestampOf(world.now()) })),

    on(HomeChatEnterRoomMsg, (connection, { token, type }) => {
      const player = players.byToken(token);
      if (!player) return connection.send(HomeErrorCodeMsg, { code: HomeErrorCode.USER_NOT_LOGIN });
      const vipLevel = vipLevelOf(type);
      forgetClosed();
      members.set(connection, { token, player, type });
      connection.send(HomeChatEnterRoomMsg, {
        isSend: player.vipLevel >= vipLevel,
        vipLevel,
        users: channelOf(player, type),
      });
    }),

    on(HomeChatSendMsg, (connection, { words, type }) => {
      // The token may have been revoked since the channel was entered.
      const player = players.byToken(members.get(connection)?.token ?? '');
      if (!player) return connection.send(HomeErrorCodeMsg, { code: HomeErrorCode.USER_NOT_LOGIN });
      const channel = channelOf(player, type);
      if (!channel) return connection.send(HomeErrorCodeMsg, { code: NOT_ALLOWED });
      const code = check(player, type, words);
      if (code) connection.send(HomeErrorCodeMsg, { code });
      else post(player, channel, words);
    }),
  ]);

  return {
    status: () => ({ chat: CHAT_SOCKET }),
    sockets: { [CHAT_SOCKET]: (client) => new Connection(world, client, handlers, new Map()) },
  };
}
