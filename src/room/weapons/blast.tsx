import {
  build,
  Component,
  delay,
  type Element,
  easings,
  fadeOut,
  moveTo,
  type Point,
  removeSelf,
  rotateBy,
  Sprite,
  scaleTo,
  sequence,
  together,
  world,
} from '#engine';
import { Sound } from '#framework';

export interface BlastLook {
  sound?: string;
  /** The radius of its shock wave. */
  radius: number;
  /** The colour of its flash and its shock wave. */
  light: number;
  /** The effect at its centre. */
  core: 'fireball' | 'mushroom' | 'lightning';
}

/** Seconds until the shock wave has ended, and until the last smoke has gone. */
const BLAST_SECONDS = 0.5;
const SMOKE_SECONDS = 1.4;

/** An explosion: a flash, shock waves and a core. It plays once and then destroys its node. */
export class Blast extends Component {
  look!: BlastLook;

  /** Calls back when the shock wave has ended. */
  play(point: Point, onEnd?: () => void) {
    const { sound, radius, light, core } = this.look;
    this.node.setPosition(point);
    if (sound) Sound.playSound(sound);
    this.glow(
      <Sprite picture="halo" width={radius * 5} height={radius * 5} color={light} opacity={170} />,
    ).run(fadeOut(0.6));
    for (const wait of [0, 0.14]) {
      const wave = this.glow(
        <Sprite picture="blast-wave" width={radius * 2} height={radius * 2} color={light} scale={0} />,
      );
      const fade = fadeOut(BLAST_SECONDS + 0.15, easings.cubic.in);
      wave.run(sequence(delay(wait), together(scaleTo(BLAST_SECONDS, 1, easings.cubic.out), fade)));
    }
    this[core](radius);
    const star = this.glow(
      <Sprite picture="blast-star" width={radius * 1.7} height={radius * 1.7} scale={0.3} />,
    );
    star.run(together(scaleTo(0.12, 1, easings.quad.out), fadeOut(0.3, easings.quad.in)));
    if (onEnd) this.after(BLAST_SECONDS, onEnd);
    this.node.run(sequence(delay(SMOKE_SECONDS), removeSelf()));
  }

  private glow(element: Element) {
    const node = this.node.addChild(build(element));
    node.view.blendMode = 'add';
    return node;
  }

  private fireball(radius: number) {
    for (const [count, reach, size] of [
      [11, 0.6, 0.5],
      [6, 0.3, 0.62],
      [1, 0, 0.8],
    ] as const) {
      for (let i = 0; i < count; i++) {
        const angle = ((i + world.random() * 0.6) / count) * Math.PI * 2;
        this.puff(Math.cos(angle) * reach * radius, Math.sin(angle) * reach * radius, size * radius);
      }
    }
  }

  private mushroom(radius: number) {
    for (const side of [-2, 2, -1, 1]) this.puff(side * radius * 0.17, -radius * 0.06, radius * 0.3);
    for (const step of [0, 1, 2, 3]) this.puff(0, step * radius * 0.14, radius * 0.3);
    for (const side of [-2, 2, -1, 1, 0]) {
      this.puff(
        side * radius * 0.19,
        radius * (0.7 - 0.03 * side * side),
        radius * (0.58 - 0.08 * Math.abs(side)),
      );
    }
  }

  /** A flame that grows and fades as it moves outwards. */
  private puff(x: number, y: number, size: number) {
    const puff = this.node.addChild(
      build(
        <Sprite
          picture="blast-fire"
          width={size * 1.4}
          height={size * 1.4}
          scale={0.2}
          rotation={world.random() * 360}
        />,
      ),
    );
    puff.run(
      together(
        moveTo(0.7, x, y, easings.quint.out),
        scaleTo(0.7, 1, easings.quint.out),
        rotateBy(SMOKE_SECONDS, (world.random() - 0.5) * 120),
        sequence(delay(0.45 + world.random() * 0.2), fadeOut(0.4)),
      ),
    );
  }

  private lightning(radius: number) {
    const count = 10;
    for (let i = 0; i < count; i++) {
      const rotation = ((i + world.random() * 0.6) / count) * 360;
      const bolt = this.glow(
        <Sprite
          picture="blast-bolt"
          width={radius * 0.35}
          height={radius * 1.1}
          anchorY={0}
          rotation={rotation}
          scale={0}
        />,
      );
      bolt.run(sequence(delay((i % 3) * 0.08), scaleTo(0.08, 1), delay(0.2), fadeOut(0.25)));
    }
  }
}

/** The pictures of every blast, for weapons to preload. */
export const BLAST_PICTURES = ['blast-wave', 'blast-star', 'blast-fire', 'blast-bolt'];
