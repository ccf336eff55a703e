/*
 * Lays four stretched halos along the screen's edges and pulses them together through their shared
 * parent.
 */
import { fadeTo, forever, type Node, Sprite, screen, stage } from '#engine';
import { Banner } from './banner.ts';

/** Flashes the edges of the screen red. */
export class AnimWarning extends Banner {
  /**
   * Time for four pulses of 0.6 seconds.
   */
  override seconds = 2.4;
  glow!: Node;

  override onLoad() {
    const { width, height } = stage.screenBoundingBox;
    // Matches the four sprites by their order in the tree, so the glow node must keep exactly
    // these children.
    const [top, right, bottom, left] = this.glow.children as [Node, Node, Node, Node];
    for (const [edge, y] of [
      [top, height / 2],
      [bottom, -height / 2],
    ] as const)
      edge.setPosition(0, y).setSize(width * 1.5, 320);
    for (const [edge, x] of [
      [right, width / 2],
      [left, -width / 2],
    ] as const)
      edge.setPosition(x, 0).setSize(360, height * 1.6);
  }

  override enter() {
    this.glow.opacity = 0;
    this.glow.run(forever(fadeTo(0.3, 255), fadeTo(0.3, 40)));
  }
}

export default screen(AnimWarning, (_, part) => (
  <node>
    <node ref={part.glow}>
      {[0, 1, 2, 3].map(() => (
        <Sprite picture="halo" color={0xff1f1f} />
      ))}
    </node>
  </node>
));
