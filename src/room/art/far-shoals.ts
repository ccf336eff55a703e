/*
 * Keeps three shoals of six small fish crossing the background. They are built once and then
 * reused: update moves each shoal until it has passed the far edge, and send starts it again from
 * a random side at a new height.
 */
import { Component, Node, world } from '#engine';
import { oneOf } from '#framework';
import type { FishKind } from '../fish/kinds.ts';
import { FishPicture } from './fish-picture.ts';

const KINDS: FishKind[] = ['fish_xiaoguangyu', 'fish_cheqiyu', 'fish_xiaochouyu', 'fish_hudieyu'];
const SHOALS = 3;
const SIZE = 6;
/** Distant fish are small, slow, and tinted like the water. */
const SCALE = 0.34;
const SPEED = 16;
const BLUE = 0x5f9fd8;
const OPACITY = 120;

/** Small fish that pass in the distance, where nobody can catch them. */
export class FarShoals extends Component {
  private readonly shoals: { node: Node; speed: number }[] = [];

  override onLoad() {
    for (let i = 0; i < SHOALS; i++) {
      const node = this.node.addChild(new Node('shoal'));
      node.opacity = OPACITY;
      const kind = oneOf(KINDS);
      for (let fish = 0; fish < SIZE; fish++) {
        const place = node.addChild(new Node('fish'));
        place.scale = SCALE * (0.8 + world.random() * 0.4);
        place.color = BLUE;
        place.setPosition((fish - SIZE / 2) * 26 + world.random() * 14, (world.random() - 0.5) * 60);
        place.addComponent(FishPicture, { kind }).play(0.6);
      }
      // Must come before send, which looks the shoal up by index. Speed 0 means that none has been
      // chosen yet.
      this.shoals.push({ node, speed: 0 });
      this.send(i);
      // On the first crossing only, the shoal starts somewhere between its edge and the middle, so
      // the sea isn't empty at first.
      node.x *= world.random();
    }
  }

  /** Starts a shoal from one side. */
  private send(index: number) {
    const { node, speed } = this.shoals[index]!;
    const { width, height } = this.node;
    const side = world.random() < 0.5 ? -1 : 1;
    // Chosen once, between 11.2 and 20.8 units a second, and kept for later crossings.
    this.shoals[index]!.speed = speed || SPEED * (0.7 + world.random() * 0.6);
    node.setPosition((side * width) / 2, height * (0.1 + 0.22 * world.random()));
    // Serves as both mirror and direction: a shoal from the left has side -1, so scaleX is 1 and
    // update moves it right.
    node.scaleX = -side;
  }

  override update(seconds: number) {
    for (const [index, { node, speed }] of this.shoals.entries()) {
      node.x += node.scaleX * speed * seconds;
      if (Math.abs(node.x) > this.node.width / 2) this.send(index);
    }
  }
}
