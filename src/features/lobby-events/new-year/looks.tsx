import { having, type NodeProps, Sprite } from '#engine';
import { Sway, text } from '#ui';

/** Text on the event's red background. */
export const festiveText = { ...text.count, color: 0xfff1cf, outline: { color: 0x5e0619, width: 5 } };

/** A lantern that swings from its node's position. */
export const Lantern = ({ size, ...rest }: NodeProps & { size: number }) => (
  <Sprite
    picture="new-year-lantern"
    width={size}
    height={size}
    anchorY={1}
    also={having(Sway, { turn: 6, seconds: 3 })}
    {...rest}
  />
);
