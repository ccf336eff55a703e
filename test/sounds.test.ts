/*
 * Checks the sound catalogue against the code and the fish that use it, the themes against rules
 * of their score, and the mixer by rendering one looped note. The checks on names and themes
 * collect offenders into a list and compare that with the expected one, so a failure names each
 * culprit.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { fishKinds } from '#src/room/fish/kinds.ts';
import { soundNames } from '#src/ui/sounds/catalogue.ts';
import { perform } from '#src/ui/sounds/mixer.ts';
import { themes } from '#src/ui/sounds/music.ts';
import { pitch } from '#src/ui/sounds/score.ts';
import { blown, RATE } from '#src/ui/sounds/synth.ts';

test('every sound that the game plays exists', () => {
  const source = join(import.meta.dirname, '../src');
  // Reads the sources as text. The lookbehind accepts `mixer.ts` but not `mixer.test.ts`.
  const code = readdirSync(source, { recursive: true, encoding: 'utf8' })
    .filter((file) => /(?<!\.test)\.tsx?$/.test(file))
    .map((file) => readFileSync(join(source, file), 'utf8'))
    .join('\n');
  // Finds only names written as a single-quoted literal in the first argument. A name that is
  // computed or kept in a variable goes unchecked.
  const calls = code.matchAll(/\b(?:playSound|playMusic|playMusicStress|setSceneMusic)\(\s*'([^']+)'/g);
  const named = [...calls].map(([, name]) => name);
  // Shows that the pattern still matches real calls. With no matches, the next check would pass on
  // an empty list.
  expect(named).toContain('sPopOpen');
  expect(named.filter((name) => !soundNames.includes(name as string))).toEqual([]);
});

test('every fish has a sound for its catch', () => {
  // Bosses share one, and a shoal's carrier can't be hit.
  const dying = Object.entries(fishKinds).filter(([, { type }]) => type !== 'BOSS' && type !== 'SHOAL');
  const silent = dying.filter(([kind, { sound }]) => !sound && !soundNames.includes(kind));
  expect(silent.map(([kind]) => kind)).toEqual([]);
});

test('no two sounds share a name', () => {
  // A kind counts as a name only if it brings its own sound, so one that relies on the catalogue
  // isn't a duplicate.
  const fish = Object.entries(fishKinds).flatMap(([kind, { sound }]) => (sound ? [kind] : []));
  const names = [...soundNames, ...fish];
  expect(names.filter((name, index) => names.indexOf(name) !== index)).toEqual([]);
});

test('every part of a theme fits evenly into the theme’s length', () => {
  const uneven = Object.entries(themes).flatMap(([name, { chords, players }]) => {
    const length = chords.replaceAll(' ', '').length;
    // In a theme of 16 chords, 4 bars fit and 3 are reported, since 16 % 3 is 1. A player with
    // neither tune nor riff counts as one bar, which always fits.
    return players
      .map(({ tune, riff = '' }) => (tune ?? riff).trim().split(/\s+/).length)
      .filter((bars) => length % bars !== 0)
      .map((bars) => `${name}: ${bars} bars in ${length}`);
  });
  expect(uneven).toEqual([]);
});

test('the music has the notes on which wins are played', () => {
  const semitone = (note: string) => Math.round(12 * Math.log2(pitch(note) / pitch('C0')));
  const missing = Object.entries(themes).flatMap(([name, { key, scale }]) => {
    // The remainder drops the octave: 9 semitones for the key plus a step of 3 make 12, which
    // becomes 0, a C.
    const notes = scale.map((step) => (semitone(key) + step) % 12);
    return [...'CDEGAB']
      .filter((note) => !notes.includes(semitone(`${note}0`)))
      .map((note) => `${name}: ${note}`);
  });
  // A minor scale with a raised seventh lacks at least one of them in every key.
  expect(missing).toEqual(['mDuelMusic: D', 'mPokerColorGame: D']);
});

test('a note held past the end of a loop continues at its beginning and is never cut off', async () => {
  const hum = blown({ harmonics: [1], attack: 0.1, release: 0.1 });
  // The note runs from 0.5 to 1.2 in a loop of length 1, so 0.2 of it belongs at the beginning. By
  // the loop's end it has made 0.5 × 95.5 = 47.75 cycles, so a cut there would fall in the middle
  // of a wave.
  const notes = [{ at: 0.5, hz: 95.5, length: 0.7, gain: 1 }];
  const part = { voice: hum, notes, level: 0, pan: 0, echo: 0.5 };
  const { channels } = await perform([part], 1, true, 20);
  for (const channel of channels) {
    const peak = Math.max(...channel);
    expect(peak).toBeLessThan(1);
    expect(Math.max(...channel.subarray(0, 0.15 * RATE))).toBeGreaterThan(0.8 * peak);
    // For the first sample, `at(-1)` is the last one, so `steps[0]` is the jump across the loop's
    // seam. It may not exceed the largest jump elsewhere.
    const steps = channel.map((sample, i) => Math.abs(sample - channel.at(i - 1)!));
    expect(steps[0]).toBeLessThanOrEqual(Math.max(...steps.slice(1)));
  }
});
