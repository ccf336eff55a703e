import { type Children, Label, type Node, type NodeProps, Sprite } from '#engine';
import { text } from '../theme.ts';
import { CloseButton } from './buttons.tsx';
import { Panel } from './panel.tsx';
import { TabBar } from './tabs.tsx';

export interface PopupFrameProps extends NodeProps {
  width: number;
  height: number;
  title?: string;
  /** A feature's own colours: the pictures "popup-<skin>" and "popup-title-<skin>", without the corals. */
  skin?: string;
  /** Tab titles, shown in a bar along the top edge. */
  tabs?: string[];
  /** Runs when another tab is selected. */
  onTab?: (index: number) => void;
  /** False hides the close button. */
  closable?: boolean;
  /** Replaces the close button's default action. */
  onClose?: () => void;
  ref?: (it: Node) => void;
  children?: Children;
}

/** The inset of the panel's background from its edges. */
const EDGE = 27;

/** Faint corals in a lower corner of a popup's background. */
function Reef({ side, width, height }: { side: 1 | -1; width: number; height: number }) {
  const scale = Math.min(1, width / 560, height / 360);
  return (
    <Sprite
      picture="popup-reef"
      width={220}
      height={150}
      anchorX={0}
      anchorY={0}
      x={side * (width / 2 - EDGE)}
      y={EDGE - height / 2}
      scaleX={-side * scale}
      scaleY={scale}
    />
  );
}

/**
 * A popup's frame: a panel with a title plate and a close button. Its origin is its centre. The frame takes 30 units at
 * each edge, the plate 20 more at the top, and the tabs 70.
 */
export function PopupFrame({
  title,
  skin,
  tabs,
  onTab,
  closable = true,
  onClose,
  children,
  ...rest
}: PopupFrameProps) {
  const { width, height } = rest;
  const top = height / 2;
  const suffix = skin ? `-${skin}` : '';
  return (
    <node {...rest}>
      <Panel picture="shade" width={width + 70} height={height + 70} y={-12} opacity={190} />
      <Panel picture={`popup${suffix}`} width={width} height={height} />
      <Sprite
        picture="halo"
        width={width * 0.94}
        height={height * 0.8}
        y={height * 0.08}
        color={skin ? 0xffffff : 0x4fb4ff}
        opacity={skin ? 36 : 90}
      />
      {!skin && <Reef side={-1} width={width} height={height} />}
      {!skin && <Reef side={1} width={width} height={height} />}
      {tabs && <TabBar tabs={tabs} change={onTab} width={width - 90} y={top - 82} />}
      {children}
      {title !== undefined && (
        <Panel
          name="plate"
          picture={`popup-title${suffix}`}
          width={Math.min(420, width - 130)}
          height={92}
          y={top - 8}
        >
          <Label name="title" {...text.title} string={title} y={7} fit={Math.min(420, width - 130) - 120} />
        </Panel>
      )}
      {closable && <CloseButton click={onClose} x={width / 2 - 16} y={top - 16} />}
    </node>
  );
}
