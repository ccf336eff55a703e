import { clamp01, mix, mixColors, type Point } from './geometry.ts';
import type { Action, Advance } from './loop.ts';
import type { Node } from './node.ts';

/** Maps linear progress from 0 to 1 to eased progress. */
export type Easing = (progress: number) => number;

const STILL_RUNNING = -1;

/** Turns an ease-in into an ease-out. */
const out =
  (easing: Easing): Easing =>
  (t) =>
    1 - easing(1 - t);

/** Eases in up to the middle, then eases out. */
const inOut =
  (easing: Easing): Easing =>
  (t) =>
    t < 0.5 ? easing(t * 2) / 2 : 1 - easing((1 - t) * 2) / 2;

const power =
  (rate: number): Easing =>
  (t) =>
    t ** rate;
const sine: Easing = (t) => 1 - Math.cos((t * Math.PI) / 2);
const exponential: Easing = (t) => (t === 0 ? 0 : 2 ** (10 * (t - 1)));
/** Moves back by a tenth before it moves forward. */
const back: Easing = (t) => t * t * (t + 1.70158 * (t - 1));
const elastic =
  (period: number): Easing =>
  (t) =>
    t === 0 || t === 1 ? t : -(2 ** (10 * (t - 1))) * Math.sin(((t - 1 - period / 4) * 2 * Math.PI) / period);
const bounce: Easing = (t) => {
  const late = 1 - t;
  const [size, centre, floor] =
    late < 1 / 2.75
      ? [7.5625, 0, 0]
      : late < 2 / 2.75
        ? [7.5625, 1.5 / 2.75, 0.75]
        : late < 2.5 / 2.75
          ? [7.5625, 2.25 / 2.75, 0.9375]
          : [7.5625, 2.625 / 2.75, 0.984375];
  return 1 - ((size as number) * (late - (centre as number)) ** 2 + (floor as number));
};

/** The ease-in, ease-out and ease-in-out variants of an easing. */
const family = (easing: Easing) => ({ in: easing, out: out(easing), inOut: inOut(easing) });

export const easings = {
  linear: (t: number) => t,
  sine: family(sine),
  quad: family(power(2)),
  cubic: family(power(3)),
  quart: family(power(4)),
  quint: family(power(5)),
  expo: family(exponential),
  back: family(back),
  bounce: family(bounce),
  /** Oscillates around its end value; a longer period oscillates more slowly. */
  elastic: (period = 0.3) => family(elastic(period)),
  /** Polynomial easing with any exponent. */
  power: (rate: number) => family(power(rate)),
};

/**
 * An action that updates a value in every frame. `begin` reads the node's initial state and returns the update
 * function.
 */
export function tween(
  seconds: number,
  begin: (node: Node) => (progress: number) => void,
  easing: Easing = easings.linear,
): Action {
  return (node) => {
    const set = begin(node);
    let time = 0;
    return (frame) => {
      time += frame;
      set(easing(seconds > 0 ? clamp01(time / seconds) : 1));
      return time >= seconds ? time - seconds : STILL_RUNNING;
    };
  };
}

export const moveTo = (seconds: number, x: number, y: number, easing?: Easing) =>
  tween(
    seconds,
    (node) => {
      const from = node.position;
      return (progress) => node.setPosition(mix(from.x, x, progress), mix(from.y, y, progress));
    },
    easing,
  );

/** Moves the node by a distance, in addition to any other movement. */
export const moveBy = (seconds: number, x: number, y: number, easing?: Easing) =>
  tween(
    seconds,
    (node) => {
      let done = 0;
      return (progress) => {
        node.setPosition(node.x + x * (progress - done), node.y + y * (progress - done));
        done = progress;
      };
    },
    easing,
  );

/** Scales the node uniformly, or with a scale for each axis. */
export function scaleTo(seconds: number, scale: number, easing?: Easing): Action;
export function scaleTo(seconds: number, scaleX: number, scaleY: number, easing?: Easing): Action;
export function scaleTo(seconds: number, scaleX: number, second?: number | Easing, third?: Easing): Action {
  const scaleY = typeof second === 'number' ? second : scaleX;
  return tween(
    seconds,
    (node) => {
      const from = { x: node.scaleX, y: node.scaleY };
      return (progress) => {
        node.scaleX = mix(from.x, scaleX, progress);
        node.scaleY = mix(from.y, scaleY, progress);
      };
    },
    typeof second === 'function' ? second : third,
  );
}

export const rotateTo = (seconds: number, degrees: number, easing?: Easing) =>
  tween(
    seconds,
    (node) => {
      const from = node.rotation;
      return (progress) => {
        node.rotation = mix(from, degrees, progress);
      };
    },
    easing,
  );

