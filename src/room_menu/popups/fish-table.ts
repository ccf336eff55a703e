import type { FishKind, FishType } from '#src/room/fish/kinds.ts';
import { FishInfo } from '#src/room/fish/tables.ts';

/** The listed fish. Those that this version of the game doesn't have are skipped. */
const NAMES = {
  fish_beikeyu: '贝壳鱼',
  fish_bianyu: '鳊鱼',
  fish_cheqiyu: '车旗鱼',
  fish_daheisha: '大黑鲨',
  fish_denglongyu: '灯笼鱼',
  fish_dianman: '电鳗',
  fish_dinianyu: '帝鲶鱼',
  fish_fangyu: '鲂鱼',
  fish_haidaochuan: '海盗船',
  fish_haigui: '海龟',
  fish_hetun: '河豚',
  fish_hudieyu: '蝴蝶鱼',
  fish_jianyu: '剑鱼',
  fish_jinbeikeyu: '金贝壳鱼',
  fish_jinbianyu: '金鳊鱼',
  fish_jinhaigui: '金海龟',
  fish_jinhama: '金蛤蟆',
  fish_jinjianyu: '金剑鱼',
  fish_jinli: '锦鲤',
  fish_jinmoguiyu: '金锤头鲨',
  fish_jinshayu: '金鲨鱼',
  fish_jinshuimu: '金水母',
  fish_laohujiyu: '老虎机鱼',
  fish_leiyinlong: '雷银龙',
  fish_moguiyu: '锤头鲨',
  fish_nezha: '哪吒',
  fish_qilinjushou: '麒麟巨兽',
  fish_shayu: '鲨鱼',
  fish_shuimu: '水母',
  fish_sunwukong: '孙悟空',
  fish_wuzei: '乌贼',
  fish_xiabing: '虾将',
  fish_xiaochouyu: '小丑鱼',
  fish_xiaoguangyu: '小光鱼',
  fish_xiaosanyuan: '小三元',
  fish_xiaosiyuan: '小四喜',
  fish_yinshayu: '银鲨鱼',
  fish_yuangujulong: '远古巨龙',
  fish_zhadanyu: '全屏炸弹',
  fish_zhuanpanyu1: '大四喜',
  fish_zhuanpanyu2: '五福临门',
};

const RANKS: Partial<Record<FishType, number>> = { BOSS: 4, SPECIAL: 3, AWARD: 2, NORMAL: 1 };

export interface FishEntry {
  kind: FishKind;
  name: string;
  type: FishType;
  value?: number;
  remark?: string;
}

/** The fish with their current values: bosses first, and within a type the most valuable first. */
export function listFish(): FishEntry[] {
  const rank = ({ type }: FishEntry) => RANKS[type] ?? 0;
  return Object.entries(NAMES)
    .flatMap(([key, name]): FishEntry[] => {
      const info = FishInfo[key];
      if (!info || !('type' in info)) return [];
      return [{ kind: key as FishKind, name, type: info.type, value: info.value, remark: info.remark }];
    })
    .sort((a, b) => rank(b) - rank(a) || (b.value ?? 0) - (a.value ?? 0));
}
