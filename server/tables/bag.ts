import type { PropName } from '#src/ui/items.ts';

/** What players may give to each other. */
export const giftableItems: PropName[] = [
  'warhead1',
  'warhead2',
  'warhead3',
  'warhead4',
  'warhead5',
  'warhead6',
  'warhead7',
  'warheadHeiJin',
  'warheadZuanShi',
];

/** What the bag lists, also while the player has none. */
export const bagItems: PropName[] = [
  'locate',
  'freeze',
  'crazy',
  'clone',
  'crazyFree',
  'cloneFree',
  'warheadChuJi',
  'warheadHeiTie',
  ...giftableItems,
  'queenCard',
  'magicCrystal',
  'crystalToken',
  'pirateStone',
  'fightTicket',
  'treasureTicket',
  'vipExperience',
];

export const MIN_VIP_TO_GIVE = 2;
/** The VIP experience of one card, in tenths of a yuan. */
export const VIP_CARD_EXPERIENCE = 1;
