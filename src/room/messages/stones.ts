import { message } from '#src/framework/wire/message.ts';

/** Someone opened a treasure of the stone room. */
export const StoneAwardsMsg = message('StoneAwardsMsg', 27, {
  receive: {
    userId: 'int',
    userName: 'string',
    /** Prop id and amount, separated by a colon. */
    awardDesc: 'string',
    voucherNum: 'int',
  },
  optional: { issueNum: 'int', rewardsPoolNumber: 'int' },
});
