/*
 * Shows a net where a bullet has hit, and reuses the nets. The layer builds a net with its sprite
 * and clip; `init` dresses it for one bullet and plays the clip, whose end hands the net back to
 * the pool.
 */
import { type Clip, Clips, Component, easings, FINISHED, Node, type Point, Sprite } from '#engine';
import { PoolLayer } from '#ui';
import type { Bullet } from './bullet.ts';
import { showWhole } from './skins.ts';

/** Where pooled bullets and nets are parked. */
export const PARKED: Point = { x: 100_000, y: 100_000 };

/** Bursts open, settles, and fades. */
const open: Clip = {
  name: 'open',
  tracks: {
    scale: [
      [0, 0.35],
      [0.14, 1.08, easings.back.out],
      [0.3, 1],
      [0.42, 1.12],
    ],
    opacity: [
      [0, 255],
      [0.26, 255],
      [0.42, 0],
    ],
  },
};

/** Opens where a bullet has hit. */
export class Fishnet extends Component {
  sprite!: Sprite;
  animation!: Clips;

  init({ fishnetSkin, locateFish, position }: Bullet) {
    showWhole(this.sprite, fishnetSkin);
    // A bullet that is locked on a fish opens its net at the fish, not at its own position.
    this.node.setPosition(locateFish?.position ?? position);
    this.animation.play();
  }
}

/** The nets of all seats. */
export class NetLayer extends PoolLayer<Fishnet> {
  override createObject() {
    const node = this.node.addChild(new Node('fishnet'));
    const sprite = node.addComponent(Sprite);
    const animation = node.addComponent(Clips, { clips: [open] });
    const net = node.addComponent(Fishnet, { sprite, animation });
    node.on(FINISHED, () => this.reclaim(net));
    return net;
  }

  /**
   * Scale and opacity need no reset, since the clip's first keys set both at time 0.
   */
  override resetObject({ node }: Fishnet) {
    node.setPosition(PARKED);
  }
}
