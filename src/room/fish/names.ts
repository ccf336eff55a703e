import type { FishKind } from './kinds.ts';

/** What players read wherever a fish is named. */
export const fishNames: Readonly<Record<FishKind, string>> = {
  fish_xiaoguangyu: '小光鱼',
  fish_xiaochouyu: '小丑鱼',
  fish_cheqiyu: '车旗鱼',
  fish_hudieyu: '蝴蝶鱼',
  fish_fangyu: '鲂鱼',
  fish_hetun: '河豚',
  fish_wuzei: '乌贼',
  fish_dinianyu: '帝鲶鱼',
  fish_shuimu: '水母',
  fish_jianyu: '剑鱼',
  fish_beikeyu: '贝壳鱼',
  fish_bianyu: '鳊鱼',
  fish_denglongyu: '灯笼鱼',
  fish_haigui: '海龟',
  fish_moguiyu: '锤头鲨',
  fish_shayu: '鲨鱼',
  fish_daheisha: '大黑鲨',

  fish_jinjianyu: '金剑鱼',
  fish_jinbeikeyu: '金贝壳鱼',
  fish_jinshuimu: '金水母',
  fish_jinbianyu: '金鳊鱼',
  fish_jinhama: '金蛤蟆',
  fish_jinhaigui: '金海龟',
  fish_yinshayu: '银鲨鱼',
  fish_jinmoguiyu: '金锤头鲨',
  fish_jinshayu: '金鲨鱼',
  fish_leiyinlong: '雷银龙',
  fish_xiaosanyuan: '小三元',
  fish_xiaosiyuan: '小四喜',
  fish_zhuanpanyu1: '大四喜',
  fish_zhuanpanyu2: '五福临门',

  fish_xiabing: '虾将',
  fish_haidaochuan: '海盗船',
  fish_qilinjushou: '麒麟巨兽',
  fish_yuangujulong: '远古巨龙',
  fish_shenhaijulong: '深海巨龙',
  fish_nezha: '哪吒',
  fish_meirenyu: '美人鱼',
  fish_guichengxiang: '北冥海龟',
  fish_baoxiang: '宝箱',

  fish_jinli: '锦鲤',
  fish_huafeiyu: '话费鱼',
  fish_jiguangyu: '激光鱼',
  fish_shaiziyu: '骰子鱼',
  fish_bomb: '炸弹鱼',

  fish_lvmojing: '绿魔晶',
  fish_lanmojing: '蓝魔晶',
  fish_hongmojing: '红魔晶',
  fish_randcrystal: '神秘魔晶',
  fish_zimojing: '紫魔晶',

  fish_spades: '黑桃鱼',
  fish_hearts: '红桃鱼',
  fish_clubs: '梅花鱼',
  fish_diamonds: '方块鱼',
  fish_king: '扑克女王',

  fish_haidao1: '海盗水手',
  fish_haidao2: '海盗大副',
  fish_haidao3: '海盗船长',

  fish_shoal: '鱼潮',
};

/** The name of a fish that comes from the network. */
export const fishNameOf = (kind: string): string | undefined => fishNames[kind as FishKind];
