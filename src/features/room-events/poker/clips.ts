/*
 * Holds the keyframe clips that the poker screens play. A track is keyed by a property of the
 * clip's own node, or by a child's name and a property, as in 'back/scaleX', so the nodes that
 * play a clip must have children of those names.
 */
import { type Clip, easings, ramp } from '#engine';

const FOR_EVER = Number.POSITIVE_INFINITY;

/**
 * One pulse lasts 1.2 seconds and ends at the opacity of 70 that it began with, so the loop shows
 * no jump.
 */
export const glowClip: Clip = {
  name: 'glow',
  times: FOR_EVER,
  tracks: { opacity: [...ramp(0.6, 70, 255), [1.2, 70, easings.sine.in]] },
};

export const flashClip: Clip = {
  name: 'flash',
  tracks: { scale: ramp(0.7, 0.6, 1.3), opacity: ramp(0.5, 255, 0, 0.2) },
};

export const cardClips: Clip[] = [
  {
    name: 'fanpai01',
    tracks: {
      'back/scaleX': ramp(0.12, 1, 0),
      'kaipai_01/scaleX': ramp(0.15, 0, 1, 0.12),
      scale: [...ramp(0.12, 1, 1.15), [0.3, 1]],
    },
  },
  { name: 'fanpai02', times: FOR_EVER, tracks: { 'texiao/opacity': [...ramp(0.35, 0, 255), [0.7, 0]] } },
];

/** Seconds for which a gift shakes before it opens. */
export const GIFT_OPENS = 0.8;

/**
 * The nine angles are 0.1 seconds apart, so the shaking ends at 0.8, just as the box begins to
 * shrink and the prize to grow.
 */
const openGift = (name: string, prize: string): Clip => ({
  name,
  tracks: {
    'box/rotation': [0, -10, 10, -14, 14, -18, 18, -18, 0].map(
      (degrees, step) => [step / 10, degrees] as const,
    ),
    'box/scale': [...ramp(GIFT_OPENS, 1, 1.2), [GIFT_OPENS + 0.08, 0]],
    'prize/picture': [[0, prize]],
    'prize/scale': [
      [GIFT_OPENS, 0],
      [GIFT_OPENS + 0.25, 1, easings.back.out],
    ],
  },
});

export const giftClips = [openGift('anniu_huangguan', 'poker-crown'), openGift('anniu_zhadna', 'poker-bomb')];

export const BANNER_LOOP = 'XiCongTianJiang_LaBa2 - 001';

export const bannerClips: Clip[] = [
  {
    name: 'open',
    tracks: {
      scale: [
        [0, 0],
        [0.5, 1, easings.back.out],
      ],
    },
  },
  {
    name: BANNER_LOOP,
    times: FOR_EVER,
    tracks: { scale: [...ramp(0.5, 1, 1.05), [1, 1, easings.sine.in]] },
  },
];
