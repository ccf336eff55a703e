import { record } from './catalogue.ts';
import type { CatchSound } from './fishes.ts';

export interface SoundRequest {
  id: number;
  name: string;
  /** Describes the sound of a fish's catch. */
  caught?: CatchSound | undefined;
}

/** The sound worker: receives names and responds with the rendered audio. */
addEventListener('message', async ({ data: { id, name, caught } }: MessageEvent<SoundRequest>) => {
  const recording = await record(name, caught).catch(console.error);
  const transfer = recording?.channels.map((channel) => channel.buffer) ?? [];
  postMessage({ id, recording }, { transfer });
});
