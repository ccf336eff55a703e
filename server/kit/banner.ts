import type { GameServer } from '../game-server.ts';

/** The board behind the banner of the lobby and the rooms. An event with a news line of its own names another board. */
const MAIN_BOARD = 'main';
const LINES_PER_BOARD = 30;
const COMMON_MESSAGE = 2;

interface BannerLine {
  /** Rises over time, across all boards. */
  id: number;
  /** Rich text. */
  content: string;
  /** 1 for a system message. */
  type: number;
  /** The channels that a system message is for, joined by ",". */
  channel?: string;
  /** How often it scrolls by. */
  playTime: number;
  priority: number;
  /** In milliseconds since 1970. */
  postedAt: number;
}

type LineOptions = Partial<Pick<BannerLine, 'type' | 'channel' | 'playTime' | 'priority'>> & {
  board?: string;
};

const storeOf = (server: GameServer) =>
  server.state('banner', () => ({ lastId: 0, boards: {} as Record<string, BannerLine[]> }));

/** The latest lines of a board, oldest first. */
export const bannerLines = (server: GameServer, board = MAIN_BOARD): readonly BannerLine[] =>
  storeOf(server).boards[board] ?? [];

/** Posts a line for all players. Pass any text that a player has chosen through `plainText` first. */
export function postBanner(server: GameServer, content: string, options: LineOptions = {}) {
  const { board = MAIN_BOARD, type = COMMON_MESSAGE, channel, playTime = 1, priority = 0 } = options;
  const store = storeOf(server);
  const line = {
    id: ++store.lastId,
    content,
    type,
    channel,
    playTime,
    priority,
    postedAt: server.world.now(),
  };
  store.boards[board] = [...bannerLines(server, board), line].slice(-LINES_PER_BOARD);
}

/** Keeps a name or message from being read as rich-text tags. */
export const plainText = (text: string) => text.replaceAll('<', '＜').replaceAll('>', '＞');
