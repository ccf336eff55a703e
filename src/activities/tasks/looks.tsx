import { forever, type NodeProps, rotateBy, Sprite } from '#engine';
import { colors, text } from '#ui';

/** Texts on the purple and on the red plates. */
export const onPurple = { ...text.count, outline: { color: 0x2a0e66, width: 5 } };
export const onRed = { ...text.count, outline: { color: 0x66081c, width: 5 } };

/** Turning rays behind something that can be claimed or is chosen. */
export const Glow = ({ size, ...rest }: NodeProps & { size: number }) => (
  <Sprite
    picture="rays"
    width={size}
    height={size}
    color={colors.gold}
    {...rest}
    ref={({ node }) => node.run(forever(rotateBy(8, 360)))}
  />
);
