import { message } from '#src/framework/wire/message.ts';

/** The own share of the common pot. */
export const SharePotAwardMsg = message('SharePotAwardMsg', 70, {
  receive: {
    /** Prop id and amount with a colon between. */
    awardDesc: 'string',
  },
});

export const RoomPoolOpenMsg = message('RoomPoolOpenMsg', 72, {
  receive: { gainCoins: 'int', odds: 'int', coins: 'int', guide: 'byte' },
});
