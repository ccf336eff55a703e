import { message } from '#src/framework/wire/message.ts';

/** One guess in the dice fish's game. `coins` is the current prize. */
export const DiceGuessMsg = message('DiceGuessMsg', 41, { send: { bet: 'int' }, receive: { coins: 'int' } });

/** Claims the prize of the dice game. */
export const DiceAwardMsg = message('DiceAwardMsg', 42, {
  receive: { gainCoins: 'int', coins: 'int' },
  optional: { place: 'byte', userId: 'int' },
});

export const FortunateMsg = message('FortunateMsg', 46, {
  receive: { infos: { place: 'byte', userId: 'int', gainPearl: 'int' } },
});

export const PearlExchangeMsg = message('PearlExchangeMsg', 47, {
  send: { excId: 'int', excNum: 'int' },
  receive: { place: 'byte', count: { propId: 'int', addCount: 'int', propCount: 'int' } },
});

export const MermaidAwardMsg = message('MermaidAwardMsg', 48, {
  receive: {
    place: 'byte',
    imageNum: 'int',
    gainCoins: 'int',
    poolRate: 'int',
    awardRate: 'int',
    coins: 'int',
  },
});

/** The koi's wheel: its sectors and the one that was won. */
export const JinLiAwardMsg = message('JinLiAwardMsg', 55, {
  receive: { place: 'byte', awardType: 'int', awardConfig: { awardNum: 'int' } },
});
