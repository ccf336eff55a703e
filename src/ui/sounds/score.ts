import type { Note, Part } from './mixer.ts';
import type { Voice } from './synth.ts';

export const MAJOR = [0, 2, 4, 5, 7, 9, 11];
export const MINOR = [0, 2, 3, 5, 7, 8, 10];
/** The harmonic minor scale. */
export const TENSE_MINOR = [0, 2, 3, 5, 7, 8, 11];
/** The Dorian mode: minor with a raised sixth, as in sea shanties. */
export const DORIAN = [0, 2, 3, 5, 7, 9, 10];

/**
 * What a part plays, bar by bar, with a space between bars; the bars are repeated as long as the music lasts. A bar is
 * divided evenly among its signs:
 *
 * - `1` to `9` begin a note: 1 is the tonic, 8 the same an octave higher. `x` is 1 too, for drums.
 * - `'` after it lifts it by an octave, `,` lowers it; `(135)` sounds several at once.
 * - `-` holds the note on, `.` is a rest.
 */
type Bars = string;

interface Player {
  voice: Voice;
  /** Notes of the scale. */
  tune?: Bars;
  /** Notes counted from the root of the bar's chord: 1, 3 and 5 are the chord itself. */
  riff?: Bars;
  /** 0 begins at the key note, -1 an octave lower. */
  octave?: number;
  /** Its loudness relative to the other parts, in decibels. */
  level: number;
  pan?: number;
  echo?: number;
}

export interface Theme {
  /** The pitch of 1, such as "F4". Wins are played on C D E G A B, which the music must have too. */
  key: string;
  scale: number[];
  /** The length of a bar in seconds. */
  bar: number;
  /** The root of each bar's chord as a note of the scale. The music has one bar for each. */
  chords: string;
  players: Player[];
}

const SIGN = /\(([^)]*)\)|[1-9x][',]*|[-.]/g;
const NOTE = /[1-9x][',]*/g;
/** Seconds between the notes of a strummed chord. */
const STRUM = 0.012;
/** Notes between the beats are softer. */
const OFFBEAT = 0.78;

/** Expands a theme into the notes of each part. */
export function partsOf(theme: Theme): Part[] {
  return theme.players.map((player) => ({
    voice: player.voice,
    notes: notesOf(theme, player),
    level: player.level,
    pan: player.pan ?? 0,
    echo: player.echo ?? 0,
  }));
}

export const lengthOf = ({ chords, bar }: Theme) => barsOf(chords).length * bar;

const barsOf = (chords: string) => [...chords.replaceAll(' ', '')];

function notesOf({ key, scale, bar, chords }: Theme, { tune, riff, octave = 0 }: Player): Note[] {
  const bars = (tune ?? riff ?? '').trim().split(/\s+/);
  const notes: Note[] = [];
  /** The notes started by the last sign, which a hold extends. */
  let held: Note[] = [];
  barsOf(chords).forEach((chord, index) => {
    const signs = bars[index % bars.length]!.match(SIGN) ?? [];
    const step = bar / signs.length;
    signs.forEach((sign, place) => {
      if (sign === '-') {
        for (const note of held) note.length += step;
        return;
      }
      const onBeat = (place * 4) % signs.length === 0;
      held = (sign.match(NOTE) ?? []).map((name, string) => ({
        at: index * bar + place * step + string * STRUM,
        hz: pitch(key) * 2 ** (octave + semitones(name, scale, riff ? rootOf(chord) : 0) / 12),
        length: step,
        gain: onBeat ? 1 : OFFBEAT,
      }));
      notes.push(...held);
    });
  });
  return notes;
}

/** Chords on degrees 5 to 7 are played an octave lower, to keep all chords in a narrow range. */
const rootOf = (chord: string) => (Number(chord) > 4 ? Number(chord) - 8 : Number(chord) - 1);

function semitones(name: string, scale: number[], root: number) {
  const degree = (name[0] === 'x' ? 1 : Number(name[0])) - 1 + root;
  const octaves = Math.floor(degree / scale.length);
  let steps = scale[degree - octaves * scale.length]! + 12 * octaves;
  for (const mark of name.slice(1)) steps += mark === "'" ? 12 : -12;
  return steps;
}

const LETTERS = 'C D EF G A B';

/** The pitch of a note such as "A4" or "Eb5", in hertz. */
export function pitch(name: string): number {
  const [, letter = '', flat, octave] = /^([A-G])(b?)(\d)$/.exec(name) ?? [];
  return 440 * 2 ** (Number(octave) - 4 + (LETTERS.indexOf(letter) - (flat ? 1 : 0) - 9) / 12);
}
