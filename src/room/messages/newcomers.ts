import { message } from '#src/framework/wire/message.ts';

export const TaskNewBieMsg = message('TaskNewBieMsg', 17, {
  receive: { taskId: 'int', taskStatus: 'byte', progress: 'int' },
});

export const RedPacketTaskButtonMsg = message('RedPacketTaskButtonMsg', 45, {
  receive: { propId: 'int', propNumAdd: 'int', propNum: 'int' },
  optional: { packetTime: 'int' },
});

/** The new player's red pack: the coins fired so far, the amount needed for a draw, and the prizes. */
export const NewPlayerFireInfoMsg = message('NewPlayerFireInfoMsg', 66, {
  receive: { isFinish: 'byte' },
  optional: {
    jumpRoomId: 'int',
    endTime: 'int',
    curWaterFlow: 'int',
    needWaterFlow: 'int',
    remainDrawTimes: 'byte',
    awards: { awardId: 'int', propId: 'int', propNum: 'int' },
  },
  parseResult(info) {
    // Only a finished task needs none of the other fields.
    if (!info.isFinish && !info.awards)
      throw new RangeError('The frame of a running red pack has no prizes.');
    const { isFinish, jumpRoomId = 0, endTime = 0, awards = [] } = info;
    const { curWaterFlow = 0, needWaterFlow = 0, remainDrawTimes = 0 } = info;
    return { isFinish, jumpRoomId, endTime, curWaterFlow, needWaterFlow, remainDrawTimes, awards };
  },
});

export const NewPlayerFireDrawMsg = message('NewPlayerFireDrawMsg', 67, {
  send: { needWaterFlow: 'int' },
  receive: { awardId: 'int' },
});

export const NewPlayerFireTimesUpdateMsg = message('NewPlayerFireTimesUpdateMsg', 68, {
  receive: { roomId: 'int', curWaterFlow: 'int' },
});

/** Turns the red pack into credit for a phone number. */
export const NewPlayerFireExchangeMsg = message('NewPlayerFireExchangeMsg', 69, {
  send: { phoneNum: 'string' },
  receive: { result: 'byte' },
  optional: { msg: 'string' },
});
