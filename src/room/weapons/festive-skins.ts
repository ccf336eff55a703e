import { type Clip, easings, type Tracks } from '#engine';

/** A skin whose cannon glows and sways between its shots. */
interface FestiveSkin {
  /** The colour of the glow. */
  light: number;
  /** Plays over the idle loop, which shows again when it ends. */
  fire: Clip;
  idle: Clip;
}

const { inOut } = easings.sine;

/** The glow flares with every shot. */
const flare: Tracks = {
  'glow/scale': [
    [0, 1.5],
    [0.2, 1, easings.quad.out],
  ],
  'glow/opacity': [
    [0, 255],
    [0.2, 160],
  ],
};

function festive(name: string, light: number, seconds: number, sway: number): FestiveSkin {
  const tracks: Tracks = {
    'glow/scale': [
      [0, 0.9],
      [seconds / 2, 1.15, inOut],
      [seconds, 0.9, inOut],
    ],
    'glow/opacity': [
      [0, 120],
      [seconds / 2, 255, inOut],
      [seconds, 120, inOut],
    ],
    'barrel/rotation': [
      [0, -sway],
      [seconds / 2, sway, inOut],
      [seconds, -sway, inOut],
    ],
  };
  return {
    light,
    fire: { name, tracks: flare },
    idle: { name: `${name}_daiji`, times: Number.POSITIVE_INFINITY, tracks },
  };
}

/** By the picture of the cannon. */
export const festiveSkins: Record<string, FestiveSkin> = {
  'cannon-5001': festive('pao_guoqing', 0xffb43a, 1.2, 1.5),
  'cannon-5002': festive('shengdan_pao', 0xff8ac8, 2, 2.5),
  'cannon-5003': festive('ChunJie_pao', 0x7affe0, 2.6, 1),
};
