/** The fish types. Their order sets how far below a fish its shadow falls. */
export const FishType = [
  'NORMAL',
  'AWARD',
  'SPECIAL',
  'HUAFEI',
  'CRYSTAL',
  'POKER',
  'BOSS',
  'PIRATE',
  'PIRATEBOX',
  'DRILL',
  'DICE',
  'BOMB',
] as const;

export type FishType = (typeof FishType)[number] | 'MERMAID' | 'TORTOISE' | 'SHOAL';

/** Higher is drawn above lower. Types that aren't listed have 0, unless their fish class sets an order. */
export const fishDrawOrder: Partial<Record<FishType, number>> = {
  CRYSTAL: 100,
  POKER: 100,
  SPECIAL: 200,
  HUAFEI: 200,
  DRILL: 200,
  DICE: 200,
  BOMB: 200,
  AWARD: 280,
  BOSS: 300,
  PIRATE: 350,
  PIRATEBOX: 1000,
};

/** How a fish dies: S swells, M also turns over, L also tumbles. */
export type FishDeath = 'S' | 'M' | 'L';

interface Kind {
  type: FishType;
  /** Stays upright instead of rotating along its path. */
  stand: boolean;
  death: FishDeath;
  shadow: boolean;
  /** The drawn size, which is also the hit box. More valuable fish are larger. */
  width: number;
  height: number;
}

const kind =
  (stand: boolean, shadow: boolean) =>
  (type: FishType, death: FishDeath, width: number, height: number): Kind => ({
    type,
    stand,
    death,
    shadow,
    width,
    height,
  });

/** Rotates along its path, with a shadow. */
const swimmer = kind(false, true);
/** Rotates along its path, without a shadow since it glows. */
const shining = kind(false, false);
/** Stays upright, with a shadow. */
const floater = kind(true, true);
/** Stays upright, without a shadow. */
const figure = kind(true, false);

const table = {
  fish_xiaoguangyu: swimmer('NORMAL', 'S', 78, 28),
  fish_xiaochouyu: swimmer('NORMAL', 'S', 76, 40),
  fish_cheqiyu: swimmer('NORMAL', 'S', 84, 38),
  fish_hudieyu: swimmer('NORMAL', 'S', 80, 64),
  fish_fangyu: swimmer('NORMAL', 'M', 96, 56),
  fish_hetun: swimmer('NORMAL', 'S', 82, 80),
  fish_wuzei: swimmer('NORMAL', 'S', 148, 44),
  fish_dinianyu: swimmer('NORMAL', 'S', 134, 58),
  fish_shuimu: floater('NORMAL', 'S', 82, 118),
  fish_jianyu: swimmer('NORMAL', 'S', 154, 64),
  fish_beikeyu: swimmer('NORMAL', 'M', 128, 88),
  fish_bianyu: swimmer('NORMAL', 'M', 150, 96),
  fish_denglongyu: swimmer('NORMAL', 'M', 162, 104),
  fish_haigui: swimmer('NORMAL', 'M', 174, 116),
  fish_moguiyu: swimmer('NORMAL', 'M', 220, 106),
  fish_shayu: swimmer('NORMAL', 'L', 218, 116),
  fish_daheisha: swimmer('NORMAL', 'L', 262, 140),

  fish_jinjianyu: swimmer('AWARD', 'L', 188, 80),
  fish_jinbeikeyu: swimmer('AWARD', 'L', 162, 112),
  fish_jinshuimu: floater('AWARD', 'S', 100, 180),
  fish_jinbianyu: swimmer('AWARD', 'L', 190, 122),
  fish_jinhama: swimmer('AWARD', 'S', 180, 138),
  fish_jinhaigui: swimmer('AWARD', 'L', 216, 144),
  fish_yinshayu: swimmer('AWARD', 'L', 246, 132),
  fish_jinmoguiyu: swimmer('AWARD', 'L', 270, 132),
  fish_jinshayu: swimmer('AWARD', 'L', 274, 146),
  fish_leiyinlong: swimmer('AWARD', 'S', 366, 108),
  fish_xiaosanyuan: shining('AWARD', 'L', 182, 166),
  fish_xiaosiyuan: shining('AWARD', 'L', 194, 198),
  fish_zhuanpanyu1: shining('AWARD', 'L', 234, 238),
  fish_zhuanpanyu2: shining('AWARD', 'L', 262, 266),

  fish_xiabing: figure('BOSS', 'S', 250, 362),
  fish_haidaochuan: shining('BOSS', 'S', 374, 358),
  fish_qilinjushou: figure('BOSS', 'S', 384, 338),
  fish_yuangujulong: figure('BOSS', 'S', 438, 330),
  fish_shenhaijulong: figure('BOSS', 'S', 504, 280),
  fish_nezha: figure('BOSS', 'S', 244, 400),
  fish_meirenyu: figure('MERMAID', 'S', 186, 400),
  fish_guichengxiang: figure('TORTOISE', 'S', 272, 400),
  fish_baoxiang: figure('PIRATEBOX', 'S', 254, 264),

  fish_jinli: swimmer('SPECIAL', 'S', 238, 124),
  fish_huafeiyu: figure('HUAFEI', 'S', 134, 146),
  fish_jiguangyu: shining('DRILL', 'S', 216, 106),
  fish_shaiziyu: shining('DICE', 'S', 148, 148),
  fish_bomb: figure('BOMB', 'S', 140, 172),

  fish_lvmojing: figure('CRYSTAL', 'S', 128, 102),
  fish_lanmojing: figure('CRYSTAL', 'S', 148, 118),
  fish_hongmojing: figure('CRYSTAL', 'S', 168, 134),
  fish_randcrystal: figure('CRYSTAL', 'S', 158, 162),
  fish_zimojing: figure('CRYSTAL', 'S', 318, 264),

  fish_spades: figure('POKER', 'S', 134, 134),
  fish_hearts: figure('POKER', 'S', 138, 130),
  fish_clubs: figure('POKER', 'S', 132, 136),
  fish_diamonds: figure('POKER', 'S', 128, 140),
  fish_king: figure('POKER', 'S', 312, 296),

  fish_haidao1: figure('PIRATE', 'S', 162, 158),
  fish_haidao2: figure('PIRATE', 'S', 178, 202),
  fish_haidao3: figure('PIRATE', 'S', 244, 354),

  /** The invisible carrier of a shoal. */
  fish_shoal: floater('SHOAL', 'S', 1, 1),
};

/** Every kind that can be drawn in the fish field. */
export type FishKind = keyof typeof table;

export const fishKinds: Readonly<Record<FishKind, Readonly<Kind>>> = table;

export const isFishKind = (name: string): name is FishKind => Object.hasOwn(fishKinds, name);
