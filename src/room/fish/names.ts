import type { FishKind } from './kinds.ts';

/** The display names of the fish that the room announces or celebrates. */
const names: { readonly [Kind in FishKind]?: string } = {
  fish_jinjianyu: '黄金剑鱼',
  fish_jinbeikeyu: '黄金贝壳鱼',
  fish_jinshuimu: '黄金水母',
  fish_jinbianyu: '黄金鳊鱼',
  fish_jinhama: '金蟾',
  fish_jinhaigui: '金海龟',
  fish_yinshayu: '银鲨',
  fish_jinmoguiyu: '黄金魔鬼鱼',
  fish_jinshayu: '黄金鲨',
  fish_leiyinlong: '雷音龙',
  fish_xiaosanyuan: '小三元',
  fish_xiaosiyuan: '小四元',
  fish_zhuanpanyu1: '转盘鱼',
  fish_zhuanpanyu2: '幸运转盘',
  fish_xiabing: '虾兵',
  fish_haidaochuan: '海盗船',
  fish_qilinjushou: '麒麟巨兽',
  fish_yuangujulong: '远古巨龙',
  fish_shenhaijulong: '深海巨龙',
  fish_nezha: '哪吒',
  fish_meirenyu: '美人鱼',
  fish_guichengxiang: '北冥海龟',
  fish_zimojing: '紫魔晶',
  fish_king: '扑克女王',
  fish_haidao3: '海盗船长',
};

export const fishNameOf = (kind: string) => names[kind as FishKind];
