import { type KindInfo, queuesOf, type ShoalInfo } from '#src/room/fish/tables.ts';
import type { PathRecord } from '#src/room/paths/bezier.ts';
import { mirrorX, mirrorY } from '#src/room/paths/mirror.ts';
import { pointsToCurve } from '#src/room/paths/polygon.ts';
import { generatorOf, type StreamShape } from '../canvas/generators.ts';
import { CARRIER, GetMoveDuration, GetMoveLongness } from '../records.ts';

const FEWEST_FISH = 10;

export interface StreamEmit {
  velocity: number;
  /** Milliseconds between two fish. */
  interval: number;
}

/** One row of a shoal, as its author has set it. */
export interface Stream {
  /** The kind. */
  name: string;
  info: KindInfo;
  edit: StreamShape;
  emit: StreamEmit;
}

const pathOfStream = ({ edit, emit }: Stream): PathRecord => ({
  velocity: emit.velocity,
  ...pointsToCurve(generatorOf(edit).getPoints()),
});

/**
 * Returns how many fish can finish the path in time, and their speed. If that is fewer than `FEWEST_FISH`, it returns
 * that minimum and raises the speed.
 */
export function sizeStream(path: PathRecord, interval: number, duration: number) {
  const count = Math.floor((duration - GetMoveDuration(path)) / interval);
  if (count >= FEWEST_FISH) return { count, velocity: path.velocity };
  const timeToSwim = duration - interval * FEWEST_FISH;
  return {
    count: FEWEST_FISH,
    velocity: timeToSwim > 0 ? GetMoveLongness(path) / timeToSwim : path.velocity,
  };
}

function mirrorsOf(path: PathRecord, shape: StreamShape): PathRecord[] {
  if (shape.type === 'round') return [mirrorX(path)];
  return shape.type === 'sine' || shape.double ? [mirrorY(path)] : [];
}

/** The queues that a stream adds to a shoal of so many seconds: its own, then its mirror image. */
function getShoalData(stream: Stream, duration: number) {
  const drawn = pathOfStream(stream);
  const delay = stream.emit.interval / 1000;
  const { count, velocity } = sizeStream(drawn, delay, duration);
  const own = { ...drawn, velocity };
  return [own, ...mirrorsOf(own, stream.edit)].map((path) => ({ name: stream.name, count, delay, path }));
}

/** A shoal's records for the fish tables. */
export function composeShoal(streams: Stream[], duration: number): { info: ShoalInfo; path: PathRecord[][] } {
  const entries = streams.flatMap((stream) => getShoalData(stream, duration));
  return {
    info: { name: CARRIER, group: queuesOf(entries), duration },
    path: [entries.map(({ path }) => path)],
  };
}
