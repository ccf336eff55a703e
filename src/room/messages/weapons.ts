import { message } from '#src/framework/wire/message.ts';
import { type FishTarget, fishTarget } from './records.ts';

export const WarheadUseMsg = message('WarheadUseMsg', 20, {
  send: { propId: 'int', ...fishTarget },
  receive: { place: 'byte', propId: 'int', ...fishTarget, gainCoins: 'int', coins: 'int' },
});

/** A caught fish turns a seat into a drill cannon for `overTime` seconds. */
export const DrillCannonDropMsg = message('DrillCannonDropMsg', 37, {
  receive: { overTime: 'int', drillId: 'int', place: 'byte', ...fishTarget },
});

export const DrillBulletHitFishMsg = message('DrillBulletHitFishMsg', 38, {
  send: fishTarget,
  receive: { place: 'byte', fishOrder: 'int', fishId: 'int', gainCoins: 'int', coins: 'int' },
  /** What the drill has won so far. */
  optional: { totalGainCoins: 'int' },
});

export const DrillCannonFireMsg = message('DrillCannonFireMsg', 39, {
  send: { rotation: 'float' },
  receive: { overTime: 'int', place: 'byte', rotation: 'float' },
});

/** A caught fish turns a seat into a bomb cannon for `overTime` seconds. */
export const BombCannonDropMsg = message('BombCannonDropMsg', 50, {
  receive: { overTime: 'int', bombId: 'int', place: 'byte', ...fishTarget },
});

/** The bomb's target point. */
export const BombCannonFireMsg = message('BombCannonFireMsg', 51, {
  send: { x: 'int', y: 'int' },
  receive: { place: 'byte', x: 'int', y: 'int' },
});

/** All the fish that one bomb hits. They are sent as "order,id" pairs separated by semicolons. */
export const BombBulletHitFishMsg = message('BombBulletHitFishMsg', 52, {
  send: { fishIds: 'string', bombId: 'int' },
  receive: { place: 'byte', gainCoins: 'int', coins: 'int' },
  optional: { fishIds: 'string' },
  parseParam: ({ fishIds, bombId }: { fishIds: FishTarget[]; bombId: number }) => ({
    fishIds: fishIds.map(({ fishId, fishOrder }) => `${fishOrder},${fishId}`).join(';'),
    bombId,
  }),
  parseResult: (received) => ({ ...received, fishIds: parseBombTargets(received.fishIds) }),
});

export function parseBombTargets(text = ''): FishTarget[] {
  return text
    .split(';')
    .filter((pair) => pair !== '')
    .map((pair) => {
      const [fishOrder, fishId] = pair.split(',');
      return { fishOrder: Number(fishOrder), fishId: Number(fishId) };
    });
}

export const BombTimeoutMsg = message('BombTimeoutMsg', 54, { receive: { type: 'byte', place: 'byte' } });
