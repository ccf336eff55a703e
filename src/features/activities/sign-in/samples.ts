/*
 * Fills the sign-in popups with made-up data. The exported object has one function per popup name,
 * which hands its popup the arguments that popup's own entry method takes. Award strings such as
 * '2:2000,1:5' go through `parseAwards`, and the two helpers wrap them in configuration rows.
 */
import type { SignRow } from '#platform';
import type { Samples } from '#src/dev/samples.ts';
import { parseAwards } from '#ui';

/**
 * Even conditions get the VIP mark, so the sample weekly calendar shows both kinds of cell: days
 * 2, 4 and 6 with it, the other four without.
 */
const row = (signType: number, signCondition: number, awards: string): SignRow => ({
  signType,
  signCondition,
  propInfos: parseAwards(awards),
  vipDouble: signCondition % 2 === 0,
  mendCondition: [{ propId: 1, propNum: -10 }],
});
/**
 * Numbers the rows from 1, since a condition is a day and not an array index.
 */
const days = (awards: string[]) => awards.map((each, index) => row(1, index + 1, each));

export default {
  SignInPop: (pop) =>
    pop.init({
      signConfigs: [
        ...days(['2:2000', '2:3000', '1:2', '2:4000', '2:5000', '1:5', '2:10000,1:5']),
        ...[row(2, 7, '1:10'), row(2, 15, '2:30000'), row(2, 30, '100:1'), row(2, 60, '3:50')],
      ],
      fishDaySignInfo: { signInfo: '1,2' },
      fishAccumulatedInfo: { signTime: 18, drawStatus: '7' },
    }),
  NewStarPlanPop: (pop) =>
    pop.init({
      playDay: 3,
      signConfigs: days([
        '2:10000,1:5,11:3',
        '3:5,2:15000',
        '100:1,2:20000,1:5',
        '1:20',
        '2:50000,12:5',
        '3:10',
        '90:1,2:80000',
      ]),
      fishDaySignInfo: { signInfo: '1' },
    }),
  NewStarCannonPop: (pop) =>
    pop.init([
      { propId: 2, propNumAdd: 80_000 },
      { propId: 1, propNumAdd: 30 },
    ]),
  NewPlayerSailPackagePop: (pop) => pop.showGift({ status: 0, award: parseAwards('2:20000,1:10,3:5,11:3') }),
  WxSharePop: (pop) =>
    pop.init(1, [
      { propId: 2, propNumAdd: 10_000 },
      { propId: 1, propNumAdd: 5 },
    ]),
  BttAwardPop: (pop) => pop.initContent('A7K2-9QXM-43TD'),
  BttRecordPop: (pop) =>
    pop.after(0.5, () =>
      pop.list.show([
        { createTime: '2025-03-08 12:00:00', bttExchangeCode: 'A7K2-9QXM-43TD' },
        { createTime: '2025-03-07 09:30:00', bttExchangeCode: 20_250_307 },
      ]),
    ),
} satisfies Samples;
