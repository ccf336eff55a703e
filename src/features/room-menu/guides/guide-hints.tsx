import {
  build,
  Component,
  delay,
  easings,
  fadeIn,
  forever,
  Label,
  moveBy,
  type Node,
  type NodeProps,
  removeSelf,
  Sprite,
  sequence,
} from '#engine';
import { HandTap } from '#src/ui/guides/hand-tap.tsx';
import { colors, Panel, text as styles } from '#ui';
import SpeakPopScreen from './GuideSpeakPop.tsx';
import TextTipsScreen, { GuideTextTips } from './GuideTextTips.tsx';

const bob = forever(moveBy(0.4, 0, -16, easings.sine.inOut), moveBy(0.4, 0, 16, easings.sine.inOut));

/** Points down. */
const Arrow = (props: NodeProps) => (
  <node name="GuideArrow" {...props}>
    <Sprite picture="guide-arrow" width={62} height={76} y={4} nodeRef={(node) => node.run(bob)} />
  </node>
);

/**
 * Draws hints, none of which takes touches. Each method returns the new node, which lies on `parent` (by default the
 * menu's node) at a point of that node's space. With `seconds` above 0 the hint removes itself after that time.
 */
export class GuideHints extends Component {
  /** A hand that taps on the point. */
  showTap(x: number, y: number, parent?: Node) {
    return this.show(build(<HandTap name="GuideTap" color={colors.gold} x={x} y={y} />), 0, parent);
  }

  /** An arrow that points down at an angle of 90, and left at 180. */
  showArrow(x: number, y: number, angle: number, seconds = 0, parent?: Node) {
    return this.show(build(<Arrow x={x} y={y} rotation={angle - 90} />), seconds, parent);
  }

  showTips(x: number, y: number, text: string, seconds = 0, parent?: Node) {
    const node = this.show(TextTipsScreen.create(), seconds, parent);
    node.getComponent(GuideTextTips)?.showTips(text, x, y);
    return node;
  }

  /** An empty speech bubble, to be filled through its `GuideSpeakPop`. */
  showSpeakPop(x: number, y: number, seconds = 0, parent?: Node) {
    return this.show(SpeakPopScreen.create({ x, y }), seconds, parent);
  }

  /** An arrow that points down, under a text. */
  showArrowTips(x: number, y: number, text: string, seconds = 0, parent?: Node) {
    const node = build(
      <node name="GuideArrowTips" x={x} y={y}>
        <Arrow />
        <Panel name="bg" picture="menu-tray" y={66}>
          <Label {...styles.body} name="label" string={text} fit={520} />
        </Panel>
      </node>,
    );
    const { width, height } = node.find('bg/label')!;
    node.find('bg')!.setSize(width + 56, height + 36).y += height / 2;
    return this.show(node, seconds, parent);
  }

  private show(node: Node, seconds: number, parent = this.node) {
    parent.addChild(node);
    node.opacity = 0;
    node.run(fadeIn(0.2));
    if (seconds > 0) node.run(sequence(delay(seconds), removeSelf()));
    return node;
  }
}
