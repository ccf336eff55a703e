import { type Children, having, Label, type Node, type NodeProps, Sprite } from '#engine';
import { NotifyBadge } from '../badges.ts';
import { Sway } from '../kit/backdrops.tsx';
import { IconButton } from '../kit/buttons.tsx';
import { BadgeDot } from '../kit/notes.tsx';

/** The width and height of a menu's button. */
export const BUTTON_SIZE = 84;

export interface MenuLook {
  icon: string;
  caption: string;
  /** The colour of the medallion behind the icon. Without it the icon stands free. */
  color?: number;
}

interface MenuIconProps extends NodeProps {
  look: MenuLook;
  badges: string[];
  children?: Children;
}

/** The picture of a menu's button or fold, with a red point called "RedPoint". */
export function MenuIcon({ look: { icon, caption, color }, badges, children, ...rest }: MenuIconProps) {
  const dress = (node: Node) => {
    const picture = node.find('icon')!;
    node.find('caption', Label)!.size = 20;
    if (color !== undefined) {
      picture.scale = 0.84;
      picture.addComponent(Sway, { turn: 4, y: 1.5, seconds: 3 });
    }
    rest.nodeRef?.(node);
  };
  return (
    <IconButton {...rest} icon={icon} caption={caption} nodeRef={dress}>
      {color !== undefined && [
        <Sprite picture="lobby-plate" width={BUTTON_SIZE} height={BUTTON_SIZE} color={color} zOrder={-2} />,
        <Sprite picture="lobby-rim" width={BUTTON_SIZE} height={BUTTON_SIZE} zOrder={-1} />,
      ]}
      {children}
      <BadgeDot name="RedPoint" x={30} y={30} also={having(NotifyBadge, { notifyTypes: badges })} />
    </IconButton>
  );
}
