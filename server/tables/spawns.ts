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

/** The code that a spawn travels with. */
export function spawnCode(name: FishName): SpawnCode {
  // Announces himself, unlike the other bosses.
  if (name === 'fish_nezha') return 8;
  const kind = FishInfo[name]!.name as FishKind;
  return kind === name || kind === 'fish_shoal' ? codes[fishKinds[kind].type] : 5;
}

/** Fish that keep coming: every so many seconds one of them, the likelier the higher its number. */
export interface Current {
  every: number;
  fish: Partial<Record<FishName, number>>;
}

const small: Current = {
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
};

const groups: Current = {
  every: 12,
  fish: { fish_zlcheqiyu: 3, fish_zlfangyu: 3, fish_ghxiaochouyu: 2, fish_ghetun: 2 },
};

const middling: Current = {
  every: 4.5,
  fish: {
    fish_shuimu: 3,
    fish_jianyu: 3,
    fish_beikeyu: 3,
    fish_bianyu: 3,
    fish_denglongyu: 2,
    fish_haigui: 2,
  },
};

const large: Current = { every: 13, fish: { fish_moguiyu: 3, fish_shayu: 3, fish_daheisha: 2 } };

const golden: Current = {
  every: 15,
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

const shoals: Current = {
  every: 300,
  fish: { fish_shoal_1: 1, fish_shoal_2: 1, fish_shoal_3: 1, fish_shoal_4: 1, fish_shoal_5: 1 },
};

const common = [small, groups, middling, large, golden, shoals];

const special = (...names: FishName[]): Current => rare(35, names);
const bosses = (...names: FishName[]): Current => rare(140, names);

const rare = (every: number, names: FishName[]): Current => ({
  every,
  fish: Object.fromEntries(names.map((name) => [name, 1])),
});

/**
 * What lives in each room. Four come only when they are called: the treasure box by a pirate boat, the turtle by the
 * coral horn, Nezha by the dragon balls, and the king also by a queen card.
 */
export const seas: Record<number, Current[]> = {
  1: [...common, special('fish_huafeiyu', 'fish_jiguangyu'), bosses('fish_xiabing')],
  2: [
    ...common,
    rare(20, ['fish_spades', 'fish_hearts', 'fish_clubs', 'fish_diamonds']),
    special('fish_bomb', 'fish_shaiziyu', 'fish_jiguangyu', 'fish_jinli'),
    bosses('fish_king'),
  ],
  3: [
    ...common,
    rare(14, ['fish_lvmojing', 'fish_lanmojing', 'fish_hongmojing', 'fish_randcrystal']),
    special('fish_bomb', 'fish_shaiziyu', 'fish_jinli'),
    bosses('fish_zimojing', 'fish_qilinjushou', 'fish_yuangujulong'),
  ],
  4: [...common, special('fish_jinli'), bosses('fish_haidaochuan', 'fish_shenhaijulong')],
  5: [
    ...common,
    special('fish_bomb', 'fish_shaiziyu', 'fish_jinli'),
    bosses('fish_meirenyu', 'fish_qilinjushou', 'fish_yuangujulong'),
  ],
  6: [
    ...common,
    rare(16, ['fish_haidao1', 'fish_haidao2']),
    special('fish_bomb'),
    bosses('fish_haidao3', 'fish_qilinjushou', 'fish_yuangujulong'),
  ],
  7: [...common, special('fish_shaiziyu', 'fish_jiguangyu'), bosses('fish_shenhaijulong')],
  8: [...common, bosses('fish_haidaochuan')],
  9: [...common, bosses('fish_haidaochuan', 'fish_qilinjushou')],
  10: [...common, bosses('fish_haidaochuan', 'fish_qilinjushou', 'fish_yuangujulong')],
  11: [...common, bosses('fish_qilinjushou', 'fish_yuangujulong', 'fish_shenhaijulong')],
  101: [...common, special('fish_jinli'), bosses('fish_haidaochuan', 'fish_shenhaijulong')],
  201: common,
  202: common,
};
