import type { NodeProps } from '#engine';
import { colors, TurningRays, text } from '#ui';

/** Texts on the purple and on the red plates. */
export const onPurple = { ...text.count, outline: { color: 0x2a0e66, width: 5 } };
export const onRed = { ...text.count, outline: { color: 0x66081c, width: 5 } };

/** Turning rays behind something that can be claimed or is chosen. */
export const Glow = ({ size, ...rest }: NodeProps & { size: number }) => (
  <TurningRays size={size} seconds={8} color={colors.gold} {...rest} />
);
