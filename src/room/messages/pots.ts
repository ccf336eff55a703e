import { message } from '#src/framework/wire/message.ts';

/** The local player's share of the common pot. */
export const SharePotAwardMsg = message('SharePotAwardMsg', 70, {
  receive: {
    /** Prop id and amount, separated by a colon. */
    awardDesc: 'string',
  },
});

export const RoomPoolOpenMsg = message('RoomPoolOpenMsg', 72, {
  receive: { gainCoins: 'int', odds: 'int', coins: 'int' },
  optional: { guide: 'byte' },
});
