import type { Recording } from '#engine';
import { RATE, type Voice } from './synth.ts';

export interface Note {
  /** The start time in seconds. */
  at: number;
  hz: number;
  /** Seconds for which it is held. */
  length: number;
  gain: number;
}

/** One instrument's track. */
export interface Part {
  voice: Voice;
  notes: Note[];
  /** Its loudness relative to the other parts, in decibels. */
  level: number;
  /** From -1, left, to 1, right. */
  pan: number;
  /** The amount sent to the reverb. */
  echo: number;
}

/** Milliseconds of rendering before yielding to other tasks. */
const TIME_SLICE = 16;

/**
 * Mixes all parts into a recording of the given length and loudness. For a loop, sound that extends past the end wraps
 * around to the beginning, so that the loop is seamless.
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
  const reverbInput = new Float32Array(length);
  const line = new Float32Array(length);
  let turnStart = performance.now();
  const yieldIfBusy = async () => {
    if (performance.now() - turnStart < TIME_SLICE) return;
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
      mixInto(sound, note.gain, line, Math.round(note.at * RATE), loops);
      await yieldIfBusy();
    }
    const gain = gainFor(part.level, [line]);
    const toLeft = gain * Math.cos(((part.pan + 1) * Math.PI) / 4);
    const toRight = gain * Math.sin(((part.pan + 1) * Math.PI) / 4);
    for (let i = 0; i < length; i++) {
      const sample = line[i]!;
      left[i]! += sample * toLeft;
      right[i]! += sample * toRight;
      reverbInput[i]! += sample * gain * part.echo;
    }
    await yieldIfBusy();
  }
  diffuse(reverbInput, loops);
  reverberate(reverbInput, left, LEFT_DELAYS, loops);
  await yieldIfBusy();
  reverberate(reverbInput, right, RIGHT_DELAYS, loops);
  const channels: Recording['channels'] = [left, right];
  const gain = Math.min(gainFor(level, channels), HIGHEST_PEAK / peakOf(channels));
  for (const channel of channels) {
    for (let i = 0; i < length; i++) channel[i]! *= gain;
  }
  return { sampleRate: RATE, channels };
}

function mixInto(sound: Float32Array, gain: number, line: Float32Array, start: number, loops: boolean) {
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
const LEFT_DELAYS = [811, 863, 929, 983, 1051, 1109];
const RIGHT_DELAYS = [829, 881, 947, 1013, 1069, 1129];
/** The reverb's feedback, and its damping of high frequencies. */
const FEEDBACK = 0.8;
const DAMPING = 0.35;
/** Samples until the reverb has died away. */
const REVERB_TAIL = RATE;

/** Adds a small, soft reverb. */
function reverberate(sound: Float32Array, output: Float32Array, delays: number[], loops: boolean) {
  const { length } = sound;
  // In a loop, the reverb of the end carries over into the beginning.
  const start = loops ? -Math.min(REVERB_TAIL, length) : 0;
  for (const delay of delays) {
    const delayLine = new Float32Array(delay);
    let place = 0;
    let damped = 0;
    for (let i = start; i < length; i++) {
      const back = delayLine[place]!;
      damped = back + (damped - back) * DAMPING;
      delayLine[place] = sound[i < 0 ? i + length : i]! + damped * FEEDBACK;
      if (++place === delay) place = 0;
      if (i >= 0) output[i]! += back / delays.length;
    }
  }
}

/** Diffusion delay lengths, applied before the reverb so that no single echo stands out. */
const DIFFUSION_DELAYS = [113, 181, 307];
const DIFFUSION = 0.6;

function diffuse(sound: Float32Array, loops: boolean) {
  const { length } = sound;
  for (const size of DIFFUSION_DELAYS) {
    const delayLine = new Float32Array(size);
    let place = 0;
    for (let i = loops ? -Math.min(REVERB_TAIL, length) : 0; i < length; i++) {
      const back = delayLine[place]!;
      const sent = sound[i < 0 ? i + length : i]! + DIFFUSION * back;
      delayLine[place] = sent;
      if (++place === size) place = 0;
      if (i >= 0) sound[i] = back - DIFFUSION * sent;
    }
  }
}

/** The highest sample value; louder would clip. */
const HIGHEST_PEAK = 0.89;

const peakOf = (channels: Float32Array[]) =>
  Math.max(
    ...channels.map((channel) => channel.reduce((peak, sample) => Math.max(peak, Math.abs(sample)), 0)),
  );

/** The gain that brings a sound to a target loudness. */
const gainFor = (level: number, channels: Float32Array[]) => 10 ** ((level - loudness(channels)) / 20);

/** The window for measuring loudness, in seconds. */
const WINDOW = 0.1;

/**
 * A sound's perceived loudness in decibels. Low frequencies count less, since ears and small speakers are less
 * sensitive to them, and pauses are ignored.
 */
function loudness(channels: Float32Array[]): number {
  const size = Math.round(WINDOW * RATE);
  const windows = new Float64Array(Math.ceil(channels[0]!.length / size));
  for (const channel of channels) {
    let low = 0;
    let middle = 0;
    for (let i = 0; i < channel.length; i++) {
      low += 0.03 * (channel[i]! - low);
      const highPassed = channel[i]! - low;
      middle += 0.3 * (highPassed - middle);
      const weighted = highPassed + 0.6 * (highPassed - middle);
      windows[(i / size) | 0]! += (weighted * weighted) / size / channels.length;
    }
  }
  const mean = (powers: Float64Array) => powers.reduce((sum, power) => sum + power, 0) / powers.length;
  const quiet = mean(windows) / 10;
  return 10 * Math.log10(mean(windows.filter((power) => power > quiet)));
}
