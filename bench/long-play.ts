import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { type Node, stage, touches, world } from '#engine';
import { enterRoom } from '../test/room.ts';
import type { Benchmark } from '../tools/benchmark.ts';

/** The minutes of play at the two measurements. By the first, everything has been used once. */
const EARLY = 2;
const LATE = 20;

/** Pooled nodes are parked at this x or beyond. */
const FAR_OFF = 10_000;

/** Pooled nodes are not counted: their number only reflects the busiest moment so far. */
const countNodes = ({ children, isRunning, opacity, x }: Node): number =>
  isRunning && opacity && x < FAR_OFF ? children.reduce((sum, child) => sum + countNodes(child), 1) : 0;

/** Bytes still in use after a full garbage collection. */
function usedMemory() {
  setFlagsFromString('--expose_gc');
  runInNewContext('gc')();
  return process.memoryUsage().heapUsed;
}

/** The number of fish varies, so each count is the mean of several samples. */
const LOOKS = 20;

/**
 * Fires nonstop in the first room of the local server. Returns the late node count and memory use as ratios of the
 * early ones.
 */
async function fishForLong() {
  const { game } = await enterRoom();
  const fish = async (seconds: number) => {
    for (let time = 0; time < seconds; time++) {
      touches.start(1, { x: 900 * (world.random() - 0.5), y: 500 * (world.random() - 0.4) });
      await game.step(1);
      touches.end(1, { x: 0, y: 0 });
    }
  };
  const look = async () => {
    let nodes = 0;
    for (let i = 0; i < LOOKS; i++) {
      await fish(6);
      nodes += countNodes(stage.root);
    }
    return { nodes, memory: usedMemory() };
  };
  const lookSeconds = LOOKS * 6;
  await fish(EARLY * 60 - lookSeconds / 2);
  const early = await look();
  await fish((LATE - EARLY) * 60 - lookSeconds);
  const late = await look();
  return { nodes: late.nodes / early.nodes, memory: late.memory / early.memory };
}

let growth: ReturnType<typeof fishForLong> | undefined;
const growthOf = (what: 'nodes' | 'memory') => async () => {
  growth ??= fishForLong();
  return (await growth)[what];
};

export default [
  {
    name: `live nodes after ${LATE} minutes in a room, against after ${EARLY}`,
    measure: growthOf('nodes'),
    unit: 'times',
    aim: 1.1,
  },
  {
    name: `memory after ${LATE} minutes in a room, against after ${EARLY}`,
    measure: growthOf('memory'),
    unit: 'times',
    aim: 1.2,
  },
] satisfies Benchmark[];
