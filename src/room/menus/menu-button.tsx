import { having, Label, type NodeProps, Sprite } from '#engine';
import { BadgeDot, BUTTON_SIZE, IconButton, type IconButtonProps, NotifyBadge, text } from '#ui';

interface MenuButtonProps extends IconButtonProps {
  /** The colour of its round background. */
  tone?: 'blue' | 'gold' | 'red' | 'purple' | 'green';
  /** The badge types that show a red dot on it. */
  badges?: string[];
}

/** The red dot of a menu button. */
export const MenuBadge = ({ types, ...rest }: NodeProps & { types: string[] }) => (
  <BadgeDot x={28} y={28} scale={0.85} also={having(NotifyBadge, { notifyTypes: types })} {...rest} />
);

/** A round button of the room's menu, with a gold rim and a caption. */
export const MenuButton = ({ tone = 'blue', caption, badges, children, ...rest }: MenuButtonProps) => (
  <IconButton width={BUTTON_SIZE} height={BUTTON_SIZE} iconSize={56} {...rest}>
    <Sprite picture={`menu-round-${tone}`} width={78} height={82} y={1} zOrder={-1} />
    {caption && <Label {...text.count} name="caption" string={caption} size={19} y={-32} fit={BUTTON_SIZE} />}
    {children}
    {badges && <MenuBadge types={badges} />}
  </IconButton>
);
