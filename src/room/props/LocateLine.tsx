import {
  Component,
  easings,
  fadeIn,
  forever,
  type Node,
  type Point,
  radiansToDegrees,
  rotateBy,
  Sprite,
  scaleTo,
  screen,
  stage,
  together,
} from '#engine';
import type { Fish } from '../fish/fish.ts';

/** How far before the target's middle the line ends. */
const GAP = 40;
/** A fixed number of plain sprites, since a tiled picture would cost draw calls for every line. */
const ARROWS = 7;
/** How many times per second an arrow advances by one place. */
const ARROW_RATE = 2.5;

/** The beam from a cannon to the fish that it has locked on, and the crosshairs on that fish. */
export class LocateLine extends Component {
  content!: Node;
  targetNode!: Node;
  lineSprite!: Sprite;
  arrows!: Node;
  beamColor = 0xffffff;
  /** The fish that was shown last. */
  fish: Fish | undefined;

  override onLoad() {
    this.lineSprite.node.color = this.beamColor;
    this.targetNode.children[0]!.run(forever(rotateBy(3, 360)));
    this.locateFish(undefined);
  }

  /** Points at a fish, or hides without one. */
  locateFish(fish: Fish | undefined) {
    // Targets change several times a second, and deactivating a node would rebuild the room's batches.
    this.content.opacity = fish ? 255 : 0;
    if (fish) this.updateLine(fish.position);
    if (fish && fish !== this.fish) this.animTarget();
    this.fish = fish;
  }

  updateLine({ x, y }: Point) {
    const [dx, dy] = [x - this.node.x, y - this.node.y];
    const line = this.lineSprite.node;
    this.targetNode.setPosition(dx, dy);
    line.rotation = this.arrows.rotation = -radiansToDegrees(Math.atan2(dy, dx));
    line.width = Math.max(0, Math.hypot(dx, dy) - GAP);
    const travelled = (stage.time * ARROW_RATE) % 1;
    this.arrows.children.forEach((arrow, index) => {
      arrow.x = ((index + travelled) / ARROWS) * line.width;
    });
  }

  /** Shrinks the crosshairs onto the fish. */
  animTarget() {
    const { targetNode } = this;
    targetNode.stopActions();
    targetNode.scale = 8;
    // At first it covers most of the screen, so it stays faint until it is small.
    targetNode.opacity = 0;
    targetNode.run(together(scaleTo(0.3, 1, easings.sine.out), fadeIn(0.3, easings.quad.in)));
  }
}

export default screen(LocateLine, (_, part) => (
  <node>
    <node ref={part.content}>
      <Sprite ref={part.lineSprite} picture="lock-beam" anchorX={0} width={1} height={36} />
      <node ref={part.arrows}>
        {Array.from({ length: ARROWS }, () => (
          <Sprite picture="lock-arrow" width={26} height={32} />
        ))}
      </node>
      <node ref={part.targetNode}>
        <Sprite picture="lock-ring" width={176} height={176} />
      </node>
    </node>
  </node>
));
