import { accordion, clave, flute, harp, marimba, snap, vibraphone, woodblock, zither } from './band.ts';
import {
  beat,
  blast,
  boom,
  bubble,
  coins,
  drop,
  type Effect,
  effect,
  fall,
  glass,
  play,
  sparkle,
  splash,
  steel,
} from './foley.ts';
import type { Part } from './mixer.ts';

/** The sound of a catch. Bigger fish use a lower pitch. */
const caught = (hz: number, ...more: Part[]) =>
  effect(
    -4,
    play(bubble, `${hz} ${hz * 1.35}`, { gap: 0.06, hold: 0.03 }),
    play(splash, `${hz * 3}`, { level: -6 }),
    ...more,
  );
const golden = (hz: number, notes: string) =>
  caught(hz, play(vibraphone, notes, { at: 0.08, gap: 0.07, level: 1, echo: 0.4 }));
const crystal = (notes: string) =>
  caught(420, play(glass, notes, { at: 0.05, gap: 0.055, level: 2, echo: 0.5 }));
const card = (notes: string) =>
  caught(
    380,
    beat(snap, 2, { gap: 0.07, level: -2 }),
    play(vibraphone, notes, { at: 0.1, level: 1, echo: 0.3 }),
  );
const pirate = (notes: string) =>
  caught(
    240,
    beat(woodblock, 2, { level: -4 }),
    play(accordion, notes, { at: 0.1, gap: 0.12, hold: 0.11, echo: 0.2 }),
  );

/** The sound of each kind of fish when it is caught; bosses share `sBossDie`. */
export const fishes: Record<string, Effect> = {
  fish_xiaoguangyu: caught(620),
  fish_cheqiyu: caught(580),
  fish_hudieyu: caught(540),
  fish_xiaochouyu: caught(500),
  fish_hetun: caught(460, play(drop, '700', { at: 0.05, hold: 0.12, level: -3 })),
  fish_shuimu: caught(430, play(glass, 'G5', { level: -5, echo: 0.4 })),
  fish_wuzei: caught(400),
  fish_jianyu: caught(380, play(steel, '900', { level: -9 })),
  fish_dinianyu: caught(350),
  fish_fangyu: caught(330),
  fish_bianyu: caught(310),
  fish_beikeyu: caught(290, beat(clave, 2, { level: -8 })),
  fish_denglongyu: caught(270, play(vibraphone, 'D5', { level: -5, echo: 0.3 })),
  fish_haigui: caught(250, beat(woodblock, 1, { level: -6 })),
  fish_moguiyu: caught(230),
  fish_shayu: caught(190, play(blast, '500', { level: -4 })),
  fish_daheisha: caught(160, play(blast, '400', { level: -3 })),
  fish_jinhama: golden(300, 'D5 A5 D6'),
  fish_jinshuimu: golden(430, 'G5 B5 D6'),
  fish_jinjianyu: golden(380, 'C5 E5 G5'),
  fish_jinbeikeyu: golden(290, 'E5 G5 C6'),
  fish_jinbianyu: golden(310, 'D5 F5 A5'),
  fish_jinmoguiyu: golden(230, 'G4 B4 D5'),
  fish_jinhaigui: golden(250, 'A4 C5 E5'),
  fish_yinshayu: golden(190, 'F4 A4 C5 E5'),
  fish_jinshayu: golden(190, 'G4 C5 E5 G5 C6'),
  fish_leiyinlong: golden(170, 'D4 A4 D5 A5 D6'),
  fish_xiaosanyuan: golden(330, 'E5 G5 C6'),
  fish_xiaosiyuan: golden(330, 'C5 E5 G5 C6'),
  fish_zhuanpanyu1: golden(280, 'G4 C5 E5 G5'),
  fish_zhuanpanyu2: golden(280, 'G4 C5 E5 G5 C6'),
  fish_jinli: caught(360, play(zither, 'G4 A4 C5 D5 E5 G5 A5 C6', { gap: 0.05, level: 3, echo: 0.4 })),
  fish_huafeiyu: caught(420, play(marimba, 'E6 C6 E6 C6', { gap: 0.09, level: 1, echo: 0.2 })),
  fish_lanmojing: crystal('A5 E6'),
  fish_lvmojing: crystal('B5 E6'),
  fish_hongmojing: crystal('C6 G5 E6'),
  fish_zimojing: crystal('A5 C6 E6 A6'),
  fish_randcrystal: crystal('E5 A5 C6 E6'),
  fish_spades: card('A4 E5'),
  fish_hearts: card('C5 E5'),
  fish_clubs: card('D5 A5'),
  fish_diamonds: card('E5 B5'),
  fish_king: card('C5 E5 G5 B5 C6'),
  fish_haidao1: pirate('D4 F4'),
  fish_haidao2: pirate('D4 A4'),
  fish_haidao3: pirate('D4 F4 A4 D5'),
  fish_baoxiang: effect(
    0,
    beat(woodblock, 2, { level: -3 }),
    ...boom(0.12, -2),
    ...coins(0.2),
    sparkle(0.35, -4),
  ),
  fish_meirenyu: effect(
    -1,
    play(harp, 'E4 G4 B4 D5 E5 G5 B5 D6 E6', { gap: 0.05, echo: 0.5 }),
    play(flute, 'E5 B5', { at: 0.4, gap: 0.2, hold: 0.25, level: -5, echo: 0.6 }),
  ),
  fish_jiguangyu: caught(300, play(fall, '1100', { hold: 0.15, level: 0, echo: 0.2 })),
  fish_shaiziyu: caught(340, beat(woodblock, 5, { gap: 0.06, level: 0 })),
  fish_bomb: effect(0, ...boom(), ...boom(0.12, -4)),
};
