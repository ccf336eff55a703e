/*
 * Builds the kit's small form controls from engine components and themed pictures. The remaining
 * props go on to the `EditBox`, `Toggle` or `ProgressBar` at the root, which keeps the control's
 * state and callbacks. Where `width` and `height` come after the spread, they are the resolved
 * values that the inner pictures use too; `Switch` spreads its props last, so a caller's size
 * changes the touch area but not the pictures.
 */
import { EditBox, having, Label, ProgressBar, type PropsOf, Sprite, Toggle } from '#engine';
import { colors, text as styles, TOUCH_SIZE } from '../theme.ts';
import { Panel } from './panel.tsx';

/** A text input with a background. */
export const InputBox = ({ width = 360, height = TOUCH_SIZE, ...rest }: PropsOf<EditBox>) => (
  <EditBox placeholderColor={colors.faint} {...rest} width={width} height={height}>
    <Panel picture="input" width={width} height={height} />
  </EditBox>
);

/** A checkbox with a label. Both respond to taps. */
export function CheckBox({
  text,
  textStyle = styles.hint,
  children,
  ...rest
}: PropsOf<Toggle> & { text?: string; textStyle?: PropsOf<Label> }) {
  // An empty `text` counts as none: the box then gets no label and is `TOUCH_SIZE` wide.
  const { width = text ? 280 : TOUCH_SIZE, height = TOUCH_SIZE } = rest;
  // At the default width of 280, x is 32 - 140 = -108. The label starts at -74 and may take 210
  // units, so it ends at 136, 4 short of the right edge.
  const x = text ? 32 - width / 2 : 0;
  return (
    <Toggle shrinks={false} {...rest} width={width} height={height}>
      <Sprite picture="check" width={44} height={44} x={x} />
      <Sprite name="mark" picture="tick" width={44} height={40} x={x + 4} y={5} />
      {text && <Label {...textStyle} name="text" string={text} anchorX={0} x={x + 34} fit={width - 70} />}
      {children}
    </Toggle>
  );
}

/** Switches something on and off, such as the music. */
export const Switch = (props: PropsOf<Toggle>) => (
  <Toggle shrinks={false} width={104} height={TOUCH_SIZE} {...props}>
    <Sprite picture="toggle" width={96} height={48} />
    <Sprite picture="knob" width={48} height={50} x={-23} />
    <node name="mark">
      <Sprite picture="toggle-on" width={96} height={48} />
      <Sprite picture="knob" width={48} height={50} x={23} />
    </node>
  </Toggle>
);

/**
 * Only an undefined `text` leaves the label out; an empty one still creates its node. The label's
 * size follows the height: 32 * 0.66 rounds to 21.
 */
interface MeterProps extends PropsOf<ProgressBar> {
  /**
   * Completes the picture's name, as in "progress-gold"; green by default.
   */
  look?: 'green' | 'gold';
  /** Its label, such as "3/10". The label's node is called "text". */
  text?: string;
}

/** A styled progress bar: set its `progress`. */
export const Meter = ({ look = 'green', text, width = 300, height = 32, children, ...rest }: MeterProps) => (
  <ProgressBar
    stretches
    {...rest}
    width={width}
    height={height}
    also={having(Sprite, { picture: 'progress', type: 'sliced' })}
  >
    <Panel picture={`progress-${look}`} />
    {text !== undefined && (
      <Label {...styles.count} name="text" string={text} size={Math.round(height * 0.66)} y={1} />
    )}
    {children}
  </ProgressBar>
);
