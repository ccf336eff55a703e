import { type Children, Label, type Node, type NodeProps } from '#engine';
import { text } from '../theme.ts';
import { CloseButton } from './buttons.tsx';
import { Panel } from './panel.tsx';
import { TabBar } from './tabs.tsx';

export interface PopupFrameProps extends NodeProps {
  width: number;
  height: number;
  title?: string;
  /** Names of pages, in a bar under the title. */
  tabs?: string[];
  onTab?: (index: number) => void;
  /** False for a popup that only its own buttons close. */
  closable?: boolean;
  ref?: (it: Node) => void;
  children?: Children;
}

/** The frame of a popup: a panel with the title on a plate and a button that closes it. Its middle is the origin. */
export const PopupFrame = ({ title, tabs, onTab, closable = true, children, ...rest }: PopupFrameProps) => (
  <node {...rest}>
    <Panel picture="popup" width={rest.width} height={rest.height} />
    {title && (
      <Panel
        name="plate"
        picture="popup-title"
        width={Math.min(rest.width - 120, 380)}
        height={84}
        y={rest.height / 2 - 6}
      >
        <Label name="title" {...text.title} string={title} y={4} fit={280} />
      </Panel>
    )}
    {tabs && <TabBar tabs={tabs} change={onTab} y={rest.height / 2 - 88} width={rest.width - 80} />}
    {children}
    {closable && <CloseButton x={rest.width / 2 - 18} y={rest.height / 2 - 18} />}
  </node>
);
