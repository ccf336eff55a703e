import { type Easing, easings } from './actions.ts';
import { Component } from './component.ts';
import { defineEvent, type EventType } from './events.ts';
import { mix, mixColors } from './geometry.ts';
import { loop } from './loop.ts';
import type { Node } from './node.ts';
import { pictures } from './pictures.ts';
import { Sprite } from './sprite.ts';
import { having } from './tree.ts';

/** Emitted by the node once for each playback, however it ended. */
export const FINISHED = defineEvent<ClipEnd>('finished');

interface ClipEnd {
  clip: string;
  /** False when it was stopped, replaced or destroyed before its end. */
  completed: boolean;
}

/** A keyframe: the time in seconds, the property's value, and the easing from the previous keyframe. */
export type Key<Value> = readonly [seconds: number, value: Value, easing?: Easing];

/** The keyframes of a value that goes from one number to another. */
export const ramp = (seconds: number, from: number, to: number, start = 0): Key<number>[] => [
  [start, from],
  [start + seconds, to, easings.sine.out],
];

/** One function for each property, since a shared `node[name] = value` is several times slower. */
const SETTERS = {
  x: (node, value) => (node.x = value),
  y: (node, value) => (node.y = value),
  scale: (node, value) => (node.scale = value),
  scaleX: (node, value) => (node.scaleX = value),
  scaleY: (node, value) => (node.scaleY = value),
  skewX: (node, value) => (node.skewX = value),
  skewY: (node, value) => (node.skewY = value),
  rotation: (node, value) => (node.rotation = value),
  opacity: (node, value) => (node.opacity = value),
  color: (node, value) => (node.color = value),
} satisfies Record<string, (node: Node, value: number) => void>;
type NumberName = keyof typeof SETTERS;

/** Keys by property, of the node itself (`scale`) or of a descendant by its path (`body/tail/rotation`). */
export type Tracks = {
  readonly [name in NumberName | `${string}/${NumberName}`]?: readonly Key<number>[];
} & {
  readonly [name in 'picture' | `${string}/picture`]?: readonly Key<string>[];
};

/**
 * An animation as data:
 *
 * ```ts
 * const pop: Clip = {
 *   name: 'pop',
 *   tracks: {
 *     scale: [[0, 0], [0.3, 1, easings.back.out]],
 *     'lid/rotation': [[0.3, 0], [0.5, -40]],
 *     'coin/picture': [[0, 'coin-1'], [0.1, 'coin-2']],
 *   },
 *   events: [{ at: 0.5, call: 'onLidOpen' }],
 * };
 * ```
 */
export interface Clip {
  readonly name: string;
  /** The duration. Defaults to the time of the last keyframe. */
  readonly seconds?: number;
  /** How often it plays unless the caller says otherwise; once by default. */
  readonly times?: number;
  readonly tracks: Tracks;
  /** Timed events: each calls a method on the node's components, or emits an event on the node. */
  readonly events?: readonly { readonly at: number; readonly call?: string; readonly send?: EventType }[];
}

interface ClipOptions {
  /** 2 is twice as fast. */
  speed?: number;
  times?: number;
  /** Called exactly once; with `false` when the clip was stopped, replaced or destroyed before its end. */
  onEnd?: (completed: boolean) => void;
}

/** The duration of an unknown clip, so that code waiting for its end still continues. */
const UNKNOWN_SECONDS = 0.5;

/** A longer chain of clips started from end callbacks is treated as an endless loop. */
const LONGEST_CHAIN = 20;

/** A `Key` as an object, which is faster to read in every frame. */
interface Keyframe<Value> {
  time: number;
  value: Value;
  easing: Easing;
}

/** Sets one property to its value at a given time of the clip. */
type Mover = (time: number) => void;

class Playback {
  readonly length: number;
  time = 0;
  ended = false;
  private left: number;
  private readonly movers: Mover[] = [];
  private readonly events: NonNullable<Clip['events']>;
  private nextEvent = 0;

  constructor(
    readonly node: Node,
    readonly clip: Clip,
    readonly options: ClipOptions,
  ) {
    const tracks = Object.entries(clip.tracks) as [string, readonly Key<number | string>[]][];
    this.length = clip.seconds ?? Math.max(0, ...tracks.map(([, keys]) => keys.at(-1)?.[0] ?? 0));
    this.left = options.times ?? clip.times ?? 1;
    this.events = clip.events ?? [];
    for (const [path, keys] of tracks) {
      const mover = moverOf(node, path, keys);
      if (mover) this.movers.push(mover);
      else
        console.warn(
          `The clip "${clip.name}" can't animate "${path}" of "${node.name}": the target doesn't exist.`,
        );
    }
  }

  show() {
    for (const move of this.movers) move(this.time);
  }

  rewind() {
    this.time = 0;
    this.nextEvent = 0;
    this.show();
  }

  /** Advances the playback. Returns true when all repetitions are done. */
  advance(seconds: number): boolean {
    this.time += seconds;
    while (true) {
      this.sendEvents();
      if (this.ended || this.time < this.length) break;
      this.left--;
      if (this.left <= 0 || this.length === 0) {
        this.time = this.length;
        this.show();
        return true;
      }
      this.time -= this.length;
      this.nextEvent = 0;
    }
    if (!this.ended) this.show();
    return false;
  }

