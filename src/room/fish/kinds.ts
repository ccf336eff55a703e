/** What a fish is to the player. The order sets how deep a type's shadow lies below it. */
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

/** Higher is drawn above lower. A type without an order lies at 0, unless its fish sees to it. */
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
  /** Stays upright instead of turning along its way. */
  stand: boolean;
  death: FishDeath;
  shadow: boolean;
  /** The drawn size, which is also what bullets hit. The more a fish is worth, the larger it is. */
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

/** Turns along its way, over a shadow. */
const swimmer = kind(false, true);
/** Turns along its way and shines too much for a shadow. */
const shining = kind(false, false);
/** Stays upright, over a shadow. */
const floater = kind(true, true);
/** Stays upright, without a shadow. */
const figure = kind(true, false);

const table = {
  fish_xiaoguangyu: swimmer('NORMAL', 'S', 62, 36),
  fish_xiaochouyu: swimmer('NORMAL', 'S', 66, 46),
  fish_cheqiyu: swimmer('NORMAL', 'S', 80, 40),
  fish_hudieyu: swimmer('NORMAL', 'S', 74, 68),
  fish_fangyu: swimmer('NORMAL', 'M', 92, 58),
  fish_hetun: swimmer('NORMAL', 'S', 86, 76),
  fish_wuzei: swimmer('NORMAL', 'S', 118, 56),
  fish_dinianyu: swimmer('NORMAL', 'S', 136, 58),
  fish_shuimu: floater('NORMAL', 'S', 88, 110),
  fish_jianyu: swimmer('NORMAL', 'S', 176, 56),
  fish_beikeyu: swimmer('NORMAL', 'M', 116, 98),
  fish_bianyu: swimmer('NORMAL', 'M', 136, 106),
  fish_denglongyu: swimmer('NORMAL', 'M', 146, 116),
  fish_haigui: swimmer('NORMAL', 'M', 162, 126),
  fish_moguiyu: swimmer('NORMAL', 'M', 214, 110),
  fish_shayu: swimmer('NORMAL', 'L', 244, 104),
  fish_daheisha: swimmer('NORMAL', 'L', 292, 126),

  fish_jinjianyu: swimmer('AWARD', 'L', 214, 70),
  fish_jinbeikeyu: swimmer('AWARD', 'L', 146, 124),
  fish_jinshuimu: floater('AWARD', 'S', 120, 150),
  fish_jinbianyu: swimmer('AWARD', 'L', 172, 134),
  fish_jinhama: swimmer('AWARD', 'S', 164, 138),
  fish_jinhaigui: swimmer('AWARD', 'L', 200, 156),
  fish_yinshayu: swimmer('AWARD', 'L', 274, 118),
  fish_jinmoguiyu: swimmer('AWARD', 'L', 262, 136),
  fish_jinshayu: swimmer('AWARD', 'L', 306, 132),
  fish_leiyinlong: swimmer('AWARD', 'S', 340, 116),
  fish_xiaosanyuan: shining('AWARD', 'L', 180, 168),
  fish_xiaosiyuan: shining('AWARD', 'L', 196, 196),
  fish_zhuanpanyu1: shining('AWARD', 'L', 236, 236),
  fish_zhuanpanyu2: shining('AWARD', 'L', 264, 264),

  fish_xiabing: figure('BOSS', 'S', 300, 300),
  fish_haidaochuan: shining('BOSS', 'S', 420, 320),
  fish_qilinjushou: figure('BOSS', 'S', 420, 310),
  fish_yuangujulong: figure('BOSS', 'S', 450, 320),
  fish_shenhaijulong: figure('BOSS', 'S', 470, 300),
  fish_nezha: figure('BOSS', 'S', 300, 340),
  fish_meirenyu: figure('MERMAID', 'S', 280, 360),
  fish_guichengxiang: figure('TORTOISE', 'S', 340, 330),
  fish_baoxiang: figure('PIRATEBOX', 'S', 280, 240),

  fish_jinli: swimmer('SPECIAL', 'S', 230, 128),
  fish_huafeiyu: figure('HUAFEI', 'S', 150, 130),
  fish_jiguangyu: shining('DRILL', 'S', 190, 120),
  fish_shaiziyu: shining('DICE', 'S', 156, 140),
  fish_bomb: figure('BOMB', 'S', 150, 160),

  fish_lvmojing: figure('CRYSTAL', 'S', 110, 120),
  fish_lanmojing: figure('CRYSTAL', 'S', 126, 138),
  fish_hongmojing: figure('CRYSTAL', 'S', 144, 156),
  fish_randcrystal: figure('CRYSTAL', 'S', 160, 160),
  fish_zimojing: figure('CRYSTAL', 'S', 280, 300),

  fish_spades: figure('POKER', 'S', 120, 150),
  fish_hearts: figure('POKER', 'S', 120, 150),
  fish_clubs: figure('POKER', 'S', 120, 150),
  fish_diamonds: figure('POKER', 'S', 120, 150),
  fish_king: figure('POKER', 'S', 270, 340),

  fish_haidao1: figure('PIRATE', 'S', 150, 170),
  fish_haidao2: figure('PIRATE', 'S', 180, 200),
  fish_haidao3: figure('PIRATE', 'S', 270, 320),

  /** Carries a shoal and is never seen. */
  fish_shoal: floater('SHOAL', 'S', 1, 1),
};

/** Whatever can be drawn in the fish field. */
export type FishKind = keyof typeof table;

export const fishKinds: Readonly<Record<FishKind, Readonly<Kind>>> = table;
