import { gx } from '#src/framework/gx.ts';
import { message, type Received } from '#src/framework/wire/message.ts';

// The room messages that change the account. The room's own messages build on these.

export const propCount = { propId: 'int', propNum: 'int' } as const;

/** A change of coins, diamonds or a level; the account model knows the types. */
export const propertyChange = { propertyType: 'int', changeValue: 'int', value: 'int' } as const;

/** New coins, diamonds or levels, and the awards of a new player level. */
export const PropertyChangeMsg = message('PropertyChangeMsg', 9, {
  receive: { propertys: propertyChange },
  optional: { propInfos: propCount },
});

export const PropsChangeMsg = message('PropsChangeMsg', 11, { receive: { props: propCount } });

/** Unlocks the next cannon level, which may come with a box of awards. */
export const CannonUpgradeMsg = message('CannonUpgradeMsg', 49, {
  optional: { propertyChange, boxAward: propCount, props: propCount },
  parseResult: applyUpgrade,
});

/**
 * Updates the account before the message's listeners run, since they read the new level from it. A status that was
 * requested before may not know the level yet.
 */
export function applyUpgrade<Upgrade extends { propertyChange?: Received<typeof propertyChange>[] }>(
  upgrade: Upgrade,
) {
  const { AccountManager: account } = gx;
  if (account) account.grantsAnswered++;
  account?.onPropertyChange({ propertys: upgrade.propertyChange });
  return upgrade;
}

/** Makes the room save the player's coins, so that the shop can spend them. */
export const RefreshUserCoinsMsg = message('RefreshUserCoinsMsg', 71, { optional: { code: 'byte' } });

/** Melts a stone of each colour into a key. */
export const StoneChangeMsg = message('StoneChangeMsg', 28, {
  receive: { redStoneNum: 'int', purpleStoneNum: 'int', yelloStoneNum: 'int', stoneKeyNum: 'int' },
});
