/*
 * Holds the texts and the few special properties of the game's items in one table keyed by
 * `PropName`. The key is an item's identity, and other tables refer to it in their rewards and
 * prices. Because the table is a full `Record`, a name added to `PropName` doesn't compile until
 * it has an entry here, and an entry under an unknown name is rejected too. It holds no amounts
 * owned and no payouts.
 */
import type { PropName } from '#src/ui/items.ts';

/**
 * Only the two texts are required; a missing optional field means that the property doesn't apply,
 * not that it is zero. For example, `crazy` has a price of 5 diamonds and an `effectValue`, while
 * `crazyFree` has neither. In `effectValue`, "#" separates the steps and a comma separates
 * duration from strength, so "30,2#30,3#30,4" is three steps of 30 seconds with strengths 2, 3 and
 * 4. `propLv` isn't a unique rank: `warhead3` and `warhead4` both have 3.
 */
interface Item {
  /**
   * Display text, not a key. The cannon boxes and the exchange shop write out their own names,
   * such as 青铜弹头 for `warhead1`, so renaming an item here leaves those as they are.
   */
  name: string;
  /**
   * Some descriptions state rules in plain words, such as the weekly activity starting again every
   * Monday. Nothing derives them from settings, so they have to be edited by hand when a rule
   * changes. Sets repeat one sentence: the four `word` items share theirs, and so do the four
   * poker suits.
   */
  desc: string;
  /** Its rarity, from 1. */
  propLv?: number;
  /** The price in diamonds when the player has none left. */
  buyDiamond?: number;
  /** Its duration in seconds and its strength, for each step that VIP levels unlock. */
  effectValue?: string;
  /** "SKIL_CANNON" for what changes the cannon's looks. */
  propType?: 'SKIL_CANNON';
}

