import { type Children, Label, type Node, Sprite } from '#engine';
import { SeaWindow, type SeaWindowProps } from '#src/room/art/sea-window.tsx';
import { colors, Panel, text } from '#ui';
import { isOpen, isShown, type ModeName } from './modes.ts';

interface ModeCardProps extends SeaWindowProps {
  mode: ModeName;
  title: string;
  /** What the card says while its mode is closed. */
  closedText?: string;
  ref: (it: Node) => void;
  click: () => void;
  children?: Children;
}

/** A game mode's card. If the mode is unavailable to this player, only its space is kept. */
export const ModeCard = ({ mode, title, closedText = '维护中', children, ...rest }: ModeCardProps) => {
  const { width, height, ref } = rest;
  if (!isShown(mode)) return <node ref={ref} active={false} />;
  const size = Math.min(54, width / 7, height / 4.6);
  return (
    <SeaWindow {...rest}>
      {children}
      <Label
        {...text.title}
        string={title}
        size={size}
        color={colors.gold}
        outline={{ color: colors.brown, width: size / 6 }}
        y={size - height / 2}
      />
      {!isOpen(mode) && (
        <Panel name="modelClose" picture="toast" width={196} height={52} y={18}>
          <Sprite picture="icon-lock" width={34} height={34} x={-66} />
          <Label {...text.heading} string={closedText} x={18} fit={126} />
        </Panel>
      )}
    </SeaWindow>
  );
};
