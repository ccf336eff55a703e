import { message } from '#src/framework/wire/message.ts';

export const FightResultMsg = message('FightResultMsg', 24, {
  receive: {
    scoreGain: 'int',
    scoreFinal: 'int',
    scoreTodayTop: 'int',
    scoreRepeatAdd: 'int',
    scoreLevelAdd: 'int',
    scoreVipAdd: 'int',
    awardJewels: 'int',
    /** Prop id and amount with a colon between. */
    awardProp: 'string',
    nextScoreRepeatAdd: 'int',
  },
});

/** Asks for the task that runs against the clock; its targets are fish kinds. */
export const FightTaskInfoMsg = message('FightTaskInfoMsg', 25, {
  receive: {
    hasTask: 'byte',
    timeStart: 'int',
    timeFinish: 'int',
    scoreFinish: 'int',
    targetFishes: { name: 'string', total: 'byte', done: 'byte' },
  },
});

export const FightTaskAwardMsg = message('FightTaskAwardMsg', 26, {
  receive: { scoreGain: 'int', scoreTotal: 'int' },
});
