/** The four zones, from the lowest VIP levels up. `width` fits the picture into the zone's card. */
export const ZONES = [
  { rankType: 101, name: '海妖榜', picture: 'fish_meirenyu', width: 92, color: 0x2fcfa8 },
  { rankType: 102, name: '海魔榜', picture: 'fish_jinmoguiyu', width: 184, color: 0x9a62ff },
  { rankType: 103, name: '海王榜', picture: 'fish_jinshayu', width: 184, color: 0xff5a6a },
  { rankType: 104, name: '海神榜', picture: 'fish_shenhaijulong', width: 184, color: 0xffb020 },
];

export const zoneIndexOf = (rankType: number) => ZONES.findIndex((zone) => zone.rankType === rankType);

export const zoneName = (rankType: number) => ZONES[zoneIndexOf(rankType)]?.name ?? '';
