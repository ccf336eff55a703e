/*
 * Runs an event in which players collect words from payments, fishing, sign-ins, invitations and a
 * lottery, and are shown a cash jackpot that complete sets share. Listeners and the room's `drops`
 * hook decide when a word is due. `grant` hands it over at once, while `mailWord` attaches it to a
 * mail. Sources with a limit are counted by `takeFrom` in the round's progress, and each word won
 * also scores on the weekly leaderboard. The hints on how to obtain a word are built from the same
 * tables that drive the drops.
 */
import type { NewYearInfo, WordWay } from '#src/features/lobby-events/new-year/endpoints.ts';
import {
  CHANNELS,
  DEFAULT_ROOM,
  KOI,
  NEW_YEAR,
  type WordCondition,
} from '#src/features/lobby-events/new-year/words.ts';
import { OPEN_BAND, wordForPrice } from '#src/features/lobby-events/recharge-drops/drop-rules.ts';
import { SpringFestivalMsg } from '#src/room/messages/index.ts';
import type { GameServer } from '../../game-server.ts';
import { activityIdOf } from '../../kit/activity.ts';
import { bannerLines, plainText, postBanner } from '../../kit/banner.ts';
import { dayOf, type Round, roundOf } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { Leaderboard } from '../../kit/leaderboard.ts';
import { sendMail } from '../../kit/mail.ts';
import { type Player, periodicState, propIds } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { ruleUrlOf } from '../../kit/rule-picture.ts';
import type { Catch } from '../../room/plugin.ts';
import { items } from '../../tables/items.ts';
import {
  newYear,
  rechargeBands,
  type Word,
  wordRankPrizes,
  wordSources,
  words,
} from '../../tables/new-year.ts';
import { rooms } from '../../tables/rooms.ts';
import { Bonds } from '../invitations/invite-codes.ts';
import { allSets } from './word-sets.ts';

const BOARD = 'words';
const activityId = activityIdOf({ type: NEW_YEAR });
/** The client holds a word back during the koi's animation, so the message must follow the catch. In milliseconds. */
const AFTER_CATCH = 300;
/** The diamond lottery has this word among its own prizes. */
const LOTTERY_WORD = 'wordGuang';

/**
 * The keys of `given` must match those of `wordSources`, because `takeFrom` uses one name to index
 * both.
 */
const progressOf = periodicState('newYear', newYear.days, () => ({
  signDays: 0,
  fishValue: 0,
  /** How many words each source has given. */
  given: { signIn: 0, invitations: 0, koi: 0, fishing: 0 },
}));

const bands = rechargeBands.map(({ word, min, max }) => ({
  wordTag: propIds[word],
  rechargeMoneyMin: min,
  rechargeMoneyMax: max,
}));
/**
 * Goes back from a prop id to its word. The id may come from a request, so callers must expect
 * undefined for an unknown one.
 */
const wordOf = (propId: unknown) => words.find((word) => propIds[word] === propId);
const phrase = words.map((word) => items[word].name).join('');

/**
 * The condition travels as a JSON string. The lottery and the recharge bands pass no `maxNum`,
 * which leaves it undefined.
 */
const way = (channel: number, descr: string, condition: WordCondition, maxNum?: number): WordWay => ({
  channel,
  descr,
  wordCondition: JSON.stringify(condition),
  maxNum,
});

function waysTo(word: Word): WordWay[] {
  const { signIn, invitations, koi, fishing } = wordSources;
  // Each comparison yields `false` for a source that doesn't give this word, and the filter at the
  // end drops those. A word in several recharge bands gets one row for each band.
  return [
    word === signIn.word &&
      way(CHANNELS.signIn, `累计签到${signIn.days}天，邮件发放`, { days: signIn.days }, signIn.maxNum),
    word === invitations.word &&
      way(
        CHANNELS.invitations,
        `邀请${invitations.friends}位好友，邮件发放`,
        { invitationNum: invitations.friends },
        invitations.maxNum,
      ),
    word === LOTTERY_WORD && way(CHANNELS.lottery, '参与钻石抽奖有机会获得', {}),
    ...rechargeBands
      .filter((band) => band.word === word)
      .map(({ min, max }) =>
        way(
          CHANNELS.recharge,
          max === OPEN_BAND ? `单笔充值每满${min}元` : `单笔充值满${min}元且不足${max}元`,
          { rechargeMoneyMin: min, rechargeMoneyMax: max },
        ),
      ),
    word === koi.word &&
      way(
        CHANNELS.fishing,
        `在${rooms[koi.roomId]!.name}等渔场捕获锦鲤`,
        { fishConfigId: KOI, roomConfigId: koi.roomId },
        koi.maxNum,
      ),
    fishing.words.some((each) => each === word) &&
      way(CHANNELS.fishing, '在渔场捕鱼有机会掉落', { roomConfigId: DEFAULT_ROOM }, fishing.maxNum),
  ].filter((each) => each !== false);
}

