import { type Children, Label, type Node, type NodeProps } from '#engine';
import { text } from '../theme.ts';
import { CloseButton } from './buttons.tsx';
import { Panel } from './panel.tsx';
import { TabBar } from './tabs.tsx';

export interface PopupFrameProps extends NodeProps {
  width: number;
  height: number;
  title?: string;
  /** Names of pages, in a bar along the upper edge. */
  tabs?: string[];
  /** Runs when another page has been chosen. */
  onTab?: (index: number) => void;
  /** False for a popup that only its own buttons close. */
  closable?: boolean;
  ref?: (it: Node) => void;
  children?: Children;
}

/**
 * The frame of a popup: a panel with the title on a plate, and a button that closes it. Its middle is the origin; the
 * frame takes 30 units at each edge, the plate 20 more at the top, and the tabs 70.
 */
export function PopupFrame({ title, tabs, onTab, closable = true, children, ...rest }: PopupFrameProps) {
  const { width, height } = rest;
  const top = height / 2;
  return (
    <node {...rest}>
      <Panel picture="shade" width={width + 70} height={height + 70} y={-12} opacity={190} />
      <Panel picture="popup" width={width} height={height} />
      {tabs && <TabBar tabs={tabs} change={onTab} width={width - 90} y={top - 82} />}
      {children}
      {title !== undefined && (
        <Panel name="plate" picture="popup-title" width={Math.min(420, width - 130)} height={92} y={top - 8}>
          <Label name="title" {...text.title} string={title} y={7} fit={Math.min(420, width - 130) - 120} />
        </Panel>
      )}
      {closable && <CloseButton x={width / 2 - 16} y={top - 16} />}
    </node>
  );
}
