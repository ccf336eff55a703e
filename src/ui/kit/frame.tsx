import { type Children, Label, type Node, type NodeProps, Sprite } from '#engine';
import { text } from '../theme.ts';
import { CloseButton } from './buttons.tsx';
import { Panel } from './panel.tsx';
import { TabBar } from './tabs.tsx';

export interface PopupFrameProps extends NodeProps {
  width: number;
  height: number;
  title?: string;
  /** Receives the title's label, for a title that changes. */
  titleRef?: (it: Label) => void;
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

/** The shadow that a frame casts on the screen. */
export const FrameShadow = () => (
  <Panel picture="shade" left={-35} right={-35} top={-23} bottom={-47} opacity={190} />
);

/** Faint corals in a lower corner of a popup's background. */
function Reef({ side, width, height }: { side: 1 | -1; width: number; height: number }) {
  const scale = Math.min(1, width / 560, height / 360);
  return (
    <Sprite
      picture="popup-reef"
      width={220}
      height={150}
      anchorX={0}
      x={side * (width / 2 - EDGE)}
      bottom={EDGE}
      scaleX={-side * scale}
      scaleY={scale}
    />
  );
}

/**
 * A popup's frame: a panel with a title plate and a close button. Its origin is its centre. The frame takes 30 units at
 * each edge, the plate 20 more at the top, and the tabs 70. Its parts, except for the tabs, follow a change of its height.
 */
export function PopupFrame({
  title,
  titleRef,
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
      <FrameShadow />
      <Panel picture={`popup${suffix}`} fill />
      <Sprite
        picture="halo"
        width={width * 0.94}
        top={height * 0.02}
        bottom={height * 0.18}
        color={skin ? 0xffffff : 0x4fb4ff}
        opacity={skin ? 36 : 90}
      />
      {!skin && <Reef side={-1} width={width} height={height} />}
      {!skin && <Reef side={1} width={width} height={height} />}
      {tabs && <TabBar tabs={tabs} change={onTab} width={width - 90} y={top - 82} />}
      {children}
      {(title !== undefined || titleRef) && (
        <Panel
          name="plate"
          picture={`popup-title${suffix}`}
          width={Math.min(420, width - 130)}
          height={92}
          top={-38}
        >
          <Label
            {...text.title}
            name="title"
            ref={titleRef}
            string={title}
            y={7}
            fit={Math.min(420, width - 130) - 120}
          />
        </Panel>
      )}
      {closable && <CloseButton click={onClose} x={width / 2 - 16} top={-22} />}
    </node>
  );
}
