import type { Button, Children, NodeProps } from '#engine';
import { TOUCH_SIZE } from '../theme.ts';
import { IconButton } from './buttons.tsx';

interface StepperProps extends NodeProps {
  /** The width that the children have between the two buttons. */
  gap: number;
  onStep: (step: -1 | 1) => void;
  minusRef?: (it: Button) => void;
  children?: Children;
}

/** A minus and a plus button, called "minus" and "plus", on either side of what shows a quantity. */
export function Stepper({ gap, onStep, minusRef, children, ...rest }: StepperProps) {
  const x = (gap + TOUCH_SIZE) / 2;
  const size = { width: TOUCH_SIZE, height: TOUCH_SIZE };
  return (
    <node name="Stepper" {...rest}>
      {children}
      <IconButton name="minus" icon="minus" ref={minusRef} {...size} x={-x} click={() => onStep(-1)} />
      <IconButton name="plus" icon="plus" {...size} x={x} click={() => onStep(1)} />
    </node>
  );
}
