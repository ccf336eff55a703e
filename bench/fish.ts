/*
 * Times one frame of a shoal in the game's own fish manager against plain sprites that merely
 * circle. Neither side draws: both move their objects and then update the transforms of their
 * render group. A fish that finishes its path is replaced at once, which keeps the load steady
 * however many frames are run.
 */
import { Container, Sprite as PixiSprite, Texture, updateRenderGroupTransforms } from 'pixi.js';
import { loop, Node, pictures, stage } from '#engine';
import { gx } from '#framework';
import { createManagers, openHost } from '#platform';
import { FISH_FINISH } from '#src/room/fish/events.ts';
import { FishManager } from '#src/room/fish/fish-manager.ts';
import { FishPath } from '#src/room/fish/tables.ts';
import type { PathRecord } from '#src/room/paths/bezier.ts';
import { page } from '#src/settings.ts';
import { addPictures } from '#ui';
import type { Benchmark } from '../tools/benchmark.ts';

/** The number of fish in the largest shoal. */
const COUNT = 235;
const FRAME = 1 / 60;
const KINDS = ['fish_hudieyu', 'fish_xiaoguangyu', 'fish_fangyu', 'fish_xiaochouyu', 'fish_jinshayu'];

addPictures();
openHost(page);
createManagers();
for (const kind of KINDS) pictures.addDrawn(kind, Texture.WHITE);
const manager = new Node('FishManager').addComponent(FishManager);
gx.FishManager = manager;
stage.showScene(manager.node);
// Gives the root a `renderGroup` of its own, which the transform update in `run` needs. The bare
// container gets one through its constructor.
stage.root.view.enableRenderGroup();

let spawned = 0;
function spawnFish(age: number) {
  const { fishLayer } = manager;
  // The counter goes up here, so the id and the path below use the new value: the first fish has
  // kind 0 but id 1.
  const kind = KINDS[spawned++ % KINDS.length]!;
  const paths = FishPath[kind] as PathRecord[];
  const path = spawned % paths.length;
  const spawn = { type: 1, id: spawned, name: kind, time: fishLayer.timestamp - age, path, dead: [] };
  fishLayer.createFish(kind, spawn, undefined, paths[path]!);
}
// Spawn times are counted back from this clock, so it is set before the first fish. The second
// fish, with age 7, gets the time -7.
manager.fishLayer.timestamp = 0;
// All start at once, spread along their paths; each fish that leaves is replaced.
for (let i = 0; i < COUNT; i++) spawnFish((i * 7) % 25);
// A replacement has age 0 and so starts at the present time of the clock.
manager.node.on(FISH_FINISH, () => spawnFish(0));

const bare = new Container({ isRenderGroup: true });
const addSprite = () => bare.addChild(new PixiSprite(Texture.WHITE));
const sprites = Array.from({ length: COUNT }, () => ({ fish: addSprite(), shadow: addSprite() }));
let time = 0;

function moveSprites() {
  time += FRAME;
  sprites.forEach(({ fish, shadow }, i) => {
    const x = Math.cos(time + i) * 500;
    const y = Math.sin(time + i) * 300;
    fish.position.set(x, y);
    shadow.position.set(x, y + 50);
    fish.rotation = shadow.rotation = time + i;
  });
}

export default [
  {
    name: `a frame of ${COUNT} swimming fish, against the bare renderer moving as many pictures and shadows`,
    run() {
      loop.step(FRAME);
      // With `true`, render groups nested below this one are updated too.
      updateRenderGroupTransforms(stage.root.view.renderGroup, true);
    },
    against() {
      moveSprites();
      updateRenderGroupTransforms(bare.renderGroup, true);
    },
    aim: 3,
  },
] satisfies Benchmark[];
