import { screen } from '#engine';
import { EditInputValue, FormColumn, FormRow } from '../forms/controls.tsx';
import { EditDataView } from '../forms/data-view.ts';
import type { StreamEmit } from './streams.ts';

/** The form of a stream's speed and of the time between its fish. */
export class EditShoalEmit extends EditDataView<StreamEmit> {}

export default screen(EditShoalEmit, (form) => (
  <FormColumn>
    <FormRow caption="速度" unit="/秒">
      <EditInputValue range={[10, 10_000]} data={120} ref={form.bound('velocity')} />
    </FormRow>
    <FormRow caption="间隔" unit="毫秒">
      <EditInputValue range={[10, 100_000]} data={1000} ref={form.bound('interval')} />
    </FormRow>
  </FormColumn>
));
