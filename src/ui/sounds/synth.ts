/** The sample rate. It is enough for these soft sounds and takes a third less memory than 48 kHz. */
export const RATE = 32000;

/** Renders one note, given its pitch in hertz and the seconds for which it is held. It may decay for longer. */
export type Voice = (hz: number, seconds: number) => Float32Array;

const TURN = 2 * Math.PI;
const samplesIn = (seconds: number) => Math.ceil(seconds * RATE);

/**
 * A struck or plucked instrument: bars, bells, strings, drums. Each partial has a frequency multiple, an initial gain
 * and a decay time in seconds. The note's held length is ignored.
 */
export function struck(...partials: [multiple: number, gain: number, ring: number][]): Voice {
  return (hz) => {
    // Higher notes decay faster.
    const ringing = Math.min(Math.sqrt(400 / hz), 1.5);
    const note = new Float32Array(samplesIn(ringing * Math.max(...partials.map(([, , ring]) => ring))));
    for (const [multiple, gain, ring] of partials) {
      const angle = (TURN * hz * multiple) / RATE;
      if (angle > 0.9 * Math.PI) continue;
      const length = samplesIn(ring * ringing);
      const keep = 0.001 ** (1 / length);
      const turn = 2 * keep * Math.cos(angle);
      let before = 0;
      let now = gain * Math.sin(angle);
      for (let i = 1; i < length; i++) {
        note[i]! += now;
        const next = turn * now - keep * keep * before;
        before = now;
        now = next;
      }
    }
    return smoothEnds(note);
  };
}

interface Breath {
  /** The gain of each harmonic, starting with the fundamental. */
  harmonics: number[];
  /** The attack time in seconds. */
  attack: number;
  /** The release time in seconds. */
  release: number;
  /** The factor by which the pitch changes over the note. */
  glide?: number;
  /** The vibrato depth, as a fraction of the pitch. */
  vibrato?: number;
  /** The detuning of a second voice, as a fraction of the pitch. */
  chorus?: number;
}

const WAVE_SIZE = 1024;
/** The number of samples over which the vibrato fades in. */
const VIBRATO_START = RATE / 3;

/** A sustained instrument: pipes, bowed strings, reeds, synthesiser tones. */
export function blown({ harmonics, attack, release, glide = 1, vibrato = 0, chorus = 0 }: Breath): Voice {
  const wave = Float32Array.from({ length: WAVE_SIZE + 1 }, (_, i) =>
    harmonics.reduce((sum, gain, k) => sum + gain * Math.sin((TURN * i * (k + 1)) / WAVE_SIZE), 0),
  );
  const add = (note: Float32Array, hz: number) => {
    const bend = glide ** (1 / note.length);
    let step = (hz * WAVE_SIZE) / RATE;
    let place = 0;
    for (let i = 0; i < note.length; i++) {
      const index = place | 0;
      const from = wave[index]!;
      note[i]! += from + (wave[index + 1]! - from) * (place - index);
      const swing = vibrato && vibrato * Math.min(i / VIBRATO_START, 1) * Math.sin((TURN * 5.2 * i) / RATE);
      place += step * (1 + swing);
      if (place >= WAVE_SIZE) place -= WAVE_SIZE;
      step *= bend;
    }
  };
  return (hz, seconds) => {
    const note = new Float32Array(samplesIn(Math.max(seconds, attack) + release));
    add(note, hz);
    if (chorus) add(note, hz * (1 + chorus));
    const rise = samplesIn(attack);
    const fall = samplesIn(release);
    const { length } = note;
    let mellow = 0;
    for (let i = 0; i < length; i++) {
      const left = length - 1 - i;
      const rising = i < rise ? 0.5 - 0.5 * Math.cos((Math.PI * i) / rise) : 1;
      const falling = left < fall ? (left / fall) ** 2 : 1;
      const swell = rising * falling;
      // A low-pass filter that opens with the volume.
      mellow += (0.1 + 0.55 * swell) * (note[i]! - mellow);
      note[i] = mellow * swell;
    }
    return note;
  };
}

interface Rush {
  /** The factor by which the noise's centre frequency changes over the note. */
  glide?: number;
  /** The bandwidth: 0.2 is nearly a whistle, 2 is broad noise. */
  width: number;
  attack: number;
  /** The decay time in seconds. */
  ring: number;
}

/** Band-pass filtered noise: water, wind, shakers, explosions. */
export function rushing({ glide = 1, width, attack, ring }: Rush): Voice {
  return (hz) => {
    const note = new Float32Array(samplesIn(attack + ring));
    const rise = samplesIn(attack);
    const keep = 0.001 ** (1 / samplesIn(ring));
    const bend = glide ** (1 / note.length);
    let gain = 1;
    let middle = hz;
    let first = 0;
    let second = 0;
    let seed = 1;
    for (let i = 0; i < note.length; i++) {
      // Seeded noise, so that a sound is rendered the same every time.
      seed = (seed * 16807) % 2147483647;
      const noise = seed / 1073741824 - 1;
      const tune = Math.tan(Math.min((Math.PI * middle) / RATE, 1.5));
      const band = (first + tune * (noise - second)) / (1 + tune * (tune + width));
      const low = second + tune * band;
      first = 2 * band - first;
      second = 2 * low - second;
      if (i > rise) gain *= keep;
      note[i] = band * width * (i < rise ? i / rise : gain);
      middle *= bend;
    }
    return smoothEnds(note);
  };
}

/** Mixes several voices into one. */
export function together(...voices: [gain: number, voice: Voice][]): Voice {
  return (hz, seconds) => {
    const notes = voices.map(([, voice]) => voice(hz, seconds));
    const sum = new Float32Array(Math.max(...notes.map((note) => note.length)));
    notes.forEach((note, k) => {
      const gain = voices[k]![0];
      for (let i = 0; i < note.length; i++) sum[i]! += gain * note[i]!;
    });
    return sum;
  };
}

/** A voice with a fixed pitch, whatever note is requested. */
export const fixed =
  (hz: number, voice: Voice): Voice =>
  (_, seconds) =>
    voice(hz, seconds);

/** The length of the fade-in and fade-out in samples, to avoid clicks. */
const EDGE = 32;

function smoothEnds(note: Float32Array) {
  for (let i = 0; i < EDGE; i++) {
    note[i]! *= i / EDGE;
    note[note.length - 1 - i]! *= i / EDGE;
  }
  return note;
}
