import { screen } from '#engine';
import { TOUCH_SIZE } from '#ui';
import { EditInputCount, EditInputValue, FormColumn, FormRow } from '../forms/controls.tsx';
import { EditDataView } from '../forms/data-view.ts';

export interface PathSettings {
  /** The number of control points. */
  count: number;
  speed: number;
  /** Where the fish stops, in percent of the path. */
  stayRate: number;
  /** How long it stops, in milliseconds. */
  stayTime: number;
}

/** The form of one path. */
export class EditPathInfo extends EditDataView<PathSettings> {}

export default screen(EditPathInfo, (form) => (
  <FormColumn>
    <FormRow caption="点数" controlWidth={4 * TOUCH_SIZE}>
      <EditInputCount counts={[3, 5, 7, 9]} ref={form.bound('count')} />
    </FormRow>
    <FormRow caption="速度" unit="/秒">
      <EditInputValue range={[10, 1000]} data={120} ref={form.bound('speed')} />
    </FormRow>
    <FormRow caption="停留位置" unit="%">
      <EditInputValue range={[0, 100]} ref={form.bound('stayRate')} />
    </FormRow>
    <FormRow caption="停留时间" unit="毫秒">
      <EditInputValue range={[0, 9_999_999]} ref={form.bound('stayTime')} />
    </FormRow>
  </FormColumn>
));
