/*
 * Hands out cards of three kinds and turns them into prizes. A daily claim and caught fish add
 * normal cards, payments add medium ones, and game coins buy super ones. The grade of a kind's
 * next card is stored in the player's state, so what the client is told and what scratch pays out
 * agree. Scratch then picks a prize within the grade and records it for the player and in a
 * history shared by the server, and the award handler grants the sum of all prizes at once.
 */
import { addPayment } from '#src/features/lobby-events/recharge-drops/drop-rules.ts';
import {
  CARD_KINDS,
  CARD_NAMES,
  type CardKind,
  GRADES,
  kindOfType,
  TypeMap,
} from '#src/features/lobby-events/scratch-cards/card-types.ts';
import type { ScratchInfo, ScratchRecord } from '#src/features/lobby-events/scratch-cards/endpoints.ts';
import { ACTIVITY } from '#src/platform/account/activity-types.ts';
import { ScratchCardDropMsg } from '#src/room/messages/index.ts';
import type { GameServer } from '../game-server.ts';
import { bannerLines, plainText, postBanner } from '../kit/banner.ts';
import { isCount } from '../kit/checks.ts';
import { dayOf, type Round, timeText } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { pageOf } from '../kit/leaderboard.ts';
import { type Items, type Player, playerState, propIds } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { ruleUrlOf } from '../kit/rule-picture.ts';
import { seededPlayers } from '../kit/seeded-players.ts';
import { draw, oneOf } from '../room/chance.ts';
import { rooms } from '../tables/rooms.ts';
import { gradeWeights, type ScratchPrize, scratchCards, scratchPrizes } from '../tables/scratch-cards.ts';

/**
 * One key for the banners, the rule text and its picture, so they have to change together.
 */
const BOARD = 'scratch';
/** The grades that are announced. */
const NEWS_GRADES = ['一等奖', '二等奖'];
const SEEDED_RECORDS = 10;
const SEEDED_RECORD_GAP = 17 * 60 * 1000;

export const scratchCardsOf = playerState('scratchCards', () => ({
  counts: { super: 0, medium: 0, normal: 0 },
  /** The grade of each kind's next card, as an index. It is fixed once the client has asked for it. */
  nextGrades: {} as Partial<Record<CardKind, number>>,
  /** Progress towards the next medium card (`yuan`) and the next normal one (`fishValue`). */
  yuan: 0,
  fishValue: 0,
  claimedOn: '',
  records: [] as ScratchRecord[],
}));

const rewardText = ([item, count]: ScratchPrize) => `${propIds[item]}:${count}`;
const prizesOf = (grade: number) =>
  scratchPrizes[grade]!.map(([item, propNum]) => ({ propId: propIds[item], propNum }));
/**
 * The time has to stay the first field, because seededHistory reads it back from there.
 */
const historyLine = (name: string, { updateTime, drawType, reward }: ScratchRecord) =>
  [updateTime, name, drawType, reward].join(',');

function readKind(type: unknown) {
  const kind = kindOfType(type);
  if (!kind) throw new Refusal('没有这种卷轴');
  return kind;
}

function readCount(count: unknown, most = Number.MAX_SAFE_INTEGER) {
  if (!isCount(count, most)) throw new Refusal('数量有误');
  return count;
}

