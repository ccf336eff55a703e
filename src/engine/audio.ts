export interface PlayOptions {
  loop?: boolean;
  /** From 0 to 1; the default is 1. */
  volume?: number;
  /** Called once when the sound plays to its end or doesn't exist. Never called synchronously. */
  finished?: () => void;
}

/** A handle to a sound that is loading or playing. */
export interface PlayingSound {
  volume: number;
  /** Stops the sound without calling `finished`. */
  stop(): void;
}

/** The game's audio output. */
export interface Speaker {
  play(name: string, options?: PlayOptions): PlayingSound;
  /** Stops every sound and clears the audio cache. */
  stopAll(): void;
}

/** A sound as samples from -1 to 1. */
export interface Recording {
  /** Samples per second. */
  sampleRate: number;
  /** The left and the right channel. */
  channels: [Float32Array<ArrayBuffer>, Float32Array<ArrayBuffer>];
}

/** A speaker for tests and servers: a sound that plays once ends immediately. */
export const silentSpeaker: Speaker = {
  play(_name, { loop = false, volume = 1, finished } = {}) {
    let finish = loop ? undefined : finished;
    queueMicrotask(() => finish?.());
    return {
      volume,
      stop() {
        finish = undefined;
      },
    };
  },
  stopAll() {},
};
