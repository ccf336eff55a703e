/*
 * Defines the animations of the dice game as data: the roll, the start button, the change between
 * betting and choosing, the stamp, the flash and the rays. The popup plays them by clip name and
 * builds its turn sequence on when they end, so names and lengths here are tied to its timers.
 */
import { type Clip, easings, type Key, ramp } from '#engine';

const FOR_EVER = Number.POSITIVE_INFINITY;
/**
 * No face follows itself, even where the list wraps around, so each tick visibly turns the dice.
 */
const TUMBLE_FACES = [3, 5, 1, 6, 2, 4, 1, 5, 3, 6, 2, 4, 5, 1];

/** The tumble ends at this moment; the popup then shows the face that was thrown. */
export const TUMBLE_SECONDS = 1.6;

/**
 * Grows from nothing to full size, overshooting slightly through the back easing.
 */
const popIn = (seconds = 0.3): Key<number>[] => [
  [0, 0],
  [seconds, 1, easings.back.out],
];

/**
 * The dice makes four full turns while it is thrown up and bounces down. Its scale settles at 2 s,
 * and the clip runs on to 2.4 s, when the popup handles the win or loss.
 */
export const diceClips: Clip[] = [
  {
    name: 'roll',
    seconds: 2.4,
    tracks: {
      'face/rotation': [
        [0, 0],
        [TUMBLE_SECONDS, 1440, easings.quad.out],
      ],
      'face/y': [...ramp(0.45, 0, 110), [TUMBLE_SECONDS, 0, easings.bounce.out]],
      'face/scale': [...ramp(0.15, 1, 1.25, TUMBLE_SECONDS), [TUMBLE_SECONDS + 0.4, 1]],
    },
  },
  { name: 'dice_hide', tracks: { 'face/scale': ramp(0.3, 1, 0) } },
  { name: 'dice_show', tracks: { 'face/scale': popIn() } },
];

/**
 * The remainder keeps any step from 0 upwards inside the list: step 14 shows the first entry
 * again.
 */
export const tumbleFace = (step: number) => TUMBLE_FACES[step % TUMBLE_FACES.length]!;

/**
 * The pulse swells to 1.07 and is back at 1 after a second, so it repeats without a jump.
 */
export const startClips: Clip[] = [
  { name: 'appear', tracks: { scale: popIn(0.2) } },
  { name: 'KaiShi_AnNiu_TZ', times: FOR_EVER, tracks: { scale: [...ramp(0.5, 1, 1.07), [1, 1]] } },
];

/** Transitions between the two bet buttons and the choice to continue or collect. */
export const turnClips: Clip[] = [
  {
    name: 'transfer_to_choice',
    tracks: { 'bets/opacity': ramp(0.3, 255, 0), 'choice/opacity': ramp(0.3, 0, 255) },
  },
  {
    name: 'transfer_to_play',
    tracks: { 'bets/opacity': ramp(0.3, 0, 255), 'choice/opacity': ramp(0.15, 255, 0) },
  },
];

/**
 * Shrinks from 2.5 times its size while fading in, like a stamp coming down.
 */
export const stampClip: Clip = {
  name: 'stamp',
  tracks: { scale: ramp(0.2, 2.5, 1), opacity: ramp(0.15, 0, 255) },
};

export const flashClip: Clip = {
  name: 'flash',
  tracks: { scale: ramp(0.5, 0.4, 1.6), opacity: ramp(0.4, 255, 0, 0.1) },
};

/**
 * A full turn every 14 s, and a short swell to 1.6 for the outcome.
 */
export const raysClips: Clip[] = [
  {
    name: 'turn',
    times: FOR_EVER,
    tracks: {
      rotation: [
        [0, 0],
        [14, 360],
      ],
    },
  },
  { name: 'UI_effect_01', tracks: { scale: [...ramp(0.2, 1, 1.6), [0.8, 1]] } },
];
