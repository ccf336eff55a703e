import { gx, ROOM } from '#framework';

/** The pots of the normal rooms from the blue hole on. */
export const POT_THEMES = [
  { title: '蓝洞宝藏', look: 'sky', chest: 'chest-wood', tint: 0xb07aff, opening: 'RoomPotOpen_1' },
  { title: '沉船宝藏', look: 'jade', chest: 'chest-silver', tint: 0xff8a5a, opening: 'RoomPotOpen_2' },
  { title: '龙宫宝藏', look: 'ember', chest: 'chest-gold', tint: 0x35c9ff, opening: 'RoomPotOpen_3' },
] as const;

export type PotTheme = (typeof POT_THEMES)[number];

/** Any other room has the first pot's look. */
export const themeOf = (roomId = gx.account.roomConfig.enterRoomId): PotTheme =>
  POT_THEMES[roomId - ROOM.blueHole] ?? POT_THEMES[0];
