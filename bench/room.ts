import { Container, Sprite as PixiSprite, Texture, updateRenderGroupTransforms } from 'pixi.js';
import { type Node, pictures, rectsOverlap, stage } from '#engine';
import { gx } from '#framework';
import { Rush } from '#src/dev/rush.ts';
import { addFigures } from '#src/engine/figure.ts';
import { catalogue } from '#ui';
import { createBlindRenderer } from '../test/blind-renderer.ts';
import { enterRoom } from '../test/room.ts';
import type { Benchmark } from '../tools/benchmark.ts';

const FRAME = 1 / 60;

for (const name of Object.keys(catalogue)) pictures.addDrawn(name, Texture.WHITE);
addFigures();
const renderer = await createBlindRenderer();
const { game } = await enterRoom();
stage.root.addComponent(Rush);
await game.step(1);

function play() {
  game.world.advance(FRAME * 1000);
  stage.step(FRAME);
}

// Warm up: the game only reaches its steady speed after some seconds.
for (let second = 0; second < 100; second++) {
  for (let i = 0; i < 60; i++) play();
  renderer.render(stage.root.view);
}

/** How many pictures of a node and all below it can be seen. A shadow is one, too. */
function countPictures({ active, children, view, worldBox }: Node): number {
  if (!active) return 0;
  const isSeen = view.renderPipeId && rectsOverlap(worldBox, stage.screenBoundingBox);
  // What isn't the view of a child has been drawn by a component.
  const own = isSeen ? (view.figure?.shadow === undefined ? 1 : 2) : view.children.length - children.length;
  return children.reduce((sum, child) => sum + countPictures(child), own);
}

// Fish that swim beside the screen move, too.
const beside = gx.FishManager!.fishLayer.fishes.filter(({ anim }) => !anim.visible).length;
const bare = new Container({ isRenderGroup: true });
for (let i = countPictures(stage.root) + 2 * beside; i > 0; i--) bare.addChild(new PixiSprite(Texture.WHITE));
let time = 0;

function moveSprites() {
  time += FRAME;
  bare.children.forEach((sprite, i) => {
    sprite.position.set(Math.cos(time + i) * 500, Math.sin(time + i) * 300);
    sprite.rotation = time + i;
  });
}

/** Frame times vary, so each measurement covers several frames. */
const turn = (frame: () => void) => () => {
  for (let i = 0; i < 5; i++) frame();
};

let minute: number[] | undefined;

/** Frame times of one minute in milliseconds, including the renderer's CPU work, sorted from fastest. */
function playMinute() {
  minute ??= Array.from({ length: 60 / FRAME }, () => {
    const begun = performance.now();
    play();
    renderer.render(stage.root.view);
    return performance.now() - begun;
  }).sort((a, b) => a - b);
  return minute;
}

export default [
  {
    name: 'moving all that the fullest moment of a room shows, against the bare renderer moving as many pictures',
    run: turn(() => {
      play();
      updateRenderGroupTransforms(stage.root.view.renderGroup, true);
    }),
    against: turn(() => {
      moveSprites();
      updateRenderGroupTransforms(bare.renderGroup, true);
    }),
    aim: 2,
  },
  {
    name: 'a frame of that moment with its drawing, in the mean of a minute',
    measure: () => playMinute().reduce((sum, time) => sum + time) / playMinute().length,
    unit: 'ms',
    aim: 4,
  },
  {
    name: 'the slowest hundredth of these frames, from',
    measure: () => playMinute()[Math.floor(playMinute().length * 0.99)]!,
    unit: 'ms',
    aim: 8,
  },
] satisfies Benchmark[];
