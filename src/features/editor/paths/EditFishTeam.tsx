/*
 * Edits a group's size together with one spacing value. Rows for both spacings are built, but each
 * stays unbound until init picks the one that fits the group.
 */
import { screen } from '#engine';
import {
  CONTROL,
  EditInputCount,
  EditInputValue,
  FORM_WIDTH,
  FormColumn,
  FormRow,
  showRow,
} from '../forms/controls.tsx';
import { EditDataView } from '../forms/data-view.ts';

/** The form of a group: its size, and a queue's `delay` in milliseconds or a formation's `range`. */
export class EditFishTeam extends EditDataView<{ count: number; delay?: number; range?: number }> {
  fishDelay!: EditInputValue;
  fishRange!: EditInputValue;

  /**
   * Binding just one control leaves the other key out of the data. EditPathInfoPop relies on this:
   * without a range it previews a row, and without a delay it stores offsets.
   */
  init(type: 'queue' | 'border') {
    const isQueue = type === 'queue';
    showRow(this.fishDelay, isQueue);
    showRow(this.fishRange, !isQueue);
    if (isQueue) this.bindView('delay', this.fishDelay);
    else this.bindView('range', this.fishRange);
  }
}

export default screen(EditFishTeam, (form, part) => (
  <FormColumn>
    <FormRow caption="数量" />
    <EditInputCount
      counts={[2, 3, 4, 5, 6]}
      ref={form.bound('count')}
      width={FORM_WIDTH}
      height={CONTROL.height}
    />
    <FormRow caption="间隔" unit="毫秒">
      <EditInputValue range={[10, 10_000]} data={1200} ref={part.fishDelay} />
    </FormRow>
    <FormRow caption="半径">
      <EditInputValue range={[10, 1000]} data={120} ref={part.fishRange} />
    </FormRow>
  </FormColumn>
));
