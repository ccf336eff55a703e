import {
  type Children,
  Component,
  having,
  Label,
  Layout,
  Mask,
  type Node,
  RESIZE,
  Shape,
  Sprite,
  stage,
} from '#engine';
import { PATH_FIELD } from '#src/room/paths/shapes.ts';
import {
  CloseButton,
  colors,
  Panel,
  PushButton,
  type PushButtonProps,
  SeaBackdrop,
  TOUCH_SIZE,
  text,
} from '#ui';
import { EditFishLayer } from './fish-layer.ts';
import { EditPathPoints } from './path-points.tsx';

const FIELD_SCALE = 0.472;
const GRID = 100;

function drawGrid(paper: Shape) {
  const { x, y, width, height } = paper.node.box;
  paper.rect(paper.node.box, 0xe4f1fa);
  for (let at = -1000; at <= 1000; at += GRID) {
    const color = at ? 0xc9dfee : 0x9dbfd8;
    paper.rect({ x: at - 1.5, y, width: 3, height }, color).rect({ x, y: at - 1.5, width, height: 3 }, color);
  }
}

/** The part of the field that a player with a window like this one sees. Fish show only there. */
class PlayerView extends Component {
  override onLoad() {
    const resize = () => this.node.setSize(stage.screenBoundingBox.width, stage.screenBoundingBox.height);
    this.listen(stage.root, RESIZE, resize);
    resize();
  }
}

interface WorkbenchProps {
  /** The setters of the popup's fields. */
  part: {
    title: (it: Label) => void;
    hint: (it: Label) => void;
    preview: (it: EditFishLayer) => void;
    pathPoints: (it: EditPathPoints) => void;
    tools: (it: Node) => void;
  };
  children?: Children;
}

/** The whole screen: a column of tools, and the fish field with the preview under the canvas. */
export const Workbench = ({ part, children }: WorkbenchProps) => (
  <node fill>
    <SeaBackdrop />
    <Panel picture="well" x={-466} width={340} height={708} />
    <Label {...text.heading} ref={part.title} size={28} x={-466} y={320} fit={310} />
    <Layout
      nodeRef={part.tools}
      type="column"
      gapY={4}
      alignY="top"
      x={-466}
      y={-30}
      width={320}
      height={640}
    >
      {children}
    </Layout>
    <Label {...text.count} ref={part.hint} size={20} anchorX={0} x={-280} y={322} fit={820} />
    <Mask {...PATH_FIELD} scale={FIELD_SCALE} x={172} y={-34}>
      <Shape {...PATH_FIELD} plan={drawGrid} />
      <PlayerView also={having(Mask)}>
        <Sprite picture="white" color={0x3fb6ee} opacity={130} fill />
        <Label string="玩家画面" size={36} bold color={colors.ink} opacity={150} left={16} top={10} />
        <EditFishLayer ref={part.preview} />
      </PlayerView>
      <EditPathPoints {...PATH_FIELD} ref={part.pathPoints} />
    </Mask>
    <CloseButton x={596} y={322} />
  </node>
);

/** Buttons side by side, across the column of tools. */
export const ToolButtons = ({ buttons }: { buttons: PushButtonProps[] }) => (
  <Layout gapX={4} width={320} height={TOUCH_SIZE}>
    {buttons.map((button) => (
      <PushButton look="plain" width={320 / buttons.length - 4} height={TOUCH_SIZE} {...button} />
    ))}
  </Layout>
);
