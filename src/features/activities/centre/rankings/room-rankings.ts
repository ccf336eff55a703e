/*
 * Holds what differs between the special rooms' rankings and brings their replies to one format. A
 * record gives the room, the request, the look and the rules for an activity type; the reply to
 * its request goes to `readRoomRank`, which reads the rows with `readRow` and adds the player's
 * own entry. Both try several field names in turn, so a new room needs a record here and a reply
 * whose fields are among those tried.
 */
import { gx, type HttpLink, Linker, ROOM } from '#framework';
import type {
  CrystalRankReply,
  PirateRankReply,
  PointsRankReply,
  RoomRankRow,
} from '#src/room/rankings/endpoints.ts';
import { getUserName } from '#src/room/rankings/rows.ts';
import { type ItemCount, parseAwards, RankDay, type RankEntry, type RankPage } from '#ui';
import { ActivityType } from '../pages.ts';

/**
 * The intersection lets one reader try the fields of each kind of reply without first finding out
 * which kind it has.
 */
type RoomRankReply = PointsRankReply & CrystalRankReply & PirateRankReply;

export interface RoomRankEntry extends RankEntry {
  addScore: number;
  award: ItemCount[];
}

interface RoomRanking {
  roomId: number;
  /** Builds the request for a page, or returns `undefined` if the ranking has no such page. */
  link(page: number, count: number): HttpLink<RoomRankReply | undefined> | undefined;
  color: number;
  dateColor: number;
  /** The banner's pictures: the middle one, and those beside it. */
  pictures: [string, string, string];
  rules: string[];
}

const DAILY_RESET = '排行榜每天0:00重置，名次奖励以榜上显示的为准。';

/** The rankings of the special rooms, by activity type. */
export const ROOM_RANKINGS: Record<number, RoomRanking> = {
  [ActivityType.pokerRanking]: {
    roomId: ROOM.poker,
    link: (page, count) => Linker('GetTodayRankList', { page, count }),
    color: 0x25b864,
    dateColor: 0x1466b8,
    pictures: ['pokerKing', 'pokerSpades', 'pokerHearts'],
    rules: [
      '在扑克海域捕鱼可以收集花色，用花色兑换奖励可以获得积分。',
      DAILY_RESET,
      '点击“立即前往”，进入扑克海域。',
    ],
  },
  [ActivityType.crystalRanking]: {
    roomId: ROOM.crystal,
    // This request carries no page number, so it is made for page 1 only; asking for page 2 would
    // send the same request again.
    link: (page) => (page === 1 ? Linker('GetCrystalRank') : undefined),
    color: 0x7d4df5,
    dateColor: 0xffffff,
    pictures: ['magicCrystal', 'crystalToken', 'warhead3'],
    rules: [
      '捕获魔晶鱼，可以获得魔晶和积分。',
      `魔晶可以兑换弹头和金币，积分决定您的名次。${DAILY_RESET}`,
      '点击“立即前往”，去捕获魔晶鱼吧。',
    ],
  },
  [ActivityType.stoneRanking]: {
    roomId: ROOM.stone,
    link: (page, count) => Linker('GetBoxTodayRank', { page, count }),
    color: 0xe86a2c,
    dateColor: 0xc1522d,
    pictures: ['redStone', 'yelloStone', 'purpleStone'],
    rules: [
      '捕获奖金鱼可以获得原石，每颗原石都有积分，炮倍越高积分越多。',
      DAILY_RESET,
      '点击“立即前往”，去收集原石吧。',
    ],
  },
  [ActivityType.pirateRanking]: {
    roomId: ROOM.pirate,
    // The names differ from the other requests: here `pageNum` is the number of rows and `pageIdx`
    // is the page.
    link: (pageIdx, pageNum) => Linker('GetPirateRank', { pageIdx, pageNum, type: RankDay.today }),
    color: 0x1aa7c9,
    dateColor: 0x0456a5,
    pictures: ['pirateScore', 'pirateStone', 'chest-wood-open'],
    rules: ['在海盗湾捕获海盗，可以获得积分。', DAILY_RESET, '点击“立即前往”，去挑战海盗吧。'],
  },
};

const SHOWN_AWARDS = 2;

/** Reads a list of items as JSON, or an award text. */
function readAwards(award = ''): ItemCount[] {
  // A text that starts with a bracket is parsed as JSON, any other by `parseAwards`. If either
  // throws, the entry has no awards and the rest of the page still loads. A null award isn't
  // replaced by the default, and ends in the catch too.
  try {
    return award.startsWith('[') ? JSON.parse(award) : parseAwards(award);
  } catch {
    return [];
  }
}

/**
 * With `||`, a zero or empty field is passed over like a missing one: index 0 with rank 3 gives
 * rank 3, and a row with neither gives -1.
 */
const readRow = (row: RoomRankRow): RoomRankEntry => ({
  rank: row.index || row.rank || -1,
  userId: row.userId,
  userName: getUserName(row.userName || row.nickName || ''),
  score: row.integral || row.pokerPoints || row.score || 0,
  addScore: row.addScore ?? 0,
  award: (row.propInfos ?? row.propInfoList ?? readAwards(row.award)).slice(0, SHOWN_AWARDS),
});

/** Converts the replies of all four rooms to one format. */
export function readRoomRank(type: number, reply: RoomRankReply): RankPage<RoomRankEntry> {
  const rows = (reply.rank ?? reply.rankAwardResponses ?? []).map(readRow);
  // The crystal player's own award is taken from their row, so a player who isn't among the rows
  // has none.
  const award =
    type === ActivityType.crystalRanking
      ? rows.find(({ userId }) => userId === gx.account.userId)?.award
      : readAwards(reply.selfAward ?? reply.award).slice(0, SHOWN_AWARDS);
  const score = reply.selfScore || reply.integral || reply.selfCrystal || reply.points || 0;
  // Unlike in the rows, `??` keeps an own rank of 0; -1 is used only when both fields are absent.
  return { rows, own: { rank: reply.selfRank ?? reply.idx ?? -1, score, award } };
}
