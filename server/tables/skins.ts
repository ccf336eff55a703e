interface Skin {
  skinId: number;
  /** 4 for those from activities, 5 for those from the shop. */
  type: 4 | 5;
  cannonName: string;
  cannonDesc: string;
}

/** Cannon skins, other than those that come with a cannon level or VIP level. */
export const skins: Skin[] = [
  { skinId: 4001, type: 5, cannonName: '碧海惊涛', cannonDesc: '一炮激起千层浪。' },
  { skinId: 4002, type: 4, cannonName: '新星之光', cannonDesc: '连续七天签到，新星冉冉升起。' },
  { skinId: 5001, type: 5, cannonName: '盛典礼炮', cannonDesc: '每一炮都是一场庆典。' },
  { skinId: 5002, type: 5, cannonName: '蔷薇之心', cannonDesc: '温柔的花瓣，不温柔的火力。' },
  { skinId: 5003, type: 5, cannonName: '极光战舰', cannonDesc: '带着北方的极光而来。' },
  { skinId: 5004, type: 4, cannonName: '破浪先锋', cannonDesc: '解锁炮倍的勇士才配得上它。' },
  { skinId: 5005, type: 5, cannonName: '黄金鲨鱼', cannonDesc: '海里最凶猛的牙齿，纯金打造。' },
];
