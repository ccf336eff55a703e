import type { PlayingSound, PlayOptions, Recording, Speaker } from './audio.ts';
import { world } from './world.ts';

/** Repeats of a sound within this many seconds are dropped: they would only add noise. */
const MIN_REPEAT_GAP = 0.04;
/** The milliseconds after which a short sound no longer belongs to what has caused it. */
const LONGEST_DELAY = 2000;
/** The random pitch variation of short sounds, as a fraction, so that repeats sound less monotonous. */
const VARIATION = 0.015;
/** Sounds longer than this many seconds are melodies and music, which keep their pitch. */
const LONGEST_VARIED = 0.5;
/** Seconds over which volume changes and stops are faded, to avoid audible clicks. */
const FADE = 0.3;

/**
 * Plays sounds in a browser. Audio doesn't run before the first user gesture, during a phone call or while the page is
 * hidden: music that is requested then starts as soon as audio runs, and other sounds are dropped.
 */
export class WebSpeaker implements Speaker {
  private output?: AudioNode;
  private readonly tracks = new Set<Track>();
  private readonly buffers = new Map<string, Promise<AudioBuffer | undefined>>();
  private readonly lastTimes = new Map<string, number>();

  constructor(private readonly read: (name: string) => Promise<Recording | undefined>) {
    for (const gesture of ['pointerup', 'click', 'keydown']) {
      window.addEventListener(gesture, () => this.wake(), { capture: true });
    }
    document.addEventListener('visibilitychange', () => {
      if (document.hidden) this.context?.suspend();
      else this.context?.resume();
    });
  }

  play(name: string, { loop = false, volume = 1, finished }: PlayOptions = {}): PlayingSound {
    const track = new Track(loop, volume, (completed) => {
      this.tracks.delete(track);
      if (completed) finished?.();
    });
    this.tracks.add(track);
    const loading = loop
      ? this.load(name)
      : this.mayPlay(name)
        ? this.loadInTime(name)
        : Promise.resolve(undefined);
    loading.then((buffer) => track.setBuffer(buffer, this.output));
    return track;
  }

  stopAll() {
    for (const track of this.tracks) track.stop();
    this.buffers.clear();
  }

  private get context() {
    return this.output?.context as AudioContext | undefined;
  }

  private wake() {
    if (!this.output) {
      const context = new AudioContext();
      // A compressor keeps simultaneous sounds from clipping.
      this.output = new DynamicsCompressorNode(context, { threshold: -8, knee: 8, ratio: 12, attack: 0.001 });
      this.output.connect(context.destination);
      context.onstatechange = () => {
        for (const track of this.tracks) track.begin(this.output);
      };
    }
    // Some browsers create it suspended, even during a gesture.
    if (this.context?.state !== 'running') this.context?.resume();
  }

  /** Whether audio is available and this short sound has not just been played. */
  private mayPlay(name: string) {
    if (!this.context || document.hidden) return false;
    const now = this.context.currentTime;
    if (now - (this.lastTimes.get(name) ?? -1) < MIN_REPEAT_GAP) return false;
    this.lastTimes.set(name, now);
    return true;
  }

  /** Drops a short sound that would come too late, as when the sounds themselves are still loading. */
  private loadInTime(name: string) {
    const tooLate = new Promise<undefined>((done) => world.after(LONGEST_DELAY, () => done(undefined)));
    return Promise.race([this.load(name), tooLate]);
  }

  private load(name: string): Promise<AudioBuffer | undefined> {
    const known = this.buffers.get(name);
    if (known) return known;
    const loading = this.read(name)
      .catch(() => undefined)
      .then((recording) => {
        if (recording) return bufferOf(recording);
        this.buffers.delete(name);
        console.warn(`There is no sound called "${name}".`);
        return undefined;
      });
    this.buffers.set(name, loading);
    return loading;
  }
}

function bufferOf({ sampleRate, channels }: Recording) {
  const buffer = new AudioBuffer({ sampleRate, numberOfChannels: 2, length: channels[0].length });
  for (const [index, channel] of channels.entries()) buffer.copyToChannel(channel, index);
  return buffer;
}

class Track implements PlayingSound {
  private buffer?: AudioBuffer;
  private source?: AudioBufferSourceNode;
  private gain?: GainNode;
  private isOver = false;

  constructor(
    private readonly loop: boolean,
    private level: number,
    private readonly onOver: (completed: boolean) => void,
  ) {}

  get volume() {
    return this.level;
  }

  set volume(volume: number) {
    this.level = volume;
    this.fadeTo(volume);
  }

  /** Receives the audio to play, or `undefined` if there is no such sound. */
  setBuffer(buffer: AudioBuffer | undefined, output: AudioNode | undefined) {
    this.buffer = buffer;
    if (buffer) this.begin(output);
    else this.end(true);
  }

  /** Starts the sound once it has loaded. If audio isn't running, music waits and any other sound ends. */
  begin(output: AudioNode | undefined) {
    if (this.isOver || !this.buffer || this.source) return;
    if (output?.context.state !== 'running') {
      if (!this.loop) this.end(true);
      return;
    }
    const { context } = output;
    this.gain = new GainNode(context, { gain: this.level });
    this.source = new AudioBufferSourceNode(context, {
      buffer: this.buffer,
      loop: this.loop,
      playbackRate: this.buffer.duration > LONGEST_VARIED ? 1 : 1 + VARIATION * (2 * world.random() - 1),
    });
    this.source.onended = () => this.end(true);
    this.source.connect(this.gain).connect(output);
    this.source.start();
  }

  stop() {
    this.end(false);
    this.fadeTo(0);
    if (this.source) this.source.stop(this.source.context.currentTime + FADE);
  }

  private fadeTo(volume: number) {
    this.gain?.gain.setTargetAtTime(volume, this.gain.context.currentTime, FADE / 5);
  }

  private end(completed: boolean) {
    if (this.isOver) return;
    this.isOver = true;
    this.onOver(completed);
  }
}
