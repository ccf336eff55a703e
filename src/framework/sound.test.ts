/*
 * Checks how `Sound` sets volumes and which tracks it keeps, using a fake speaker that lists live
 * tracks instead of making noise. Each table case runs its steps on `Sound`, which reaches the
 * speaker and storage through the world, and then compares the speaker's `audible` text, so start
 * order counts as well as volume. `Sound` is one shared object, so the setup must clear what the
 * previous test left in it.
 */
import { beforeEach, expect, test } from 'vitest';
import { MemoryStore, type PlayingSound, type PlayOptions, type Speaker, setWorld } from '#engine';
import { Sound } from './sound.ts';

/** Records the playing sounds with their volumes, in the order in which they started. */
class WatchedSpeaker implements Speaker {
  readonly playing = new Map<PlayingSound, { name: string; finished?: () => void }>();

  play(name: string, { volume = 1, finished }: PlayOptions = {}) {
    // The track is its own map key, so a volume that `Sound` assigns later shows up in `audible`.
    // Stopping twice is harmless.
    const track: PlayingSound = { volume, stop: () => this.playing.delete(track) };
    this.playing.set(track, { name, finished });
    return track;
  }

  stopAll() {
    this.playing.clear();
  }

  /** Simulates a sound playing to its end. */
  end(name: string) {
    for (const [track, sound] of this.playing) {
      if (sound.name !== name) continue;
      // Removed before the callback, because `finished` leads to `stopMusicStress`, which may look
      // at or stop the same track again.
      this.playing.delete(track);
      sound.finished?.();
    }
  }

  get audible() {
    // Rounding hides floating-point noise: 0.8 * 0.2 gives 0.16000000000000003, which prints as
    // 0.16.
    return [...this.playing].map(([track, { name }]) => `${name} ${+track.volume.toFixed(3)}`).join(', ');
  }
}

let speaker: WatchedSpeaker;
let storage: MemoryStore;

beforeEach(() => {
  speaker = new WatchedSpeaker();
  storage = new MemoryStore();
  setWorld({ speaker, storage });
  // Must follow `setWorld`, since it uses the world's speaker and, if the music was still lowered,
  // reads the volume from storage.
  Sound.stopAll();
  Sound.playSceneMusic = () => Sound.playMusic('scene');
});

const queen = () => Sound.playMusicStress('queen');

// The steps are wrapped in functions because the table is built before `beforeEach` has run.
test.each<[string, (() => void)[], string]>([
  [
    'the same sound can play twice at once',
    [() => Sound.playSound('a'), () => Sound.playSound('a')],
    'a 1, a 1',
  ],
  ['music of one name plays once', [() => Sound.playMusic('a'), () => Sound.playMusic('a')], 'a 1'],
  ['stopped music is gone', [() => Sound.playMusic('a'), () => Sound.stopMusic('a')], ''],
  ['no sounds at volume 0', [() => Sound.setSoundVol(0), () => Sound.playSound('a')], ''],
  ['no music begins at volume 0', [() => Sound.setMusicVol(0), () => Sound.playMusic('a')], ''],
  ['music turned down to 0 plays on', [() => Sound.playMusic('a'), () => Sound.setMusicVol(0)], 'a 0'],
  [
    'turning the music up from 0 starts the scene’s music',
    [() => Sound.setMusicVol(0), () => Sound.setMusicVol(0.5), () => Sound.setMusicVol(0.6)],
    'scene 0.6',
  ],
  [
    'a priority track lowers the music',
    [() => Sound.setMusicVol(0.8), () => Sound.playMusic('a'), queen],
    'a 0.16, queen 0.8',
  ],
  ['a priority track lowers music that starts later', [queen, () => Sound.playMusic('a')], 'queen 1, a 0.2'],
  [
    'the music stays low until the last priority track has ended',
    [() => Sound.playMusic('a'), queen, () => Sound.playMusicStress('king'), () => speaker.end('queen')],
    'a 0.2, king 1',
  ],
  [
    'the volume is restored when the priority track is stopped',
    [queen, () => Sound.playMusic('a'), () => Sound.stopMusicStress('queen')],
    'a 1',
  ],
  [
    'the volume is restored when the priority track ends',
    [queen, () => Sound.playMusic('a'), () => speaker.end('queen')],
    'a 1',
  ],
  [
    'a scene change clears a priority track',
    [queen, () => Sound.stopAll(), () => Sound.playMusic('a')],
    'a 1',
  ],
])('%s', (_, steps, expected) => {
  for (const step of steps) step();
  expect(speaker.audible).toBe(expected);
});

test('volumes are stored on the device, and an invalid one counts as full', () => {
  Sound.setMusicVol(0.3);
  Sound.setSoundVol(0.7);
  expect(Object.fromEntries(storage.entries)).toEqual({ musicVol: '0.3', soundVol: '0.7' });
  // Written past the setter: "loud" becomes NaN, which fails the range check and yields 1.
  storage.setItem('soundVol', 'loud');
  expect([Sound.getMusicVol(), Sound.getSoundVol()]).toEqual([0.3, 1]);
});