/** Scratch cards come from a daily claim, payments, coins and fish. Each wins a prize of one of four grades. */
export default function scratchCardEvent(server: GameServer): Feature {
  const { events, world } = server;
  const history = server.state('scratchHistory', () => ({ lines: [] as string[] }));
  // Compares days instead of keeping a flag, so the claim opens again on a new day without a
  // reset.
  const hasClaimed = (player: Player) => scratchCardsOf(player).claimedOn === dayOf(world.now());

  function nextGrade(player: Player, kind: CardKind) {
    const { nextGrades } = scratchCardsOf(player);
    const weights = gradeWeights[kind];
    // Grade 0 is the top one and is falsy, so a plain "or" would throw it away and draw again;
    // this draws only when nothing is stored.
    nextGrades[kind] ??= draw(world, [...weights.keys()], (grade) => weights[grade]!);
    return nextGrades[kind];
  }

  /** Spends one card and records its prize, which the caller grants. */
  function scratch(player: Player, kind: CardKind): ScratchPrize {
    const cards = scratchCardsOf(player);
    const grade = nextGrade(player, kind);
    const prize = oneOf(world, scratchPrizes[grade]!);
    // Without this, the next card of the kind would get the same grade again.
    delete cards.nextGrades[kind];
    // Doesn't check for zero; the caller has to make sure that enough cards are left.
    cards.counts[kind]--;
    const record = { updateTime: timeText(world.now()), drawType: TypeMap[kind], reward: rewardText(prize) };
    // Newest first, so the cut drops the oldest records.
    cards.records = [record, ...cards.records].slice(0, scratchCards.keptRecords);
    history.lines = [historyLine(player.name, record), ...history.lines].slice(0, scratchCards.keptRecords);
    // The list covers grades 0 and 1; the lower two find nothing here and stay unannounced.
    const news = NEWS_GRADES[grade];
    if (news)
      postBanner(
        server,
        `恭喜${plainText(player.name)}使用${CARD_NAMES[kind]}，刮中<color=#ffe04a>${news}</color>！`,
        { board: BOARD },
      );
    return prize;
  }

  /** Older than any real record, so that the list isn't empty on a fresh server. */
  function seededHistory() {
    const today = new Date(world.now()).setHours(0, 0, 0, 0);
    // The earlier of today's midnight and the oldest real record. Without records the date doesn't
    // parse and midnight is used. If the oldest is from 20:00 yesterday, the seeded ones start at
    // 19:43 yesterday; if it is from 10:00 today, they start at 23:43 yesterday.
    const oldest = Math.min(today, Date.parse(history.lines.at(-1)?.split(',')[0] ?? '') || today);
    // The indexes reach 99 in the seeded players, and need two prizes in each of grades 1 to 3.
    // The top grade never appears among these records.
    return Array.from({ length: SEEDED_RECORDS }, (_, index) =>
      historyLine(seededPlayers[index * 11]!.name, {
        updateTime: timeText(oldest - (index + 1) * SEEDED_RECORD_GAP),
        drawType: TypeMap[CARD_KINDS[index % CARD_KINDS.length]!],
        reward: rewardText(scratchPrizes[1 + (index % 3)]![index % 2]!),
      }),
    );
  }

  events.on('payment', ({ player, price }) => {
    const cards = scratchCardsOf(player);
    // The rest is kept as progress, so small payments add up to a card.
    const { count, rest } = addPayment(cards.yuan, price, scratchCards.yuanPerMediumCard);
    cards.counts.medium += count;
    cards.yuan = rest;
  });

  function info(player: Player, _: unknown, { end }: Round): ScratchInfo {
    const { counts, yuan } = scratchCardsOf(player);
    return {
      userSupperScratchNum: counts.super,
      userMiddleScratchNum: counts.medium,
      userCommonScratchNum: counts.normal,
      openScratchMaxCount: scratchCards.mostPerUse,
      coinConvertAmount: scratchCards.coinsPerSuperCard,
      dropRechargeAmount: scratchCards.yuanPerMediumCard,
      userRechargeProgress: yuan,
      DayGetCommonScratchNum: hasClaimed(player) ? 0 : scratchCards.freeCards,
      rulesImg: ruleUrlOf(BOARD),
      oneProps: prizesOf(0),
      twoProps: prizesOf(1),
      threeProps: prizesOf(2),
      partakeProps: prizesOf(3),
      endTime: timeText(end),
    };
  }

  return {
    activities: [
      { type: ACTIVITY.scratchCards, name: '魔法卷轴', days: scratchCards.days, hasTab: false, info },
    ],

    rules: {
      [BOARD]: [
        `每天可免费领取${scratchCards.freeCards}张低级魔法卷轴，捕鱼也会掉落。`,
        `累计充值每满${scratchCards.yuanPerMediumCard}元，获得1张中级魔法卷轴。`,
        `每${scratchCards.coinsPerSuperCard}金币可以兑换1张高级魔法卷轴。`,
        '刮出3个皇冠为一等奖，2个为二等奖，1个为三等奖，没有皇冠为参与奖。',
        '卷轴等级越高，越容易刮出大奖。',
      ],
    },

    forPlayers: {
      // Asking fixes the grade, so asking again before the card is scratched gives the same
      // answer.
      GetGuaGuaKaEndingUrl: (player, _, { appended }) => ({
        awardGrade: GRADES[nextGrade(player, readKind(appended))]!,
      }),

      GetGuaGuaKaAwardUrl(player, _, { appended }) {
        // The text has the form 5&scratchType=2, which splits into the count and the type. If the
        // type is absent it is undefined, and readKind decides on it.
        const [number, type] = appended.split('&scratchType=');
        const kind = readKind(type);
        const count = readCount(Number(number), scratchCards.mostPerUse);
        // This is the live object that scratch reduces, so the reply reports what is left of the
        // kind just used, whichever it is.
        const { counts } = scratchCardsOf(player);
        // Has to come before the scratching, which takes cards without looking at the count.
        if (counts[kind] < count) throw new Refusal('数量不足');
        // The first card uses the stored grade, if there is one; the others are drawn on the spot.
        const prizes = Array.from({ length: count }, () => scratch(player, kind));
        const won: Items = {};
        // Adds up repeated items: two prizes of 5 of the same item are granted as 10.
        for (const [item, amount] of prizes) won[item] = (won[item] ?? 0) + amount;
        return {
          ...player.change(won),
          UserScratchInfos: prizes.map((prize) => ({ reward: rewardText(prize) })),
          userCommonScratchNum: counts[kind],
        };
      },

      GetGuaGuaKaReciveUrl(player) {
        if (hasClaimed(player)) throw new Refusal('今天已经领取过了');
        const cards = scratchCardsOf(player);
        cards.claimedOn = dayOf(world.now());
        cards.counts.normal += scratchCards.freeCards;
        return { userCommonScratchNum: cards.counts.normal };
      },

      ExchangeGuaGuaKaUrl(player, { convertNum }) {
        const count = readCount(convertNum);
        // The coins go first, so a throw here leaves the cards as they were.
        player.change({ coin: -count * scratchCards.coinsPerSuperCard });
        const { counts } = scratchCardsOf(player);
        counts.super += count;
        return { userCurrCoin: player.coins, userSupperScratchNum: counts.super };
      },

      // Seeded lines are older than the real ones, so appending them keeps the newest first across
      // pages.
      GetGuaGuaKaHistoryUrl: (_, { page, count }) =>
        pageOf([...history.lines, ...seededHistory()], page, count),
      GetGuaGuaKaMyHistoryUrl: (player, { page, count }) =>
        pageOf(scratchCardsOf(player).records, page, count),
      GetGuaGuaKaHorseUrl: () => ({
        messages: [
          ...bannerLines(server, BOARD).slice(-5),
          { content: '每天免费领取魔法卷轴，刮出三个皇冠赢大奖！' },
        ],
      }),
    },

    room: {
      drops({ seat, fish }) {
        // Fish caught in match rooms bring no progress and no cards.
        if (rooms[seat.table.roomId]?.match) return undefined;
        const cards = scratchCardsOf(seat.player);
        cards.fishValue += fish.value;
        // Worked out before the remainder is taken. With 100 per card, 80 saved and a fish worth
        // 250, the sum of 330 gives 3 cards and leaves 30.
        const cardNum = Math.floor(cards.fishValue / scratchCards.fishValuePerCard);
        cards.fishValue %= scratchCards.fishValuePerCard;
        cards.counts.normal += cardNum;
        if (cardNum) seat.send(ScratchCardDropMsg, { cardNum });
        return undefined;
      },
    },
  };
}
