export interface PlayOptions {
  loop?: boolean;
  /** From 0 to 1, which is where it starts. */
  volume?: number;
  /** Called once when the sound has ended by itself, also when there is no such sound; never within `play`. */
  finished?: () => void;
}

/** One playing of a sound, from the moment it is asked for. */
export interface PlayingSound {
  volume: number;
  /** Ends it for good, without a call of `finished`. */
  stop(): void;
}

/** What the game is heard through. */
export interface Speaker {
  play(name: string, options?: PlayOptions): PlayingSound;
  /** Stops every sound and lets go of all that was kept ready for the next time. */
  stopAll(): void;
}

/** A sound as samples from -1 to 1. */
export interface Recording {
  /** Samples a second. */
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
