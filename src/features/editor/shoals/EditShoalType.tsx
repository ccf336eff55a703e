/*
 * Edits a `StreamShape` through up to three inputs. Setting `data` stores the shape, shows the
 * rows for its type and fills them. Reading `data` merges the inputs into the stored shape, so the
 * type and the other fields without a row survive the round trip.
 */
import { Component, screen } from '#engine';
import type { StreamShape } from '../canvas/generators.ts';
import { EditInputType, EditInputValue, FormColumn, FormRow, showRow } from '../forms/controls.tsx';

/** The shapes of new streams. */
export const FIRST_SHAPES = {
  line: { type: 'line', offset: 100, double: true },
  sine: { type: 'sine', offset: 0, rounds: 4 },
  round: { type: 'round', offset: -500, rounds: 1, radius: 200 },
} satisfies Record<StreamShape['type'], StreamShape>;

/** The form of a stream's shape. It shows the rows that the shape has. */
export class EditShoalType extends Component {
  pathDouble!: EditInputType<boolean>;
  pathRounds!: EditInputValue;
  pathRadius!: EditInputValue;
  /**
   * Supplies the type and the fields that have no input, such as the offset of a sine. The initial
   * line lets `data` be read before a shape is set.
   */
  private shape: StreamShape = FIRST_SHAPES.line;

  get data(): StreamShape {
    const { shape } = this;
    const [double, rounds, radius] = [this.pathDouble.data, this.pathRounds.data, this.pathRadius.data];
    // A single line runs in the centre, so its offset becomes 0: the first line shape, with offset
    // 100, gives 100 when doubled and 0 when not. The stored shape keeps its 100, so switching
    // back restores it.
    if (shape.type === 'line') return { ...shape, double, offset: double ? shape.offset : 0 };
    return shape.type === 'sine' ? { ...shape, rounds } : { ...shape, rounds, radius };
  }

  set data(shape: StreamShape) {
    this.shape = shape;
    showRow(this.pathDouble, shape.type === 'line');
    showRow(this.pathRounds, shape.type !== 'line');
    showRow(this.pathRadius, shape.type === 'round');
    // Only the inputs of the shape's own type are filled. Hidden ones keep old values, which the
    // getter leaves out.
    if (shape.type === 'line') this.pathDouble.data = shape.double;
    else this.pathRounds.data = shape.rounds;
    if (shape.type === 'round') this.pathRadius.data = shape.radius;
  }
}

/**
 * Fixes the type argument, so the choices below take `true` and `false` as their values.
 */
const FlagInput = EditInputType<boolean>;

export default screen(EditShoalType, (_form, part) => (
  <FormColumn>
    <FormRow caption="排列">
      <FlagInput
        choices={[
          [true, '上下对称'],
          [false, '单一居中'],
        ]}
        ref={part.pathDouble}
      />
    </FormRow>
    <FormRow caption="圈数">
      <EditInputValue range={[1, 100]} ref={part.pathRounds} />
    </FormRow>
    <FormRow caption="半径">
      <EditInputValue range={[20, 2000]} ref={part.pathRadius} />
    </FormRow>
  </FormColumn>
));