/** Everything that players can own. */
export const items: Record<PropName, Item> = {
  jewel: { name: '钻石', desc: '用来解锁更高的炮倍，也能购买道具。' },
  coin: { name: '金币', desc: '每发炮弹都要消耗金币，捕到鱼就能赚回来。' },
  cardHF: { name: '话费', desc: '集齐之后，可以在兑换商城换取话费。' },

  locate: { name: '锁定', desc: '炮弹只追着您选中的鱼飞。', buyDiamond: 2 },
  freeze: { name: '冰冻', desc: '让海里的鱼全部停下来。', buyDiamond: 2 },
  crazy: {
    name: '狂暴',
    desc: '炮弹威力大增，消耗的金币也会增加。',
    buyDiamond: 5,
    effectValue: '30,2#30,3#30,4',
  },
  clone: {
    name: '影分身',
    desc: '多出几门炮，和您一起开火。',
    buyDiamond: 5,
    effectValue: '30,2#30,3#30,4',
  },
  crazyFree: { name: '免费狂暴', desc: '不限VIP等级，免费体验一次狂暴。' },
  cloneFree: { name: '免费影分身', desc: '不限VIP等级，免费体验一次影分身。' },

  warheadChuJi: { name: '初级弹头', desc: '小小一枚，也能炸出一片金币。' },
  warheadHeiTie: { name: '黑铁弹头', desc: '瞄准大鱼发射，赢取大量金币。' },
  warhead1: { name: '青铜弹头', desc: '瞄准大鱼发射，赢取大量金币。', propLv: 1 },
  warhead2: { name: '白银弹头', desc: '瞄准大鱼发射，赢取大量金币。', propLv: 2 },
  warhead3: { name: '黄金弹头', desc: '瞄准大鱼发射，赢取海量金币。', propLv: 3 },
  warhead4: { name: '白金弹头', desc: '瞄准大鱼发射，赢取海量金币。', propLv: 3 },
  warhead5: { name: '星耀弹头', desc: '瞄准首领发射，赢取海量金币。' },
  warhead6: { name: '烈焰弹头', desc: '瞄准首领发射，赢取海量金币。' },
  warhead7: { name: '雷霆弹头', desc: '瞄准首领发射，赢取海量金币。' },
  warheadHeiJin: { name: '黑金弹头', desc: '威力惊人，整片海域都为之震动。' },
  warheadZuanShi: { name: '钻石弹头', desc: '最强的弹头，没有鱼能逃得过。' },

  dragonBall: { name: '龙珠', desc: 'VIP技能：消耗钻石，在龙珠海域等渔场召唤哪吒。', buyDiamond: 50 },
  coral: { name: '珊瑚角', desc: 'VIP技能：消耗钻石，在北冥海域召唤北冥海龟。', buyDiamond: 50 },
  pearl: { name: '珍珠', desc: '北冥海域的炮弹，只认珍珠不认金币。' },
  queenCard: { name: '女王卡', desc: '在扑克海域使用，可以召唤扑克女王。', buyDiamond: 50 },

  magicCrystal: { name: '魔晶', desc: '捕获魔晶鱼获得，可以兑换弹头和大量金币。' },
  crystalToken: { name: '兑换令', desc: '兑换魔晶时使用，必定获得弹头。' },

  pokerSpades: { name: '黑桃', desc: '在扑克海域收集花色，组成牌型兑换奖励。' },
  pokerHearts: { name: '红桃', desc: '在扑克海域收集花色，组成牌型兑换奖励。' },
  pokerClubs: { name: '梅花', desc: '在扑克海域收集花色，组成牌型兑换奖励。' },
  pokerDiamonds: { name: '方块', desc: '在扑克海域收集花色，组成牌型兑换奖励。' },
  pokerKing: { name: '王牌', desc: '最稀有的花色，集齐五种花色必不可少。' },
  pokerScore: { name: '扑克积分', desc: '兑换花色获得，决定您在积分总榜上的名次。' },
  pokerTopScore: { name: '幸运积分', desc: '每天的最高分，决定您在幸运积分榜上的名次。' },

  yelloStone: { name: '黄原石', desc: '和红、紫原石集齐一套，可以打开原石宝箱。' },
  purpleStone: { name: '紫原石', desc: '和红、黄原石集齐一套，可以打开原石宝箱。' },
  redStone: { name: '红原石', desc: '和黄、紫原石集齐一套，可以打开原石宝箱。' },
  stoneScore: { name: '原石积分', desc: '随原石一起获得，决定您在榜上的名次。' },

  pirateStone: { name: '海盗宝石', desc: '可以用来召唤海盗船。' },
  pirateScore: { name: '海盗核心', desc: '可以用来参加海盗宝藏。' },

  activityDay: { name: '日活跃值', desc: '完成每日任务获得，达到目标可以打开宝箱。' },
  activityWeek: { name: '周活跃值', desc: '完成任务获得，每周一重新开始计算。' },
  fightTicket: { name: '竞技门票', desc: '用来报名参加竞技场的比赛。' },
  treasureTicket: { name: '夺宝券', desc: '捕鱼时有机会获得，可以用来参加夺宝。' },
  exchangeTimes: { name: '兑换次数', desc: '在渔场捕鱼获得，每次在兑换商城兑换消耗一次。' },
  forgeFragment: { name: '锻造碎片', desc: '在弹头风暴中炸开宝箱获得，可以锻造成话费等奖励。' },
  vipExperience: { name: 'VIP经验', desc: '增加VIP经验，离下一个VIP等级更近一步。' },
  cannonSkinCard: { name: '炮台体验卡', desc: '免费体验一款炮台。', propType: 'SKIL_CANNON' },
  cannonPigSkin: { name: '金猪炮台', desc: '圆滚滚的小金猪，陪您满载而归。', propType: 'SKIL_CANNON' },
  beimingpao: { name: '北冥炮', desc: '来自深海的炮台，带着寒气。', propType: 'SKIL_CANNON' },

  redPacket: { name: '红包', desc: '里面装着一点小心意。' },
  masterRedPacket: { name: '师徒红包', desc: '师父和徒弟一起捕鱼获得。' },
  redPacketTicket: { name: '红包券', desc: '完成新人任务获得，攒够了可以兑换红包。' },
  phoneVoucher: { name: '话费券', desc: '完成百元任务获得，集齐之后可以兑换奖品。' },
  wordLao: { name: '劳', desc: '集齐“劳动光荣”四个字，赢取节日大奖。' },
  wordDong: { name: '动', desc: '集齐“劳动光荣”四个字，赢取节日大奖。' },
  wordGuang: { name: '光', desc: '集齐“劳动光荣”四个字，赢取节日大奖。' },
  wordRong: { name: '荣', desc: '集齐“劳动光荣”四个字，赢取节日大奖。' },

  cardJD: { name: '京东卡', desc: '可以在兑换记录里查看卡号。' },
  aiqiyi: { name: '视频会员卡', desc: '一个月的视频会员。' },
  iphone: { name: '手机', desc: '实物奖品，领取时请填写收货地址。' },
  IphoneXS: { name: '大屏手机', desc: '实物奖品，领取时请填写收货地址。' },
  iphonexsmax: { name: '超大屏手机', desc: '实物奖品，领取时请填写收货地址。' },
  huaWei: { name: '拍照手机', desc: '实物奖品，领取时请填写收货地址。' },
};
