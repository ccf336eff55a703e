import {
  build,
  type Children,
  Component,
  clamp,
  defineEvent,
  EDITING_ENDED,
  type EditBox,
  having,
  Label,
  Layout,
  Toggle,
  ToggleGroup,
} from '#engine';
import { InputBox, Panel, PushButton, type TextButton, TOUCH_SIZE, text } from '#ui';
import { type Choices, textOf } from '../records.ts';

/** Sent by a control when the author has changed it. It bubbles, so a form's node receives it too. */
export const INPUT_CHANGE = defineEvent('input-change');

export const FORM_WIDTH = 320;
export const CONTROL = { width: 210, height: TOUCH_SIZE };

/** A choice among a few numbers, shown side by side. Each is `TOUCH_SIZE` wide. */
export class EditInputCount extends Component {
  counts: number[] = [];
  private toggles: Toggle[] = [];

  override onFilled() {
    const size = { width: TOUCH_SIZE, height: CONTROL.height };
    const row = build(
      <Layout width={TOUCH_SIZE * this.counts.length} height={CONTROL.height} also={having(ToggleGroup)}>
        {this.counts.map((count, index) => (
          <Toggle
            name={`count${count}`}
            {...size}
            isChecked={index === 0}
            click={() => this.node.emitEvent(INPUT_CHANGE)}
          >
            <Panel picture="input" width={size.width - 2} height={56} />
            <Panel name="mark" picture="row-marked" width={size.width - 2} height={56} />
            <Label {...text.count} name="count" string={String(count)} />
          </Toggle>
        ))}
      </Layout>,
    );
    this.toggles = this.node.addChild(row).getComponentsBelow(Toggle);
  }

  get data() {
    return this.counts[this.toggles.findIndex((toggle) => toggle.isChecked)]!;
  }

  set data(count: number) {
    const toggle = this.toggles[this.counts.indexOf(count)];
    if (toggle) toggle.isChecked = true;
  }
}

/** A control that cycles through its choices on each click. */
export class EditInputType<Value> extends Component {
  choices: Choices<Value> = [];
  private value!: Value;
  private button!: TextButton;

  override onFilled() {
    const keep = (button: TextButton) => {
      this.button = button;
    };
    this.node.addChild(build(<PushButton look="plain" {...CONTROL} ref={keep} click={() => this.next()} />));
    this.data = this.choices[0]![0];
  }

  get data() {
    return this.value;
  }

  set data(value: Value) {
    this.value = value;
    this.button.text = textOf(this.choices, value);
  }

  private next() {
    const index = this.choices.findIndex(([value]) => value === this.value);
    this.data = this.choices[(index + 1) % this.choices.length]![0];
    this.node.emitEvent(INPUT_CHANGE);
  }
}

/** A whole number within a range. Other text is replaced by the last valid value, and no text by the minimum. */
export class EditInputValue extends Component {
  range: [min: number, max: number] = [10, 100];
  private value = 0;
  private box?: EditBox;

  override onFilled() {
    const keep = (box: EditBox) => {
      this.box = box;
    };
    const box = this.node.addChild(build(<InputBox {...CONTROL} ref={keep} />));
    this.listen(box, EDITING_ENDED, ({ detail }) => this.take(detail.string));
    this.data = clamp(this.value, ...this.range);
  }

  get data() {
    return this.value;
  }

  set data(value: number) {
    this.value = value;
    if (this.box) this.box.string = String(value);
  }

  private take(typed: string) {
    const isNumber = /^\d*$/.test(typed);
    this.data = isNumber ? clamp(Number(typed), ...this.range) : this.value;
    if (isNumber) this.node.emitEvent(INPUT_CHANGE);
  }
}

/** A control with its caption, and the unit of its value. Hide a control's row with `showRow`. */
export const FormRow = ({
  caption,
  unit,
  controlWidth = CONTROL.width,
  children,
}: {
  caption: string;
  unit?: string;
  controlWidth?: number;
  children?: Children;
}) => (
  <node width={FORM_WIDTH} height={CONTROL.height}>
    <Label {...text.body} size={22} string={caption} anchorX={0} x={4 - FORM_WIDTH / 2} fit={100} />
    <node x={(FORM_WIDTH - controlWidth) / 2}>{children}</node>
    {unit && <Label {...text.hint} size={17} string={unit} anchorX={1} x={FORM_WIDTH / 2 - 14} />}
  </node>
);

export function showRow(control: Component, shows: boolean) {
  control.node.parent!.parent!.active = shows;
}

/** Rows, or whole forms, below each other. */
export const FormColumn = ({ children }: { children?: Children }) => (
  <Layout type="column" gapY={4} grows width={FORM_WIDTH}>
    {children}
  </Layout>
);
