import { type FishKind, type FishType, fishKinds } from '#src/room/fish/kinds.ts';
import type { spawnTypes } from '#src/room/fish/spawn-types.ts';
import { FishInfo, type FishName } from '#src/room/fish/tables.ts';

type SpawnCode = keyof typeof spawnTypes;

const codes: Record<FishType, SpawnCode> = {
  NORMAL: 1,
  AWARD: 2,
  BOSS: 3,
  SHOAL: 4,
  HUAFEI: 7,
  CRYSTAL: 10,
  POKER: 11,
  SPECIAL: 12,
  PIRATE: 13,
  PIRATEBOX: 14,
  DRILL: 15,
  DICE: 17,
  TORTOISE: 19,
  MERMAID: 20,
  BOMB: 22,
};

/** The type code that a spawn is sent with. */
export function spawnCode(name: FishName): SpawnCode {
  // Has its own announcement, unlike the other bosses.
  if (name === 'fish_nezha') return 8;
  const kind = FishInfo[name]!.name as FishKind;
  return kind === name || kind === 'fish_shoal' ? codes[fishKinds[kind].type] : 5;
}

/** Visitors: fish that stay on screen, and for how many seconds. */
export const visits: { [Name in FishName]?: number } = {
  fish_baoxiang: 73,
  fish_guichengxiang: 65,
  fish_meirenyu: 180,
  fish_nezha: 300,
};

/** Spawns one of its fish, chosen by weight, about every `every` seconds on a random path. */
export interface Spawner {
  every: number;
  fish: Partial<Record<FishName, number>>;
}

const oneOf = (every: number, ...names: FishName[]): Spawner => ({
  every,
  fish: Object.fromEntries(names.map((name) => [name, 1])),
});

const special = (...names: FishName[]) => oneOf(35, ...names);

/** Each takes a minute or more to cross, so that a boss is present for over a third of the time. */
const bosses = (...names: FishName[]) => oneOf(140, ...names);

const golden: Spawner = {
  every: 12,
  fish: {
    fish_jinjianyu: 5,
    fish_jinbeikeyu: 5,
    fish_jinshuimu: 4,
    fish_jinbianyu: 4,
    fish_jinhama: 4,
    fish_jinhaigui: 3,
    fish_xiaosanyuan: 3,
    fish_yinshayu: 3,
    fish_jinmoguiyu: 2,
    fish_xiaosiyuan: 2,
    fish_jinshayu: 2,
    fish_leiyinlong: 1,
    fish_zhuanpanyu1: 1,
    fish_zhuanpanyu2: 1,
  },
};

/** About thirty fish in view, most of them small. */
const everywhere: Spawner[] = [
  {
    every: 1.2,
    fish: {
      fish_xiaoguangyu: 5,
      fish_xiaochouyu: 5,
      fish_cheqiyu: 4,
      fish_hudieyu: 3,
      fish_fangyu: 3,
      fish_hetun: 3,
      fish_wuzei: 2,
      fish_dinianyu: 2,
    },
  },
  { every: 12, fish: { fish_zlcheqiyu: 3, fish_zlfangyu: 3, fish_ghxiaochouyu: 2, fish_ghetun: 2 } },
  {
    every: 4.5,
    fish: {
      fish_shuimu: 3,
      fish_jianyu: 3,
      fish_beikeyu: 3,
      fish_bianyu: 3,
      fish_denglongyu: 2,
      fish_haigui: 2,
    },
  },
  { every: 13, fish: { fish_moguiyu: 3, fish_shayu: 3, fish_daheisha: 2 } },
  golden,
  oneOf(300, 'fish_shoal_1', 'fish_shoal_2', 'fish_shoal_3', 'fish_shoal_4', 'fish_shoal_5'),
];

/** Twice as many golden fish, for rooms with high entry requirements. */
const rich = [...everywhere, golden];

/**
 * The spawners of each room. Three fish appear only when summoned: the treasure box by a pirate boat, the turtle by the
 * coral horn and Nezha by the dragon balls.
 */
export const seas: Record<number, Spawner[]> = {
  1: [...everywhere, special('fish_huafeiyu', 'fish_jiguangyu'), bosses('fish_xiabing')],
  2: [
    ...everywhere,
    oneOf(20, 'fish_spades', 'fish_hearts', 'fish_clubs', 'fish_diamonds'),
    special('fish_bomb', 'fish_shaiziyu', 'fish_jiguangyu', 'fish_jinli'),
    bosses('fish_king'),
  ],
  3: [
    ...everywhere,
    oneOf(14, 'fish_lvmojing', 'fish_lanmojing', 'fish_hongmojing', 'fish_randcrystal'),
    special('fish_bomb', 'fish_shaiziyu', 'fish_jinli'),
    bosses('fish_zimojing', 'fish_qilinjushou', 'fish_yuangujulong'),
  ],
  4: [...everywhere, special('fish_jinli'), bosses('fish_haidaochuan', 'fish_shenhaijulong')],
  5: [
    ...everywhere,
    special('fish_bomb', 'fish_shaiziyu', 'fish_jinli'),
    bosses('fish_qilinjushou', 'fish_yuangujulong'),
    // The mermaid stays for three minutes.
    oneOf(600, 'fish_meirenyu'),
  ],
  6: [
    ...everywhere,
    oneOf(10, 'fish_haidao1', 'fish_haidao2'),
    special('fish_bomb'),
    bosses('fish_haidao3', 'fish_qilinjushou', 'fish_yuangujulong'),
  ],
  7: [...everywhere, special('fish_shaiziyu', 'fish_jiguangyu'), bosses('fish_shenhaijulong')],
  8: [...everywhere, bosses('fish_haidaochuan')],
  9: [...everywhere, bosses('fish_haidaochuan', 'fish_qilinjushou')],
  10: [...rich, bosses('fish_haidaochuan', 'fish_qilinjushou', 'fish_yuangujulong')],
  11: [...rich, bosses('fish_qilinjushou', 'fish_yuangujulong', 'fish_shenhaijulong')],
  101: [...rich, special('fish_jinli'), bosses('fish_haidaochuan', 'fish_shenhaijulong')],
  201: rich,
  202: rich,
};
