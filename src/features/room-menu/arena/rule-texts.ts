/*
 * Composes the rule popup's rich texts from the numbers in terms.ts, so that a change there also
 * changes the wording. Small functions phrase what both matches share, and `RULE_TEXTS` adds what
 * is particular to each.
 */
import { dailyTerms, grandBonuses, grandTerms, type MatchTerms, RAGE_SHARE } from './terms.ts';

const coins = (amount: number) => `<color=#d81e1e>${amount}金币</color>`;
/**
 * Takes a share, so 0.01 becomes 1%. The repeat and VIP bonuses are already percentages and must
 * not pass through it.
 */
const percent = (share: number) => `${Math.round(share * 100)}%`;
const numbered = (...points: string[]) =>
  points.map((point, index) => `${index + 1}. ${point}`).join('<br/><br/>');

/**
 * The ticket line is spread in only if tickets are allowed, and numbering follows: four points for
 * the daily match, five for the grand one. Negative `plays` read as unlimited.
 */
const entryRules = ({ start, signEnd, end, cannonLevel, freePlays, plays, fee, tickets }: MatchTerms) =>
  numbered(
    `比赛时间为每日${start}-${end}，${signEnd}停止报名。`,
    `解锁${cannonLevel}倍炮即可参赛，每天有${freePlays}次免费机会。`,
    `重复挑战每次需要${coins(fee)}，${plays < 0 ? '次数不限' : `每天最多参赛${plays}次`}。`,
    ...(tickets ? [`比赛券可以代替报名费，每天最多使用${tickets}张。`] : []),
    '排名以当天的最高积分为准。',
  );

const bullets = ({ shots }: MatchTerms) =>
  `每局有${shots}发子弹，打完即结算；比赛关闭时子弹未耗尽，本局积分清空。`;
const repeats = ({ repeatBonus: { step, most } }: MatchTerms) =>
  `每重复挑战一次，积分加成提高${step}%，最高${most}%。`;

const SCORING = '捕获一条鱼，获得与其倍数相同的积分；完成限时任务另有积分奖励。';
const TIES = '积分相同时，先达到该积分的玩家排名靠前。';
const MAIL = '每日排名奖励于次日0点通过邮件发放。';

const { level, perVipLevel, firstPlay } = grandBonuses;

/** Rich texts by match (daily, grand) and topic (entry, match, awards). */
export const RULE_TEXTS = [
  [
    entryRules(dailyTerms),
    numbered(
      bullets(dailyTerms),
      '所有玩家统一使用1倍炮，开炮不消耗金币，捕鱼也不获得金币。',
      SCORING,
      repeats(dailyTerms),
    ),
    numbered(TIES, MAIL),
  ],
  [
    entryRules(grandTerms),
    numbered(
      bullets(grandTerms),
      `可使用${grandTerms.cannonLevel}倍及以上的已解锁炮倍。开炮消耗金币，捕鱼获得金币，比赛中可随时购买金币。`,
      `${SCORING}狂暴增加的倍率按${percent(RAGE_SHARE)}计分。`,
      `${level.from}倍炮以上每${level.step}倍加成${percent(level.gain)}，最高${percent(level.most)}；VIP每级加成${perVipLevel}%。`,
      `${repeats(grandTerms)}周积分为每日最高积分之和。`,
    ),
    numbered(
      TIES,
      MAIL,
      `每天首局积分达到${firstPlay.score}，立即获得${firstPlay.jewels}钻石。`,
      '周冠军奖励于每周一0点通过邮件发放。',
    ),
  ],
];
