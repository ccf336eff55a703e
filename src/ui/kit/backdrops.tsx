import { build, type Children, Component, having, type Node, type NodeProps, Sprite, world } from '#engine';
import { WidgetFix } from '../behaviours/widget-fix.ts';

/** The size of backgrounds: large enough for the widest and the tallest screens. */
export const BACKDROP_WIDTH = 1600;
const HEIGHT = 960;

/** Oscillates a node around its position and rotation. */
export class Sway extends Component {
  /** The amplitudes: `x` and `y` in units, `turn` in degrees. */
  x = 0;
  y = 0;
  turn = 0;
  /** The period. */
  seconds = 4;
  private time = world.random() * 10;
  private before = { x: 0, y: 0, turn: 0 };

  override update(seconds: number) {
    this.time += seconds;
    const { node, before } = this;
    const phase = (this.time / this.seconds) * Math.PI * 2;
    const now = {
      x: Math.sin(phase) * this.x,
      y: Math.sin(phase * 0.8 + 1) * this.y,
      turn: Math.sin(phase * 0.9 + 2) * this.turn,
    };
    node.setPosition(node.x + now.x - before.x, node.y + now.y - before.y);
    node.rotation += now.turn - before.turn;
    this.before = now;
  }
}

/** Air bubbles that rise through its node's box. */
export class Bubbles extends Component {
  count = 12;
  private bubbles: { node: Node; speed: number; x: number; phase: number }[] = [];

  override onLoad() {
    const { width, height } = this.node;
    // A clone already has its bubbles.
    for (let i = this.bubbles.length; i < this.count; i++) {
      const size = 10 + world.random() ** 2 * 34;
      const node = build(<Sprite picture="air-bubble" width={size} height={size} opacity={200} />);
      node.y = (world.random() - 0.5) * height;
      this.node.addChild(node);
      this.bubbles.push({ node, speed: 30 + size * 1.6, x: (world.random() - 0.5) * width, phase: i });
    }
  }

  override update(seconds: number) {
    const top = this.node.height / 2;
    for (const bubble of this.bubbles) {
      const { node } = bubble;
      node.y += bubble.speed * seconds;
      if (node.y > top) {
        node.y = -top;
        bubble.x = (world.random() - 0.5) * this.node.width;
      }
      node.x = bubble.x + Math.sin(node.y / 50 + bubble.phase) * 10;
    }
  }
}

/** A picture that covers any screen size. Children are positioned from its centre. */
export const Backdrop = ({
  picture,
  children,
  ...rest
}: NodeProps & { picture: string; children: Children }) => (
  <node fill {...rest}>
    <Sprite picture={picture} width={BACKDROP_WIDTH} height={HEIGHT} also={having(WidgetFix)}>
      {children}
    </Sprite>
  </node>
);

/** The deep-sea background of loading screens. It fills its parent. */
export const SeaBackdrop = (props: NodeProps) => (
  <Backdrop picture="floor-9" {...props}>
    <Bubbles width={BACKDROP_WIDTH} height={HEIGHT} />
  </Backdrop>
);
