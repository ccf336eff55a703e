import type { Button, PropsOf } from '#engine';
import { HelpButton } from '#ui';

/** Sits on the upper rim of an event's full-size frame, beside the close button. */
export const RuleButton = (props: PropsOf<Button>) => <HelpButton name="rule" x={500} y={316} {...props} />;
