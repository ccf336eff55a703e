import { message } from '#src/framework/wire/message.ts';
import { fishSpawn, hitReport, hitResult } from './records.ts';

export const RefreshFishMsg = message('RefreshFishMsg', 3, {
  receive: { timestamp: 'int', fishes: fishSpawn },
});

/** A bullet's hit, and the server's result. The payout uses the level that the bullet was fired with. */
export const BulletHitFishMsg = message('BulletHitFishMsg', 6, {
  send: hitReport,
  receive: hitResult,
  optional: {
    props: { propId: 'int' },
    crystalAdd: 'int',
    crystalTotal: 'int',
    shots: 'int',
    score: 'int',
    stone: 'string',
    stoneID: 'int',
    stoneNum: 'int',
    stoneScore: 'int',
    stoneScoreAdd: 'int',
    tortoiseScore: 'int',
    crystalScore: 'int',
    crystalScoreAdd: 'int',
  },
  parseResult: (hit) => ({ ...hit, props: hit.props ?? [] }),
});