export const rotateBy = (seconds: number, degrees: number, easing?: Easing) =>
  tween(
    seconds,
    (node) => {
      let done = 0;
      return (progress) => {
        node.rotation += degrees * (progress - done);
        done = progress;
      };
    },
    easing,
  );

export const skewTo = (seconds: number, skewX: number, skewY: number, easing?: Easing) =>
  tween(
    seconds,
    (node) => {
      const from = { x: node.skewX, y: node.skewY };
      return (progress) => {
        node.skewX = mix(from.x, skewX, progress);
        node.skewY = mix(from.y, skewY, progress);
      };
    },
    easing,
  );

export const fadeTo = (seconds: number, opacity: number, easing?: Easing) =>
  tween(
    seconds,
    (node) => {
      const from = node.opacity;
      return (progress) => {
        node.opacity = mix(from, opacity, progress);
      };
    },
    easing,
  );

export const fadeIn = (seconds: number, easing?: Easing) => fadeTo(seconds, 255, easing);
export const fadeOut = (seconds: number, easing?: Easing) => fadeTo(seconds, 0, easing);

export const tintTo = (seconds: number, color: number, easing?: Easing) =>
  tween(
    seconds,
    (node) => {
      const from = node.color;
      return (progress) => {
        node.color = mixColors(from, color, progress);
      };
    },
    easing,
  );

/** Moves the node by a distance in jumps of equal height. */
export const jumpBy = (
  seconds: number,
  x: number,
  y: number,
  height: number,
  times = 1,
  easing?: Easing,
): Action =>
  tween(
    seconds,
    (node) => {
      const from = node.position;
      return (progress) => {
        const jump = (progress * times) % 1;
        node.setPosition(from.x + x * progress, from.y + y * progress + height * 4 * jump * (1 - jump));
      };
    },
    easing,
  );

/** Moves the node to a position in jumps of equal height. */
export const jumpTo =
  (seconds: number, x: number, y: number, height: number, times = 1, easing?: Easing): Action =>
  (node) =>
    jumpBy(seconds, x - node.x, y - node.y, height, times, easing)(node);

/** Moves the node along a cubic Bézier curve. */
export const bezierTo = (seconds: number, first: Point, second: Point, end: Point, easing?: Easing) =>
  tween(
    seconds,
    (node) => {
      const from = node.position;
      const at = (a: number, b: number, c: number, d: number, t: number) =>
        a * (1 - t) ** 3 + 3 * b * t * (1 - t) ** 2 + 3 * c * t * t * (1 - t) + d * t ** 3;
      return (progress) =>
        node.setPosition(
          at(from.x, first.x, second.x, end.x, progress),
          at(from.y, first.y, second.y, end.y, progress),
        );
    },
    easing,
  );

export const delay = (seconds: number): Action => tween(seconds, () => () => {});

/** Runs a callback as a step of an action. */
export const call =
  (callback: (node: Node) => void): Action =>
  (node) =>
  (frame) => {
    callback(node);
    return frame;
  };

/** Destroys the node. */
export const removeSelf = (): Action => call((node) => node.destroy());

/** Runs actions one after another. Time left over in a frame carries over to the next action. */
export const sequence =
  (...actions: Action[]): Action =>
  (node) => {
    let next = 0;
    let advance: Advance | undefined;
    return (frame) => {
      let left = frame;
      while (true) {
        if (!advance) {
          const action = actions[next++];
          if (!action) return left;
          advance = action(node);
        }
        left = advance(left);
        if (left < 0) return STILL_RUNNING;
        advance = undefined;
      }
    };
  };

/** Runs actions in parallel, and ends when the longest one does. */
export const together =
  (...actions: Action[]): Action =>
  (node) => {
    let running = actions.map((action) => action(node));
    let left = Number.POSITIVE_INFINITY;
    return (frame) => {
      if (!running.length) return Math.min(left, frame);
      left = Number.POSITIVE_INFINITY;
      running = running.filter((advance) => {
        const rest = advance(frame);
        if (rest >= 0) left = Math.min(left, rest);
        return rest < 0;
      });
      return running.length ? STILL_RUNNING : left;
    };
  };

export const repeat = (times: number, ...actions: Action[]): Action =>
  sequence(...Array.from({ length: times }, () => sequence(...actions)));

/** Repeats actions until it is stopped or the node is destroyed. */
export const forever =
  (...actions: Action[]): Action =>
  (node) => {
    const round = sequence(...actions);
    let advance = round(node);
    return (frame) => {
      let left = advance(frame);
      while (left >= 0) {
        advance = round(node);
        const before = left;
        left = advance(left);
        // Avoids an endless loop when a repetition takes no time.
        if (left === before) return STILL_RUNNING;
      }
      return STILL_RUNNING;
    };
  };
