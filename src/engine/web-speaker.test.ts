/*
 * Tests `WebSpeaker` without a browser by putting small fakes in place of the audio classes,
 * `window` and `document`. Fake sources and `finished` callbacks write to one log, which `events`
 * empties, so an expectation covers only what has happened since the previous one. A gesture on
 * `page` makes the speaker create an `Output`; only then can a test drive its state with `become`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Recording } from './audio.ts';
import { WebSpeaker } from './web-speaker.ts';

/** The browser's audio output. The test says when it runs. */
class Output {
  state = 'suspended';
  currentTime = 0;
  onstatechange?: () => void;

  constructor() {
    output = this;
  }

  /**
   * Does nothing, so the gesture alone leaves audio suspended until the test calls `become`.
   */
  resume() {}

  become(state: string) {
    // The state must change before the handler runs, because the handler's `begin` calls read it.
    this.state = state;
    this.currentTime++;
    this.onstatechange?.();
  }
}

/** Any node of the audio graph. Sources report their start. */
class AudioNode {
  constructor(
    readonly context: Output,
    private readonly options: { buffer: { duration: number }; playbackRate: number },
  ) {}

  /**
   * Returns its argument, as the speaker chains source, gain and output in one expression.
   */
  connect = (next: AudioNode) => next;

  start() {
    const { buffer, playbackRate } = this.options;
    log.push(`${buffer.duration} s${playbackRate === 1 ? '' : ' at another pitch'}`);
  }
}

class Buffer {
  readonly duration: number;

  constructor({ length, sampleRate }: { length: number; sampleRate: number }) {
    this.duration = length / sampleRate;
  }

  copyToChannel() {}
}

let output: Output;
let page: EventTarget;
let speaker: WebSpeaker;
const log: string[] = [];

/** Every sound is as long as its name says. */
async function read(seconds: string): Promise<Recording> {
  // At 10 samples a second, '0.3' gives 3 samples, which `Buffer` turns back into 0.3 s.
  const channel = new Float32Array(Number(seconds) * 10);
  return { sampleRate: 10, channels: [channel, channel] };
}

/** Waits until the requested sounds have loaded, and returns what has happened since the last call. */
async function events() {
  // A timer fires only after the pending promise callbacks, so the whole loading chain has run by
  // then.
  await new Promise((done) => setTimeout(done));
  return log.splice(0);
}

const playOnce = (seconds: string) =>
  speaker.play(seconds, { finished: () => log.push(`${seconds} s is over`) });

beforeEach(() => {
  page = new EventTarget();
  const nodes = { DynamicsCompressorNode: AudioNode, GainNode: AudioNode, AudioBufferSourceNode: AudioNode };
  const globals = {
    window: page,
    document: new EventTarget(),
    AudioContext: Output,
    AudioBuffer: Buffer,
    ...nodes,
  };
  for (const [name, value] of Object.entries(globals)) vi.stubGlobal(name, value);
  // Comes after the stubs, since the constructor already adds listeners to `window` and
  // `document`.
  speaker = new WebSpeaker(read);
});

afterEach(() => vi.unstubAllGlobals());

test('before audio runs, music waits for it and other sounds are over at once', async () => {
  speaker.play('60', { loop: true });
  playOnce('0.3');
  expect(await events()).toEqual(['0.3 s is over']);
  page.dispatchEvent(new Event('pointerup'));
  // Now a context exists but is suspended, so this sound is loaded and ends in `begin`, whereas
  // '0.3' was turned down before loading.
  playOnce('0.4');
  expect(await events()).toEqual(['0.4 s is over']);
  output.become('running');
  expect(await events()).toEqual(['60 s']);
});

test('after an interruption, only the music that was requested meanwhile starts', async () => {
  page.dispatchEvent(new Event('pointerup'));
  output.become('running');
  speaker.play('60', { loop: true });
  expect(await events()).toEqual(['60 s']);
  output.become('interrupted');
  playOnce('2');
  speaker.play('70', { loop: true });
  // Stopped before its buffer arrives, so it has left the speaker's tracks and `begin` ignores it.
  speaker.play('80', { loop: true }).stop();
  expect(await events()).toEqual(['2 s is over']);
  output.become('running');
  expect(await events()).toEqual(['70 s']);
});

test('only short sounds vary in pitch', async () => {
  page.dispatchEvent(new Event('pointerup'));
  output.become('running');
  // 0.5 is the longest duration that still varies.
  for (const seconds of ['0.5', '0.6']) playOnce(seconds);
  expect(await events()).toEqual(['0.5 s at another pitch', '0.6 s']);
});
