import { type Button, having, type PropsOf } from '#engine';
import { CornerFix, HelpButton } from '#ui';

/** Sits on the upper rim of an event's full-size frame, beside the close button, and changes sides with it. */
export const RuleButton = (props: PropsOf<Button>) => (
  <HelpButton name="rule" x={500} y={316} also={having(CornerFix, { mirrors: true })} {...props} />
);
