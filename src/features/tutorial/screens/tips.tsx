/*
 * Both plates are panels that spring from 0.4 of their size to full size when they are created. A
 * caller's props can change their size and place but not this entrance, which is set after them. A
 * bubble's width follows its text: six characters give 6 * 26 + 64 = 220.
 */
import { type Children, easings, having, Label, type Node, type NodeProps, Sprite, scaleTo } from '#engine';
import { Panel, Sway, text } from '#ui';

function popIn(node: Node) {
  node.scale = 0.4;
  node.run(scaleTo(0.3, 1, easings.back.out));
}

/** A floating plate for one line of advice. */
export const TipPlate = (props: NodeProps & { children: Children }) => (
  <Panel
    picture="menu-tray"
    height={84}
    {...props}
    nodeRef={popIn}
    also={having(Sway, { y: 4, seconds: 2 })}
  />
);

/** A short text in a bubble that points up. */
export const TipBubble = ({ string, ...rest }: NodeProps & { string: string }) => (
  <Panel
    name="tipsPop"
    picture="guide-speech"
    width={string.length * 26 + 64}
    height={84}
    {...rest}
    nodeRef={popIn}
  >
    <Label {...text.paper} string={string} size={26} y={3} />
    <Sprite picture="guide-speech-tail" width={48} height={52} rotation={90} x={-50} y={57} />
  </Panel>
);
