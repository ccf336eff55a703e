/*
 * Measures what the engine's nodes and components cost on top of the renderer. A thousand nodes
 * are moved, turned and tinted by a component, and as many plain sprites get the same animation
 * from a simple loop. Both sides finish with the same transform update and draw nothing.
 */
import { Container, Sprite as PixiSprite, Texture, updateRenderGroupTransforms } from 'pixi.js';
import { Component, loop, Node, Sprite, stage } from '#engine';
import type { Benchmark } from '../tools/benchmark.ts';

const COUNT = 1000;
const FRAME = 1 / 60;

/** Something that swims in circles and changes its colour. */
class Swimmer extends Component {
  age = 0;

  override update(seconds: number) {
    this.age += seconds;
    const { node, age } = this;
    node.setPosition(Math.cos(age) * 500, Math.sin(age) * 300);
    node.rotation = age * 60;
    // Red and green stay full while blue runs through 0 to 255 and starts again: age 1 gives 100,
    // age 3 gives 300 & 255 = 44.
    node.color = 0xffff00 | ((age * 100) & 255);
  }
}

const scene = new Node('scene');
for (let i = 0; i < COUNT; i++) {
  const fish = scene.addChild(new Node('fish'));
  fish.addComponent(Sprite, { texture: Texture.WHITE });
  // Different starting ages spread the nodes around the ellipse; the bare sprites start with the
  // same ones.
  fish.addComponent(Swimmer, { age: i });
}
stage.showScene(scene);
stage.root.view.enableRenderGroup();

const bare = new Container({ isRenderGroup: true });
const swimmers = Array.from({ length: COUNT }, (_, i) => ({
  sprite: bare.addChild(new PixiSprite(Texture.WHITE)),
  age: i,
}));

/** The baseline: the same animation, applied directly to the renderer's sprites. */
function moveSprites() {
  for (const swimmer of swimmers) {
    const { sprite } = swimmer;
    swimmer.age += FRAME;
    // The renderer's y axis points down, hence the minus sign that `Swimmer` doesn't have.
    sprite.position.set(Math.cos(swimmer.age) * 500, -Math.sin(swimmer.age) * 300);
    sprite.angle = swimmer.age * 60;
    sprite.tint = 0xffff00 | ((swimmer.age * 100) & 255);
  }
}

export default [
  {
    name: `a frame of ${COUNT} moving, turning, tinted nodes, against the bare renderer`,
    run() {
      loop.step(FRAME);
      updateRenderGroupTransforms(stage.root.view.renderGroup, true);
    },
    against() {
      moveSprites();
      updateRenderGroupTransforms(bare.renderGroup, true);
    },
    aim: 1.5,
  },
] satisfies Benchmark[];