/** The word collection: words drop from payments, fish and goals, and complete sets share a cash jackpot. */
export default function wordCollection(server: GameServer): Feature {
  const { events, world } = server;
  const invitations = new Bonds(server, 'invitation');
  const board = new Leaderboard(server, BOARD, {
    topScore: newYear.topScore,
    prizes: wordRankPrizes,
    mail: { title: '集字排行', period: 'week' },
  });
  // A function and not a constant, so that a running server moves on to the next round.
  const round = () => roundOf(newYear.days, world.now());

  // Pays the words, scores them and announces them. The caller gets the changes and decides how
  // they reach the client. The banner carries colour markup, so the player's name goes through
  // `plainText` first.
  function grant(player: Player, word: Word, count = 1) {
    const changes = player.change({ [word]: count });
    board.add(player, count);
    postBanner(server, `恭喜${plainText(player.name)}获得<color=#ffe04a>“${items[word].name}”</color>字！`, {
      board: BOARD,
    });
    return changes;
  }

  /** Counts one word against a source's limit; false if the limit has been reached. */
  function takeFrom(player: Player, name: keyof typeof wordSources) {
    // Checking and counting are one step, so call this only when the word will really be given.
    // With a `maxNum` of 2, three calls return true, true and false.
    const { given } = progressOf(player, world.now());
    if (given[name] >= wordSources[name].maxNum) return false;
    given[name]++;
    return true;
  }

  /** Goals are reached in other features' requests, whose responses can't carry the word. */
  function mailWord(player: Player, name: 'signIn' | 'invitations') {
    if (!takeFrom(player, name)) return;
    const { word } = wordSources[name];
    // The score counts when the mail is sent, not when its attachment is claimed.
    board.add(player, 1);
    sendMail(server, player, {
      title: '集字活动奖励',
      content: `您完成了集字任务，获得“${items[word].name}”字！`,
      attachment: { [word]: 1 },
    });
  }

  // More than a count: reaching the goal also mails the word. Only bonds made since the start of
  // the round are counted. Each call after the goal tries `mailWord` again, so the source's
  // `maxNum` is what ends the mails.
  function countInvitations(player: Player) {
    const count = invitations.to(player).filter(({ boundAt }) => boundAt >= round().start).length;
    if (count >= wordSources.invitations.friends) mailWord(player, 'invitations');
    return count;
  }

  function wordFromCatch({ seat: { player }, fish }: Catch): Word | undefined {
    // A koi that gives its word adds nothing to the fish value. Once the koi limit is reached, it
    // counts like any other fish.
    if (fish.kind === 'fish_jinli' && takeFrom(player, 'koi')) return wordSources.koi.word;
    const { fishValue, words: inTurn } = wordSources.fishing;
    const progress = progressOf(player, world.now());
    progress.fishValue += fish.value;
    if (progress.fishValue < fishValue) return undefined;
    // Keeps the remainder for the next word. With a threshold of 1000, a progress of 900 and a
    // fish worth 2300 make 3200, which leaves 200 and gives one word, not three.
    progress.fishValue %= fishValue;
    // The words take turns by the number already given: with two words, counts of 0, 1 and 2 pick
    // the first, the second and the first again. It must be read before `takeFrom` raises that
    // count.
    const word = inTurn[progress.given.fishing % inTurn.length];
    return takeFrom(player, 'fishing') ? word : undefined;
  }

  events.on('payment', ({ player, price }) => {
    const drop = wordForPrice(bands, price);
    // The price bands are built from words, so the prop id of a drop leads back to one.
    if (drop) grant(player, wordOf(drop.propId)!, drop.propNum);
  });

  events.on('lotteryWon', ({ player, items: won }) => {
    // The word is already among the lottery's winnings, so only the score is added; `grant` would
    // hand it out a second time.
    if (won[LOTTERY_WORD]) board.add(player, won[LOTTERY_WORD]);
  });

  events.on('signIn', ({ player }) => {
    // Sign-ins past the goal try again, and the limit in `takeFrom` decides. With a goal of 3 days
    // and a `maxNum` of 1, the third sign-in mails the word and the fourth does nothing.
    if (++progressOf(player, world.now()).signDays >= wordSources.signIn.days) mailWord(player, 'signIn');
  });

  // `end` is the first moment after the round, so a millisecond is taken off to show its last day.
  // Building the info also calls `countInvitations`, which may mail a word.
  const info = (player: Player, _: unknown, { start, end }: Round): NewYearInfo => ({
    activityId,
    status: true,
    jackpot: newYear.jackpot,
    userWordTagInfos: words.map((word) => ({ wordTag: propIds[word], wordNum: player.count(word) })),
    sumWordTagNum: allSets(server),
    startDate: dayOf(start),
    endDate: dayOf(end - 1),
    description: `集齐“${phrase}”四个字即可瓜分现金奖池，点击文字查看获取途径。`,
    awardDescription: '集齐的套数越多，分得的现金越多；提现会消耗已集齐的字。',
    rule: ruleUrlOf(BOARD),
    signDays: progressOf(player, world.now()).signDays,
    invitationNum: countInvitations(player),
  });

  return {
    activities: [{ type: NEW_YEAR, name: '集字赢现金', days: newYear.days, hasTab: false, info }],

    rules: {
      [BOARD]: [
        `充值、捕鱼、签到、邀请好友和抽奖都可以获得“${phrase}”中的字。`,
        `每集齐一套，即可按全服的套数瓜分${newYear.jackpot}元现金奖池。`,
        '提现会消耗已集齐的字；没有用完的字保留到下一期。',
        '集字排行每周结算一次，奖励通过邮件发放。',
      ],
    },

    // Worked out on each call, since the end time moves on with the rounds. The end of this round
    // already belongs to the next one, whose end is then converted from milliseconds to seconds.
    userConfig: () => ({
      wordTagInitConfig: {
        activityId,
        wordTagStatus: true,
        // Rounds follow each other without a gap, and a client that stays logged in doesn't fetch this again.
        endTime: roundOf(newYear.days, round().end).end / 1000,
        words: words.map((word) => propIds[word]),
        rechargeCondition: bands.map(({ wordTag, ...band }) => ({
          wordTag,
          wordCondition: JSON.stringify(band),
        })),
      },
    }),

    forPlayers: {
      GetNewWordConfig(_, { tagId }) {
        const word = wordOf(tagId);
        if (!word) throw new Refusal('没有这个字');
        return waysTo(word);
      },
      GetNewYearRank: (player, { page, count }) => board.ranking('week').reply(player, page, count),
      // The fixed line keeps the list from being empty before anyone has won a word.
      GetNewYearHorseRaceLamp: () => ({
        messages: [
          ...bannerLines(server, BOARD).slice(-5),
          { content: `集齐“${phrase}”，瓜分${newYear.jackpot}元现金！`, type: 10 },
        ],
      }),
    },

    room: {
      drops(caught) {
        const { seat } = caught;
        // Match rooms skip `wordFromCatch` altogether, so their fish don't add to the fish value
        // either.
        const word = rooms[seat.table.roomId]?.match ? undefined : wordFromCatch(caught);
        if (!word) return undefined;
        seat.report(grant(seat.player, word));
        // Built after `grant`, so the total includes the new word, and before the delay, so later
        // catches don't alter it. The hook itself returns undefined because the word has already
        // been paid and reported.
        const message = { propId: propIds[word], propNum: 1, totalNum: seat.player.count(word) };
        world.after(AFTER_CATCH, () => seat.send(SpringFestivalMsg, message));
        return undefined;
      },
    },
  };
}
