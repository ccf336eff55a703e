import { gx } from '#src/framework/gx.ts';
import { message } from '#src/framework/wire/message.ts';
import { fishTarget, propCount, propertyChange } from './records.ts';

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

/** Unlocks the next cannon level, which may come with a box of awards. */
export const CannonUpgradeMsg = message('CannonUpgradeMsg', 49, {
  receive: { propertyChange, boxAward: propCount, props: propCount },
  parseResult(received) {
    // Whoever hears of the new level must find it in the account already.
    if (received.propertyChange) gx.AccountManager?.onPropertyChange({ propertys: received.propertyChange });
    return received;
  },
});
