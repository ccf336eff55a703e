import { Container, Sprite as PixiSprite, Texture, updateRenderGroupTransforms } from 'pixi.js';
import { build, loop, type Node, pictures, stage } from '#engine';
import { gx } from '#framework';
import { seats } from '#src/dev/seats.tsx';
import { FishPath } from '#src/room/fish/tables.ts';
import type { PathRecord } from '#src/room/paths/bezier.ts';
import { addDigitFonts, catalogue } from '#ui';
import type { Benchmark } from '../tools/benchmark.ts';

/** As many fish as the largest shoal has. */
const COUNT = 235;
const FRAME = 1 / 60;
const KINDS = ['fish_hudieyu', 'fish_xiaoguangyu', 'fish_fangyu', 'fish_xiaochouyu', 'fish_jinshayu'];

let isOpen = false;

/** Opens the room, and lets it get going: its first seconds are no measure of the rest. */
function open() {
  isOpen = true;
  addDigitFonts();
  for (const name of Object.keys(catalogue)) pictures.addDrawn(name, Texture.WHITE);
  stage.showScene(build(seats()));
  stage.root.view.enableRenderGroup();
  for (let i = 0; i < 2000; i++) play();
}

let born = 1000;
function bear(age: number) {
  const { fishLayer } = gx.FishManager!;
  const kind = KINDS[born++ % KINDS.length]!;
  const paths = FishPath[kind] as PathRecord[];
  const path = born % paths.length;
  const spawn = { type: 1, id: born, name: kind, time: fishLayer.timestamp - age, path, dead: [] };
  fishLayer.createFish(kind, spawn, undefined, paths[path]!);
}

/** One frame of the fullest moment: a shoal's worth of fish, and four seats that fire at it without pause. */
function play() {
  if (!isOpen) open();
  const { fishLayer } = gx.FishManager!;
  while (fishLayer.fishes.length < COUNT) bear((born * 7) % 25);
  gx.ControlManager!.battery!.firePoint = { x: 0, y: 100 };
  loop.step(FRAME);
}

const countPictures = ({ children, view, active }: Node): number =>
  active ? children.reduce((sum, child) => sum + countPictures(child), view.renderPipeId ? 1 : 0) : 0;

const bare = new Container({ isRenderGroup: true });
let time = 0;

function moveSprites() {
  if (!bare.children.length) {
    // Each fish is a picture and a shadow.
    const count = countPictures(stage.root) + COUNT * 2;
    for (let i = 0; i < count; i++) bare.addChild(new PixiSprite(Texture.WHITE));
  }
  time += FRAME;
  bare.children.forEach((sprite, i) => {
    sprite.position.set(Math.cos(time + i) * 500, Math.sin(time + i) * 300);
    sprite.rotation = time + i;
  });
}

/** Single frames differ, so a turn has some of them. */
const turn = (frame: () => void) => () => {
  for (let i = 0; i < 20; i++) frame();
};

let minute: number[] | undefined;

/** Milliseconds of the frames of a minute, the quickest first. */
function playMinute() {
  minute ??= Array.from({ length: 60 / FRAME }, () => {
    const begun = performance.now();
    play();
    updateRenderGroupTransforms(stage.root.view.renderGroup, true);
    return performance.now() - begun;
  }).sort((a, b) => a - b);
  return minute;
}

export default [
  {
    name: 'a frame of the fullest moment in a room, against the bare renderer moving as many pictures',
    run: turn(() => {
      play();
      updateRenderGroupTransforms(stage.root.view.renderGroup, true);
    }),
    against: turn(() => {
      moveSprites();
      updateRenderGroupTransforms(bare.renderGroup, true);
    }),
    aim: 3,
  },
  {
    name: 'a frame of it, in the mean of a minute',
    measure: () => playMinute().reduce((sum, time) => sum + time) / playMinute().length,
    unit: 'ms',
    aim: 4,
  },
  {
    name: 'the slowest hundredth of its frames, from',
    measure: () => playMinute()[Math.floor(playMinute().length * 0.99)]!,
    unit: 'ms',
    aim: 8,
  },
] satisfies Benchmark[];
