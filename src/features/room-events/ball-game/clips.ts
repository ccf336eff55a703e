/*
 * Describes the ball game's animations as keyframe tracks, with no logic of their own. `BallGame`
 * starts the ball clips and the ribbons by name, and a track such as `mask/opacity` addresses a
 * child by its name, so clip and child names must match those in the ball game's node tree.
 */
import { type Clip, easings, ramp } from '#engine';

/**
 * The tracks end by 0.25 s while `seconds` is longer, so the value stays uncovered for a moment
 * before the clip ends.
 */
const uncover = (name: string, seconds: number): Clip => ({
  name,
  seconds,
  tracks: {
    'mask/opacity': ramp(0.25, 255, 0),
    'mask/scale': ramp(0.25, 1, 1.4),
    'value/opacity': ramp(0.2, 0, 255),
    'light/opacity': ramp(0.25, 0, 255),
  },
});

/**
 * `ZhuZI_mask` starts from the values at which `uncover` ends, so nothing jumps. `fade` also holds
 * the light at 0, because a blinking ball may be lit when it is interrupted.
 */
export const ballClips: Clip[] = [
  uncover('ZhuZI_light', 0.4),
  uncover('ZhuZI_unMask', 0.5),
  {
    name: 'ZhuZI_mask',
    tracks: {
      'mask/opacity': ramp(0.25, 0, 255),
      'mask/scale': ramp(0.25, 1.4, 1),
      'value/opacity': ramp(0.25, 255, 0),
      'light/opacity': ramp(0.25, 255, 0),
    },
  },
  {
    name: 'ZhuZI_wink',
    times: Number.POSITIVE_INFINITY,
    tracks: {
      'mask/scale': [...ramp(0.5, 1, 1.07), [1, 1, easings.sine.in]],
      'light/opacity': [...ramp(0.5, 0, 170), [1, 0, easings.sine.in]],
    },
  },
  { name: 'fade', tracks: { opacity: ramp(0.4, 255, 110), 'light/opacity': ramp(0.1, 0, 0) } },
];

export const swirlClip: Clip = {
  name: 'swirl',
  tracks: { rotation: ramp(0.8, 0, 300), scale: ramp(0.8, 0.7, 1.6), opacity: ramp(0.4, 255, 0, 0.4) },
};

/**
 * The confetti rises to 60 within 0.5 s, then drops to -60 at 1.4 s, just when the fade that
 * starts at 0.8 s ends.
 */
export const ribbonClip: Clip = {
  name: 'caidai',
  tracks: {
    opacity: ramp(0.6, 255, 0, 0.8),
    'confetti/scale': ramp(0.5, 0.1, 1.2),
    'confetti/y': [...ramp(0.5, 0, 60), [1.4, -60, easings.quad.in]],
  },
};

/** For the root of a ball game, when its prize opens. */
export const screenShake: Clip = {
  name: 'screenShake',
  tracks: { rotation: [0, 2, -2, 1.5, -1, 0.5, 0].map((degrees, step) => [step * 0.06, degrees] as const) },
};
