import { message } from '#src/framework/wire/message.ts';
import { propCount } from '#src/platform/account/messages.ts';

const wheelFields = { propId: 'int', propNum: 'int', rewardId: 'int', rewardLv: 'int' } as const;

/** The treasure box, in the form of a fish spawn. */
const treasureBox = {
  timestamp: 'int',
  type: 'byte',
  id: 'int',
  name: 'string',
  time: 'int',
  path: 'short',
  boxState: 'short',
  maxReward: 'int',
} as const;

/** Summons a pirate boat, which may bring a treasure box or a wheel. */
export const PirateCallBoatMsg = message('PirateCallBoatMsg', 31, {
  receive: {
    userId: 'int',
    propInfo: propCount,
    eventId: 'int',
    stoneNum: 'int',
    boatLevel: 'int',
    place: 'byte',
  },
  optional: { turntableRewardConfig: wheelFields, ...treasureBox },
  parseResult: (boat) => ({ ...boat, turntableRewardConfig: boat.turntableRewardConfig ?? [] }),
});

/** Spins the wheel. */
export const PirateTurntableEventDropMsg = message('PirateTurntableEventDropMsg', 32, {
  receive: { playerId: 'int', rewardIndex: 'int', place: 'byte', propInfo: propCount },
});

/** Has no listener: a box arrives with its boat's message. */
export const PirateBoxFishMsg = message('PirateBoxFishMsg', 33, { receive: treasureBox });

export const PirateFishDropMsg = message('PirateFishDropMsg', 34, {
  receive: {
    playerId: 'int',
    pirateStoneNum: 'int',
    integralNum: 'int',
    integralAddNum: 'int',
    fishId: 'int',
    place: 'byte',
  },
});

/** What a hit on the treasure box paid. */
export const PirateBoxEventDropMsg = message('PirateBoxEventDropMsg', 35, {
  receive: { playerId: 'int', coinNumber: 'int', place: 'byte' },
  optional: { boxState: 'byte', maxReward: 'int' },
});

export const PirateTurntableConfigMsg = message('PirateTurntableConfigMsg', 36, {
  receive: { coinNumber: 'int', turntableRewardConfig: wheelFields },
});
