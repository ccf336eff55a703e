/*
 * Gives every fish kind a motion, a cycle time and a gleam strength. Motions that several kinds
 * share are built once as constants, while other rows call a factory from motions.ts themselves.
 * The Record type makes a missing or unknown kind a compile error.
 */
import type { Motion } from '#engine';
import type { FishKind } from '../fish/kinds.ts';
import { flap, hop, hover, pulse, rock, swim } from './motions.ts';

export interface FishStyle {
  /**
   * Kinds can share one motion because it keeps no state: the vertex, time and aspect ratio come
   * in with each call.
   */
  motion: Motion;
  /** Seconds per cycle of its tail, wings or breathing. */
  beat: number;
  /** The brightness of its periodic gleam; for golden fish and gems. */
  gleam: number;
}

/**
 * Without a third argument the kind doesn't gleam.
 */
const style = (motion: Motion, beat: number, gleam = 0): FishStyle => ({ motion, beat, gleam });

const GOLD = 0.9;
const SILVER = 0.6;

/**
 * The arguments are strength, waves along the body and mesh columns. The swing grows from 0.5 *
 * 0.1 = 0.05 at the nose to 0.5 * 1.1 = 0.55 at the tail.
 */
const minnow = swim(0.5, 0.8, 6);
const fish = swim(0.38, 0.7, 6);
const plump = swim(0.26, 0.6, 5);
/**
 * Takes the default of 9 columns, so it bends more finely than the smaller fish with 5 or 6.
 */
const shark = swim(0.5, 0.7);
/**
 * With 1.3 waves along the body, it shows more than one full bend at a time.
 */
const eel = swim(0.65, 1.3);
/**
 * The wing tips draw in by up to 26% on each beat; the flippers below, by up to 12%.
 */
const wings = flap(0.26);
const flippers = flap(0.12);
/**
 * The width changes by 3.5% at the top and by 17.5% at the bottom, since the effect grows
 * downwards.
 */
const bell = pulse(0.14);
const gem = hover(0.05);
const figure = hover(0.035);
/**
 * Rocks about 11 degrees to each side.
 */
const wheel = rock(11);

/** How each kind moves and shines. Small fish move fast, large ones slowly. */
export const fishStyles: Readonly<Record<FishKind, FishStyle>> = {
  fish_xiaoguangyu: style(minnow, 0.45),
  fish_xiaochouyu: style(fish, 0.6),
  fish_cheqiyu: style(minnow, 0.55),
  fish_hudieyu: style(fish, 0.8),
  fish_fangyu: style(plump, 0.7),
  fish_hetun: style(plump, 0.9),
  fish_wuzei: style(swim(0.4, 1), 1.1),
  fish_dinianyu: style(swim(0.6, 0.9), 1),
  fish_shuimu: style(bell, 1.8),
  fish_jianyu: style(swim(0.5, 0.6), 0.9),
  fish_beikeyu: style(hop(0.05), 1.4),
  fish_bianyu: style(fish, 1),
  fish_denglongyu: style(plump, 1.1),
  fish_haigui: style(flippers, 1.8),
  fish_moguiyu: style(wings, 2),
  fish_shayu: style(shark, 1.4),
  fish_daheisha: style(shark, 1.6),

  fish_jinjianyu: style(swim(0.5, 0.6), 0.9, GOLD),
  fish_jinbeikeyu: style(hop(0.05), 1.4, GOLD),
  fish_jinshuimu: style(bell, 1.8, GOLD),
  fish_jinbianyu: style(fish, 1, GOLD),
  fish_jinhama: style(hop(0.07), 1, GOLD),
  fish_jinhaigui: style(flippers, 1.8, GOLD),
  fish_yinshayu: style(shark, 1.4, SILVER),
  fish_jinmoguiyu: style(wings, 2, GOLD),
  fish_jinshayu: style(shark, 1.4, GOLD),
  fish_leiyinlong: style(eel, 1.5, SILVER),
  fish_xiaosanyuan: style(wheel, 2.2, GOLD),
  fish_xiaosiyuan: style(wheel, 2.2, GOLD),
  fish_zhuanpanyu1: style(wheel, 1.8, GOLD),
  fish_zhuanpanyu2: style(wheel, 1.8, GOLD),

  fish_xiabing: style(figure, 2),
  fish_haidaochuan: style(rock(3), 4),
  fish_qilinjushou: style(figure, 2.4, SILVER),
  fish_yuangujulong: style(figure, 2.6),
  fish_shenhaijulong: style(figure, 2.6),
  fish_nezha: style(figure, 2, SILVER),
  fish_meirenyu: style(figure, 2.6, SILVER),
  fish_guichengxiang: style(figure, 2.4),
  fish_baoxiang: style(hover(0.025), 2, GOLD),

  fish_jinli: style(swim(0.5, 0.8), 1.1, GOLD),
  fish_huafeiyu: style(figure, 1.4, SILVER),
  fish_jiguangyu: style(plump, 0.9, SILVER),
  fish_shaiziyu: style(plump, 0.9, SILVER),
  fish_bomb: style(hover(0.05), 1),

  fish_lvmojing: style(gem, 1.8, SILVER),
  fish_lanmojing: style(gem, 1.9, SILVER),
  fish_hongmojing: style(gem, 2, SILVER),
  fish_randcrystal: style(gem, 1.6, GOLD),
  fish_zimojing: style(gem, 2.4, GOLD),

  fish_spades: style(figure, 1.8),
  fish_hearts: style(figure, 1.8),
  fish_clubs: style(figure, 1.8),
  fish_diamonds: style(figure, 1.8),
  fish_king: style(figure, 2.4, GOLD),

  fish_haidao1: style(figure, 1.6),
  fish_haidao2: style(figure, 1.8),
  fish_haidao3: style(figure, 2.2),

  fish_shoal: style(figure, 1),
};
