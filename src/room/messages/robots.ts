import { message } from '#src/framework/wire/message.ts';
import { fishTarget, hitReport, hitResult } from './records.ts';

// One player's client acts for the robots at the table. The server responds with the messages of an ordinary seat.

export const RobotHitFishMsg = message('RobotHitFishMsg', 18, {
  send: { ...hitReport, roomId: 'int', userId: 'int' },
  receive: hitResult,
  optional: { props: { propId: 'int' } },
});

export const RobotFireMsg = message('RobotFireMsg', 19, { send: { rotation: 'float', place: 'byte' } });

export const RobotLevelMsg = message('RobotLevelMsg', 21, {
  send: { level: 'int', userId: 'int' },
  receive: { place: 'byte', level: 'int' },
});

export const RobotPropMsg = message('RobotPropMsg', 22, {
  send: { propId: 'int', userId: 'int' },
  receive: { place: 'byte', propId: 'int', propTime: 'int' },
});

export const RobotLocateMsg = message('RobotLocateMsg', 23, {
  send: { targets: fishTarget, userId: 'int' },
  receive: { place: 'byte', targets: fishTarget },
});
