import { message } from '#src/framework/wire/message.ts';

export const FightResultMsg = message('FightResultMsg', 24, {
  receive: { scoreGain: 'int', scoreFinal: 'int' },
  optional: {
    scoreTodayTop: 'int',
    scoreRepeatAdd: 'int',
    scoreLevelAdd: 'int',
    scoreVipAdd: 'int',
    awardJewels: 'int',
    /** Prop id and amount, separated by a colon. */
    awardProp: 'string',
    nextScoreRepeatAdd: 'int',
  },
});

/** Requests the timed task. Its targets are fish kinds. */
export const FightTaskInfoMsg = message('FightTaskInfoMsg', 25, {
  receive: { hasTask: 'byte' },
  optional: {
    timeStart: 'int',
    timeFinish: 'int',
    scoreFinish: 'int',
    targetFishes: { name: 'string', total: 'byte', done: 'byte' },
  },
  // A response that ends before its targets holds no task.
  parseResult: ({ hasTask, timeStart = 0, timeFinish = 0, scoreFinish = 0, targetFishes }) => ({
    hasTask: targetFishes ? hasTask : 0,
    timeStart,
    timeFinish,
    scoreFinish,
    targetFishes: targetFishes ?? [],
  }),
});

export const FightTaskAwardMsg = message('FightTaskAwardMsg', 26, {
  receive: { scoreGain: 'int', scoreTotal: 'int' },
});
