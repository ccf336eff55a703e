import { message } from '#src/framework/wire/message.ts';

// What fish drop for the lobby's events.

export const LotteryDropMsg = message('LotteryDropMsg', 29, { receive: { lotteryNum: 'int' } });

export const SpringFestivalMsg = message('SpringFestivalMsg', 30, {
  receive: { propId: 'int', propNum: 'int', totalNum: 'int' },
});

export const ScratchCardDropMsg = message('ScratchCardDropMsg', 63, { receive: { cardNum: 'int' } });

export const TreasureDropMsg = message('TreasureDropMsg', 64, {});

export const RichManCoinDropMsg = message('RichManCoinDropMsg', 65, { receive: { coinNum: 'int' } });
