/*
 * Lays out a button and, beside it, a masked window whose inner panel `FoldPanel` slides in and
 * out when the button is clicked.
 */
import { Button, type Children, having, Mask, type PropsOf } from '#engine';
import { IconButton } from '../kit/buttons.tsx';
import { Panel } from '../kit/panel.tsx';
import { FoldPanel, SLIDE_DIRECTIONS } from './fold-panel.ts';

const BUTTON_SIZE = 84;

interface FoldOutProps extends PropsOf<FoldPanel> {
  icon: string;
  caption?: string;
  /** The panel's size. */
  width: number;
  height: number;
  children: Children;
}

/** A button with a panel that slides out from behind it. The node has the button's size. */
export function FoldOut({ icon, caption, width, height, children, ref, ...rest }: FoldOutProps) {
  // The default must match the one in `FoldPanel`, which works out its travel from its own
  // `direction`.
  const [right, up] = SLIDE_DIRECTIONS[rest.direction ?? 'left'];
  // A closed panel starts one full size back towards the button, outside the mask: opening left at
  // width 300, it sits at x = 300 and slides to 0.
  const hidden = rest.isOpenStatus ? 0 : 1;
  return (
    <FoldPanel
      {...rest}
      width={BUTTON_SIZE}
      height={BUTTON_SIZE}
      ref={(it) => {
        // The paths follow the node names below. `onLoad` reads both fields, and the caller's
        // `ref` runs after they are set.
        it.menuPanel = it.node.find('window/panel')!;
        it.clickBtn = it.node.find('button', Button)!;
        ref?.(it);
      }}
    >
      <node
        name="window"
        width={width}
        height={height}
        x={(right * (BUTTON_SIZE + width)) / 2}
        y={(up * (BUTTON_SIZE + height)) / 2}
        also={having(Mask)}
      >
        <Panel
          name="panel"
          picture="purse"
          width={width}
          height={height}
          x={-right * width * hidden}
          y={-up * height * hidden}
        >
          {children}
        </Panel>
      </node>
      <IconButton name="button" icon={icon} caption={caption} round />
    </FoldPanel>
  );
}