  private sendEvents() {
    while (!this.ended) {
      const event = this.events[this.nextEvent];
      if (!event || event.at > this.time) return;
      this.nextEvent++;
      const { call, send } = event;
      if (send) this.node.emits(send);
      if (!call) continue;
      for (const component of [...this.node.components] as unknown as Record<string, unknown>[]) {
        const method = component[call];
        if (typeof method === 'function') method.call(component);
      }
    }
  }
}

function moverOf(node: Node, path: string, keys: readonly Key<number | string>[]): Mover | undefined {
  const cut = path.lastIndexOf('/');
  const target = cut < 0 ? node : node.find(path.slice(0, cut));
  const property = path.slice(cut + 1);
  if (!target || !keys.length) return undefined;
  const frames = keys.map(([time, value, easing = easings.linear]) => ({ time, value, easing }));
  const at = keyFinder(frames);
  if (property === 'picture') {
    const sprite = target.getComponent(Sprite);
    if (!sprite) return undefined;
    // Preloads the frames, so that none is missing on the first playback.
    for (const [, picture] of keys) pictures.load(picture as string, () => {});
    return (time) => {
      const picture = (frames[at(time)] as Keyframe<string>).value;
      if (sprite.picture !== picture) sprite.picture = picture;
    };
  }
  const blend = property === 'color' ? mixColors : mix;
  const set = SETTERS[property as NumberName];
  return (time) => {
    const index = at(time);
    const from = frames[index] as Keyframe<number>;
    const to = frames[index + 1] as Keyframe<number> | undefined;
    let { value } = from;
    if (to && time > from.time)
      value = blend(value, to.value, to.easing((time - from.time) / (to.time - from.time)));
    set(target, value);
  };
}

/** Returns a function that finds the last keyframe before a time. It resumes from the previous result. */
function keyFinder(frames: readonly Keyframe<unknown>[]) {
  let index = 0;
  return (time: number) => {
    if (frames[index]!.time > time) index = 0;
    while (index + 1 < frames.length && frames[index + 1]!.time <= time) index++;
    return index;
  };
}

/** Plays clips on its node and the node's descendants. */
export class Clips extends Component {
  /** The first one is the default. */
  clips: readonly Clip[] = [];
  /** Whether the default clip plays when the node loads. */
  playsOnLoad = false;
  /** The time scale of all clips. */
  speed = 1;
  isPaused = false;
  /** The running clips. Where two animate the same property, the later one wins. */
  private plays: readonly Playback[] = [];
  /** Nesting depth of `interrupt`: end callbacks can interrupt further clips. */
  private interruptDepth = 0;
  private last?: Playback | undefined;

  override onLoad() {
    if (this.playsOnLoad) this.play();
  }

  override update(seconds: number) {
    if (this.isPaused) return;
    for (const play of this.plays) {
      if (!play.ended && play.advance(seconds * this.speed)) this.end(play, true);
    }
  }

  /** The name of the running clip, or of the oldest one if there are several. */
  get playing(): string | undefined {
    return this.plays[0]?.clip.name;
  }

  /** Plays a clip, or the default one, from its start. It replaces all running clips. */
  play(name?: string, options: ClipOptions = {}) {
    this.speed = options.speed ?? 1;
    this.isPaused = false;
    this.begin(this.find(name), options, this.plays);
  }

  /** Plays a clip on top of the running ones. If it is already running, it restarts. */
  playOver(name?: string, options: ClipOptions = {}) {
    const clip = this.find(name);
    this.begin(
      clip,
      options,
      this.plays.filter((play) => play.clip === clip),
    );
  }

  pause() {
    this.isPaused = true;
  }

  resume() {
    this.isPaused = false;
  }

  /** Resets the last clip to its first frame, whether it is running or has ended. */
  rewind() {
    this.last?.rewind();
  }

  /** Stops all clips and leaves the properties at their current values. */
  stop() {
    this.interrupt(this.plays);
  }

  override onCloned() {
    this.plays = [];
    this.last = undefined;
  }

  override release() {
    this.stop();
    super.release();
  }

  private find(name = this.clips[0]?.name): Clip {
    const clip = this.clips.find((each) => each.name === name);
    if (clip) return clip;
    console.warn(`"${this.node.name}" has no clip "${name}".`);
    return { name: name ?? '', seconds: UNKNOWN_SECONDS, tracks: {} };
  }

  private begin(clip: Clip, options: ClipOptions, replaced: readonly Playback[]) {
    const play = new Playback(this.node, clip, options);
    if (this.interruptDepth || !this.isValid) {
      this.interrupt([play]);
      return;
    }
    this.last = play;
    this.plays = [...this.plays, play];
    play.show();
    this.interrupt(replaced);
  }

  /**
   * Interrupts clips. Clips that their end callbacks start are interrupted too, so the caller decides what plays
   * next.
   */
  private interrupt(plays: readonly Playback[]) {
    if (this.interruptDepth === LONGEST_CHAIN) return;
    this.interruptDepth++;
    for (const play of plays) this.end(play, false);
    this.interruptDepth--;
  }

  private end(play: Playback, completed: boolean) {
    if (play.ended) return;
    play.ended = true;
    this.plays = this.plays.filter((each) => each !== play);
    this.node.emits(FINISHED, { clip: play.clip.name, completed });
    try {
      play.options.onEnd?.(completed);
    } catch (error) {
      loop.onError(error);
    }
  }
}

/** Plays a clip on a tag's node from the moment that it appears: `also={playing(clip)}`. */
export const playing = (clip: Clip) => having(Clips, { clips: [clip], playsOnLoad: true });
