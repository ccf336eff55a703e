import type { Button, PropsOf } from '#engine';
import { IconButton } from '#ui';

/** Sits on the upper rim of an event's full-size frame, beside the close button. */
export const RuleButton = (props: PropsOf<Button>) => (
  <IconButton name="rule" icon="icon-help" round width={64} height={64} x={500} y={316} {...props} />
);
