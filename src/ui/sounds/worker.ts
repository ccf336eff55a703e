import { record } from './catalogue.ts';

/** The studio's own thread: gets names, and answers each with its recording. */
addEventListener('message', async ({ data: { id, name } }: MessageEvent<{ id: number; name: string }>) => {
  const recording = await record(name).catch(console.error);
  const transfer = recording?.channels.map((channel) => channel.buffer) ?? [];
  postMessage({ id, recording }, { transfer });
});
