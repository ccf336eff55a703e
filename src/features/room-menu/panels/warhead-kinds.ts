import type { PropName } from '#src/ui/items.ts';

const PEARL_ROOM_KINDS: PropName[] = [
  'warhead1',
  'warhead2',
  'warhead3',
  'warhead4',
  'warheadHeiJin',
  'warheadZuanShi',
];

/** The warheads that the rooms' panel offers. The others can't be fired anywhere. */
export const FIREABLE_WARHEADS: PropName[] = ['warheadChuJi', 'warheadHeiTie', ...PEARL_ROOM_KINDS];

export const warheadKinds = (isPearlRoom: boolean) => (isPearlRoom ? PEARL_ROOM_KINDS : FIREABLE_WARHEADS);
