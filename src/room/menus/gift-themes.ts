import { ROOM } from '#framework';

/** What a room's gift packs are named after, by room id. */
export const GIFT_THEMES: Partial<Record<number, string>> = {
  [ROOM.first]: '新手',
  [ROOM.poker]: '扑克',
  [ROOM.crystal]: '魔晶',
  [ROOM.dragonBall]: '龙珠',
  [ROOM.stone]: '宝石',
  [ROOM.pirate]: '海盗',
};
