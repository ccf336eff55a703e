/*
 * Fills the arena's popups and the fight menu with sample data, keyed by component name.
 */
import { ROOM } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

const match = {
  matchId: 2,
  matchType: 2,
  roomId: ROOM.awardMatch,
  matchStartTime: '00:00',
  matchSignEndTime: '23:55',
  matchEndTime: '23:59',
};

export default {
  ArenaRankPop: (pop) => pop.init(1, match),
  ArenaRulePop: (pop) => pop.init(1),
  // A start of 0 brings the panel in without the start banner, and the targets show one finished
  // and two unfinished cells.
  FightMenuLayer: ({ taskPanel }) =>
    taskPanel.updateProgress({
      hasTask: 1,
      timeStart: 0,
      timeFinish: 90,
      scoreFinish: 150,
      targetFishes: [
        { name: 'fish_hudieyu', total: 2, done: 2 },
        { name: 'fish_jianyu', total: 3, done: 1 },
        { name: 'fish_denglongyu', total: 1, done: 0 },
      ],
    }),
  // The gain and its three bonuses add up to the final score: 2140 + 43 + 214 + 107 = 2504. With 2
  // plays joined and 1 free, the next one costs coins.
  FightResultPop: (pop) =>
    pop.init(
      {
        scoreGain: 2140,
        scoreFinal: 2504,
        scoreTodayTop: 2504,
        scoreRepeatAdd: 43,
        scoreLevelAdd: 214,
        scoreVipAdd: 107,
        awardJewels: 20,
        awardProp: '2:30000',
        nextScoreRepeatAdd: 4,
      },
      { joinCount: 2, freeCount: 1, matchCount: -1, needDiamond: 20_000 },
      () => {},
    ),
} satisfies Samples;
