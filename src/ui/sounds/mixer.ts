import type { Recording } from '#engine';
import { RATE, type Voice } from './synth.ts';

export interface Note {
  /** The second at which it begins. */
  at: number;
  hz: number;
  /** Seconds for which it is held. */
  length: number;
  gain: number;
}

/** One player of the band. */
export interface Part {
  voice: Voice;
  notes: Note[];
  /** How loud it is among the others, in decibels. */
  level: number;
  /** From -1, left, to 1, right. */
  pan: number;
  /** How much of it the room throws back. */
  echo: number;
}

/** Milliseconds of rendering before yielding to other tasks. */
const TURN_LENGTH = 16;

/**
 * Plays all parts into a recording of the given length and loudness. In a loop, what rings on over the end is heard at
 * the beginning, so that the seam can't be heard.
 */
export async function perform(
  parts: Part[],
  seconds: number,
  loops: boolean,
  level: number,
): Promise<Recording> {
  const length = Math.round(seconds * RATE);
  const left = new Float32Array(length);
  const right = new Float32Array(length);
  const thrown = new Float32Array(length);
  const line = new Float32Array(length);
  let turnStart = performance.now();
  const breathe = async () => {
    if (performance.now() - turnStart < TURN_LENGTH) return;
    await new Promise((resolve) => setTimeout(resolve));
    turnStart = performance.now();
  };
  for (const part of parts) {
    const played = new Map<string, Float32Array>();
    line.fill(0);
    for (const note of part.notes) {
      const key = `${note.hz} ${note.length}`;
      const sound = played.get(key) ?? part.voice(note.hz, note.length);
      played.set(key, sound);
      lay(sound, note.gain, line, Math.round(note.at * RATE), loops);
      await breathe();
    }
    const gain = gainFor(part.level, [line]);
    const toLeft = gain * Math.cos(((part.pan + 1) * Math.PI) / 4);
    const toRight = gain * Math.sin(((part.pan + 1) * Math.PI) / 4);
    for (let i = 0; i < length; i++) {
      const sample = line[i]!;
      left[i]! += sample * toLeft;
      right[i]! += sample * toRight;
      thrown[i]! += sample * gain * part.echo;
    }
    await breathe();
  }
  scatter(thrown, loops);
  reverberate(thrown, left, LEFT_WALLS, loops);
  await breathe();
  reverberate(thrown, right, RIGHT_WALLS, loops);
  const channels: Recording['channels'] = [left, right];
  const gain = Math.min(gainFor(level, channels), HIGHEST_PEAK / peakOf(channels));
  for (const channel of channels) {
    for (let i = 0; i < length; i++) channel[i]! *= gain;
  }
  return { sampleRate: RATE, channels };
}

function lay(sound: Float32Array, gain: number, line: Float32Array, start: number, loops: boolean) {
  let place = start;
  for (let i = 0; i < sound.length; i++) {
    if (place >= line.length) {
      if (!loops) return;
      place -= line.length;
    }
    line[place++]! += gain * sound[i]!;
  }
}

/** Reverb delay lengths in samples; they share no large factors, or the reverb would ring. */
const LEFT_WALLS = [811, 863, 929, 983, 1051, 1109];
const RIGHT_WALLS = [829, 881, 947, 1013, 1069, 1129];
/** The reverb's feedback, and its damping of high frequencies. */
const WALL_RETURN = 0.8;
const WALL_DAMPING = 0.35;
/** Samples until the reverb has died away. */
const ROOM_RING = RATE;

/** Adds a small, soft reverb. */
function reverberate(sound: Float32Array, output: Float32Array, walls: number[], loops: boolean) {
  const { length } = sound;
  // In a loop, the reverb of the end carries over into the beginning.
  const start = loops ? -Math.min(ROOM_RING, length) : 0;
  for (const wall of walls) {
    const way = new Float32Array(wall);
    let place = 0;
    let dull = 0;
    for (let i = start; i < length; i++) {
      const back = way[place]!;
      dull = back + (dull - back) * WALL_DAMPING;
      way[place] = sound[i < 0 ? i + length : i]! + dull * WALL_RETURN;
      if (++place === wall) place = 0;
      if (i >= 0) output[i]! += back / walls.length;
    }
  }
}

/** Diffusion delay lengths, applied before the reverb so that no single echo stands out. */
const FURNITURE = [113, 181, 307];
const SCATTERING = 0.6;

function scatter(sound: Float32Array, loops: boolean) {
  const { length } = sound;
  for (const size of FURNITURE) {
    const way = new Float32Array(size);
    let place = 0;
    for (let i = loops ? -Math.min(ROOM_RING, length) : 0; i < length; i++) {
      const back = way[place]!;
      const sent = sound[i < 0 ? i + length : i]! + SCATTERING * back;
      way[place] = sent;
      if (++place === size) place = 0;
      if (i >= 0) sound[i] = back - SCATTERING * sent;
    }
  }
}

/** The highest sample value; louder would clip. */
const HIGHEST_PEAK = 0.89;

const peakOf = (channels: Float32Array[]) =>
  Math.max(
    ...channels.map((channel) => channel.reduce((peak, sample) => Math.max(peak, Math.abs(sample)), 0)),
  );

/** What a sound must be multiplied by to be as loud as wanted. */
const gainFor = (level: number, channels: Float32Array[]) => 10 ** ((level - loudness(channels)) / 20);

/** Seconds over which the ear takes a sound as one. */
const MOMENT = 0.1;

/**
 * How loud a sound is to the ear, in decibels. The ear hears low notes less than high ones, and small speakers hardly
 * carry them; pauses don't make a sound quieter.
 */
function loudness(channels: Float32Array[]): number {
  const size = Math.round(MOMENT * RATE);
  const moments = new Float64Array(Math.ceil(channels[0]!.length / size));
  for (const channel of channels) {
    let low = 0;
    let middle = 0;
    for (let i = 0; i < channel.length; i++) {
      low += 0.03 * (channel[i]! - low);
      const heard = channel[i]! - low;
      middle += 0.3 * (heard - middle);
      const felt = heard + 0.6 * (heard - middle);
      moments[(i / size) | 0]! += (felt * felt) / size / channels.length;
    }
  }
  const mean = (powers: Float64Array) => powers.reduce((sum, power) => sum + power, 0) / powers.length;
  const quiet = mean(moments) / 10;
  return 10 * Math.log10(mean(moments.filter((power) => power > quiet)));
}
