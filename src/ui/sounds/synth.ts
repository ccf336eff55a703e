/** Samples a second. Soft sounds lose nothing by it, and take a third less memory than at the usual rate. */
export const RATE = 32000;

/** Makes one note of a pitch in hertz, held for some seconds; it may ring on after that. */
export type Voice = (hz: number, seconds: number) => Float32Array;

const TURN = 2 * Math.PI;
const samplesIn = (seconds: number) => Math.ceil(seconds * RATE);

/**
 * A body that is struck or plucked once: bars, bells, strings, skins. Each partial is a multiple of the pitch, how loud
 * it begins, and the seconds until it has died away. How long the note is held makes no difference.
 */
export function struck(...partials: [multiple: number, gain: number, ring: number][]): Voice {
  return (hz) => {
    // The higher a body sounds, the sooner it falls silent.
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
  /** How loud each multiple of the pitch is, from the pitch itself on. */
  harmonics: number[];
  /** Seconds until it is fully there. */
  attack: number;
  /** Seconds in which it fades once let go. */
  release: number;
  /** What the pitch is multiplied by on the way to the end. */
  glide?: number;
  /** How far the pitch swings, as a share of it. */
  vibrato?: number;
  /** A second, slightly higher voice, as a share of the pitch: the two beat against each other. */
  chorus?: number;
}

const WAVE_SIZE = 1024;
/** Samples after which a note swings fully: players hit it straight first. */
const VIBRATO_START = RATE / 3;

/** A sound that is kept going while the note is held: pipes, bows, reeds, electric tones. */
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
      // The harder one blows, the brighter it sounds.
      mellow += (0.1 + 0.55 * swell) * (note[i]! - mellow);
      note[i] = mellow * swell;
    }
    return note;
  };
}

interface Rush {
  /** What the pitch, here the middle of the noise, is multiplied by on the way to the end. */
  glide?: number;
  /** 0.2 is nearly a whistle, 2 a broad rush. */
  width: number;
  attack: number;
  /** Seconds in which it dies away after the attack. */
  ring: number;
}

/** Noise around a pitch: water, wind, shakers, blasts. */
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
      // The same noise each time, so that a sound is always the same.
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

/** Several voices that sound as one. */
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

/** A voice that has one pitch only, whatever it is asked for. */
export const fixed =
  (hz: number, voice: Voice): Voice =>
  (_, seconds) =>
    voice(hz, seconds);

/** Samples in which a sound comes in and goes out, or it would begin and end with a click. */
const EDGE = 32;

function smoothEnds(note: Float32Array) {
  for (let i = 0; i < EDGE; i++) {
    note[i]! *= i / EDGE;
    note[note.length - 1 - i]! *= i / EDGE;
  }
  return note;
}
