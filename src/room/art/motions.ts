import type { Motion } from '#engine';

/** One cycle takes one unit of time. Motions get their coordinates as fractions of the picture. */
const TURN = Math.PI * 2;

/**
 * A wave that runs from the head to the tail and grows on its way. The tail also swings to the viewer and back. Small
 * fish bend smoothly with fewer columns.
 */
export const swim = (strength: number, waves = 0.7, columns = 9): Motion => ({
  columns,
  rows: 1,
  move(point, time, aspect) {
    const back = 0.5 - point.x;
    const angle = TURN * (time - back * waves);
    const reach = strength * (0.1 + back * back);
    point.y = point.y * (1 - reach * Math.cos(angle) * 0.6) + reach * aspect * 0.3 * Math.sin(angle);
    point.x += reach * back * 0.08 * Math.cos(angle * 2);
  },
});

/** Both wings beat up and down, while the middle moves slightly the other way. */
export const flap = (strength: number): Motion => ({
  columns: 6,
  rows: 6,
  move(point, time) {
    const out = Math.abs(point.y) * 2;
    const back = 0.5 - point.x;
    const beat = Math.sin(TURN * (time - back * 0.25));
    point.x -= strength * out * out * 0.35 * Math.cos(TURN * (time - back * 0.25));
    point.y *= 1 - strength * out * (0.5 + 0.5 * beat);
    point.y += strength * 0.12 * beat * (back - 0.3);
  },
});

/** Contracts and glides; the lower parts lag behind. */
export const pulse = (strength: number): Motion => ({
  columns: 4,
  rows: 8,
  move(point, time) {
    const down = 0.5 - point.y;
    const beat = Math.sin(TURN * (time - down * 0.45));
    point.x *= 1 + strength * beat * (0.25 + down);
    point.x += strength * 0.35 * down * down * Math.sin(TURN * (time * 0.5 - down * 0.8));
    point.y += strength * 0.25 * Math.sin(TURN * time) * (0.3 + point.y);
  },
});

/** Floats on the spot: it breathes and sways, more at its top and bottom than in the middle. */
export const hover = (strength: number): Motion => ({
  columns: 3,
  rows: 5,
  move(point, time, aspect) {
    const breath = Math.sin(TURN * time);
    point.x =
      point.x * (1 - strength * 0.25 * breath) +
      (strength * point.y * Math.sin(TURN * (time * 0.5 - point.y * 0.2))) / aspect;
    point.y += strength * 0.35 * breath * (0.5 + point.y);
  },
});

/** Rolls on the waves like a ship. */
export const rock = (degrees: number): Motion => ({
  columns: 1,
  rows: 1,
  move(point, time, aspect) {
    const angle = ((degrees * Math.PI) / 180) * Math.sin(TURN * time);
    const { x, y } = point;
    point.x = x - (y * angle) / aspect;
    point.y = y + x * angle * aspect + 0.02 * Math.sin(TURN * time * 2);
  },
});

/** Leaps ahead: it crouches, stretches and glides. */
export const hop = (strength: number): Motion => ({
  columns: 4,
  rows: 2,
  move(point, time) {
    const leap = Math.sin(TURN * time);
    point.x *= 1 + strength * leap;
    point.y = point.y * (1 - strength * 0.8 * leap) + strength * 0.4 * Math.max(0, leap) * point.x;
  },
});

/** The motions of the fish, by what moves like that. */
export const fishMotions = {
  minnow: swim(0.5, 0.8, 6),
  fish: swim(0.38, 0.7, 6),
  plump: swim(0.26, 0.6, 5),
  shark: swim(0.5, 0.7),
  swordfish: swim(0.5, 0.6),
  koi: swim(0.5, 0.8),
  catfish: swim(0.6, 0.9),
  squid: swim(0.4, 1),
  eel: swim(0.65, 1.3),
  wings: flap(0.26),
  flippers: flap(0.12),
  bell: pulse(0.14),
  shell: hop(0.05),
  toad: hop(0.07),
  gem: hover(0.05),
  figure: hover(0.035),
  chest: hover(0.025),
  wheel: rock(11),
  ship: rock(3),
} satisfies Record<string, Motion>;

export type FishMotion = keyof typeof fishMotions;
