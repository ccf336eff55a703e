import { message } from '#src/framework/wire/message.ts';
import { fishTarget } from './records.ts';

/** A shot. The rotation is relative to the seat that fires. */
export const CannonFireMsg = message('CannonFireMsg', 5, {
  send: { rotation: 'float' },
  receive: { place: 'byte', rotation: 'float' },
  getGuideTestData: ({ rotation }) => ({ place: 0, rotation }),
});

export const CannonLevelMsg = message('CannonLevelMsg', 8, {
  send: { level: 'int' },
  receive: { place: 'byte', level: 'int' },
  getGuideTestData: ({ level }) => ({ place: 0, level }),
});

/** A seat begins to use a prop; `propTime` is in seconds. */
export const CannonPropMsg = message('CannonPropMsg', 10, {
  send: { propId: 'int' },
  receive: { place: 'byte', propId: 'int', propTime: 'int' },
  getGuideTestData: ({ propId }) => ({ place: 0, propId, propTime: 16 }),
});

/** The fish that a seat's bullets are locked on. */
export const CannonLocateMsg = message('CannonLocateMsg', 12, {
  send: { targets: fishTarget },
  receive: { place: 'byte', targets: fishTarget },
  getGuideTestData: ({ targets }) => ({ place: 0, targets }),
});

/** The seat has run out of coins. */
export const CannonBrokenMsg = message('CannonBrokenMsg', 15, { receive: { place: 'byte' } });

export const CannonSkinMsg = message('CannonSkinMsg', 16, {
  send: { skinId: 'short' },
  receive: { place: 'byte', skinId: 'short' },
});
