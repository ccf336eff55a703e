import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { type Node, stage, touches, world } from '#engine';
import { enterRoom } from '../test/room.ts';
import type { Benchmark } from '../tools/benchmark.ts';

/** The minutes of play at the two measurements. By the first, everything has been used once. */
const EARLY = 2;
const LATE = 20;

/** Pooled nodes are parked at this x or beyond. */
const POOL_X = 10_000;

/** Pooled nodes are not counted: their number only reflects the busiest moment so far. */
const countNodes = ({ children, isRunning, opacity, x }: Node): number =>
  isRunning && opacity && x < POOL_X ? children.reduce((sum, child) => sum + countNodes(child), 1) : 0;

/** Bytes still in use after a full garbage collection. */
function usedMemory() {
  setFlagsFromString('--expose_gc');
  runInNewContext('gc')();
  return process.memoryUsage().heapUsed;
}

/** The number of fish varies, so each count is the mean of several samples. */
const SAMPLES = 20;

/**
 * Fires nonstop in the first room of the local server. Returns the late node count and memory use as ratios of the
 * early ones.
 */
async function measureGrowth() {
  const { game } = await enterRoom();
  const fish = async (seconds: number) => {
    for (let time = 0; time < seconds; time++) {
      touches.start(1, { x: 900 * (world.random() - 0.5), y: 500 * (world.random() - 0.4) });
      await game.step(1);
      touches.end(1, { x: 0, y: 0 });
    }
  };
  const sample = async () => {
    let nodes = 0;
    for (let i = 0; i < SAMPLES; i++) {
      await fish(6);
      nodes += countNodes(stage.root);
    }
    return { nodes, memory: usedMemory() };
  };
  const sampleSeconds = SAMPLES * 6;
  await fish(EARLY * 60 - sampleSeconds / 2);
  const early = await sample();
  await fish((LATE - EARLY) * 60 - sampleSeconds);
  const late = await sample();
  return { nodes: late.nodes / early.nodes, memory: late.memory / early.memory };
}

let growth: ReturnType<typeof measureGrowth> | undefined;
const growthOf = (what: 'nodes' | 'memory') => async () => {
  growth ??= measureGrowth();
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
