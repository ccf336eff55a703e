/*
 * Adds its stars once, on loading, and each star then repeats a random wait and a flash by itself,
 * at a new place each time.
 */
import { build, Component, delay, type Node, Sprite, scaleTo, sequence, world } from '#engine';

/** Twinkling stars at random positions in its node's box. */
export class Sparkles extends Component {
  count = 6;

  override onLoad() {
    for (let i = 0; i < this.count; i++) {
      const star = this.node.addChild(build(<Sprite picture="sparkle" width={44} height={44} scale={0} />));
      this.twinkle(star);
    }
  }

  private twinkle(star: Node) {
    const { x, y, width, height } = this.node.box;
    star.setPosition(x + world.random() * width, y + world.random() * height);
    const flash = sequence(
      delay(world.random() * 1.6),
      scaleTo(0.22, 0.5 + world.random() * 0.5),
      scaleTo(0.34, 0),
    );
    // A flash ends at scale 0, so the jump to the next place is not seen. An interrupted flash
    // starts no other.
    star.run(flash, (isFinished) => isFinished && this.twinkle(star));
  }
}
