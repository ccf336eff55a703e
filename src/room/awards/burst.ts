import { Component, easings, mix, Node, type Point, Sprite, world } from '#engine';

/** The appearance of a burst. */
export interface BurstLook {
  /** The pieces cycle through these pictures. */
  pictures: readonly string[];
  count: number;
  /** The size of the pieces, and how far the fastest ones fly. */
  size: number;
  reach: number;
  /** The colour of the flash behind them. */
  light: number;
  /** For bursts that show by the dozen: the flash is not blended additively, which would cost two draw calls each. */
  isFrequent?: boolean;
}

const SECONDS = 1;
/** The flash is over before the pieces are. */
const FLASH_SECONDS = 0.35;
/** How far the pieces fall during the burst. */
const FALL = 260;

interface Piece {
  node: Node;
  target: Point;
  turn: number;
}

/** A flash with pieces that fly apart, fall and fade. */
export class Burst extends Component {
  look!: BurstLook;
  private pieces: Piece[] = [];
  private flash!: Node;
  private ring!: Node;
  private time = SECONDS;
  private done?: (() => void) | undefined;

  override onLoad() {
    const { node, look } = this;
    const { pictures, count, size, light } = look;
    const add = (picture: string, width: number) => {
      const part = node.addChild(new Node('part')).setSize(width, width);
      part.addComponent(Sprite, { picture });
      return part;
    };
    this.flash = add('halo', look.reach * 2);
    this.ring = add('ring', look.reach * 1.6);
    for (const part of [this.flash, this.ring]) {
      part.color = light;
      if (!look.isFrequent) part.view.blendMode = 'add';
    }
    for (let i = 0; i < count; i++) {
      const piece = add(pictures[i % pictures.length]!, size * (0.7 + world.random() * 0.6));
      this.pieces.push({ node: piece, target: { x: 0, y: 0 }, turn: 0 });
    }
    node.active = false;
  }

  /** Plays the burst at a point, restarting it if it is still running. */
  play({ x, y }: Point, done?: () => void) {
    const { node, pieces, look } = this;
    node.setPosition(x, y);
    node.active = true;
    this.time = 0;
    this.done = done;
    for (const [index, piece] of pieces.entries()) {
      const angle = ((index + world.random()) / pieces.length) * Math.PI * 2;
      const reach = look.reach * (0.35 + world.random() * 0.65);
      piece.target = { x: Math.cos(angle) * reach, y: Math.sin(angle) * reach + FALL * 0.3 };
      piece.turn = (world.random() - 0.5) * 900;
    }
    this.show();
  }

  override update(seconds: number) {
    this.time += seconds;
    this.show();
    if (this.time < SECONDS) return;
    this.node.active = false;
    this.done?.();
  }

  private show() {
    const share = Math.min(1, this.time / SECONDS);
    const way = easings.quint.out(share);
    const fall = FALL * share * share;
    const fade = 255 * Math.min(1, (1 - share) * 3);
    for (const { node, target, turn } of this.pieces) {
      node.setPosition(target.x * way, target.y * way - fall);
      node.rotation = turn * way;
      node.opacity = fade;
    }
    const light = Math.min(1, this.time / FLASH_SECONDS);
    this.flash.scale = mix(0.5, 1.2, easings.quad.out(light));
    this.flash.opacity = 255 * (1 - light);
    this.ring.scale = mix(0.2, 1.3, easings.cubic.out(light));
    this.ring.opacity = 200 * (1 - light);
  }
}
