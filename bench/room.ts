import { addFigures, stage } from '#engine';
import { createBlindRenderer } from '../test/blind-renderer.ts';
import { play } from '../test/play.ts';
import { type Benchmark, ratioOf, timeOf } from '../tools/benchmark.ts';
import { BareCopy } from './support/bare-copy.ts';
import { FullestMoment, ROUND_FRAMES } from './support/fullest-moment.ts';
import { TimedServer } from './support/timed-server.ts';
import { logInVeteran } from './support/veteran.ts';

// The CPU time of the fullest moment: the game and the renderer, without the graphics card's work.

addFigures();
const renderer = await createBlindRenderer();
const server = new TimedServer();
const moment = new FullestMoment(await logInVeteran(await play({ servers: server }), server));
await moment.enter();

/** Plays and draws a frame, and returns the client's time for it. */
function timeFrame() {
  const before = server.busyTime;
  return timeOf(drawFrame) - (server.busyTime - before);
}

function drawFrame() {
  moment.step();
  renderer.render(stage.root.view);
}

function playRound() {
  const frames = Array.from({ length: ROUND_FRAMES }, timeFrame);
  const copy = new BareCopy(drawFrame);
  const drawCopy = () => {
    copy.move();
    renderer.render(copy.root);
  };
  // The copy's first frame builds its batches, so it is not timed.
  drawCopy();
  const bare = timeOf(drawCopy, ROUND_FRAMES);
  copy.destroy();
  return { frames, own: frames.reduce((sum, time) => sum + time) / ROUND_FRAMES, bare };
}

// The first passes warm the compiler up.
await moment.play(playRound);
await moment.play(playRound);
const rounds = await moment.play(playRound);
const frames = rounds.flatMap((round) => round.frames).sort((a, b) => a - b);

export default [
  {
    name: 'the fullest moment of a real room, against the bare renderer with the same pictures',
    measure: () => ratioOf(rounds),
    unit: 'times',
    aim: 2,
  },
  {
    name: 'the 99th percentile of its frames',
    measure: () => frames[Math.floor(frames.length * 0.99)]!,
    unit: 'ms',
    aim: 8,
  },
] satisfies Benchmark[];
