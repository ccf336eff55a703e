/*
 * Tables of messages that are only received. Most amounts are optional, so a frame may end before
 * them and they are then undefined.
 */
import { message } from '#src/framework/wire/message.ts';

// What fish drop for the lobby's events.

export const LotteryDropMsg = message('LotteryDropMsg', 29, { optional: { lotteryNum: 'int' } });

export const SpringFestivalMsg = message('SpringFestivalMsg', 30, {
  receive: { propId: 'int' },
  optional: { propNum: 'int', totalNum: 'int' },
});

export const ScratchCardDropMsg = message('ScratchCardDropMsg', 63, { optional: { cardNum: 'int' } });

/**
 * Has no fields: its arrival is the whole news.
 */
export const TreasureDropMsg = message('TreasureDropMsg', 64, {});

export const RichManCoinDropMsg = message('RichManCoinDropMsg', 65, { optional: { coinNum: 'int' } });
