/*
 * Collects the two values that a new shoal needs and closes with them as a `ShoalStart`. Both
 * boxes hold text, so `onDone` converts the duration and checks both values first. If a check
 * fails, the popup stays open with the input kept.
 */
import { Component, type EditBox, screen } from '#engine';
import { closePopup, Toast } from '#framework';
import { SHOAL_DURATION, SHOAL_TAIL } from '#src/room/fish/shoals.ts';
import { InputBox, PopupFrame, PushButton } from '#ui';
import { CONTROL, FormColumn, FormRow } from '../forms/controls.tsx';
import { checkName } from '../storage.ts';

export interface ShoalStart {
  name: string;
  /** In milliseconds. */
  duration: number;
}

/** Asks for a new shoal's name and duration. */
export class EditShoalNamePop extends Component {
  declare closeResult: ShoalStart;
  shoalName!: EditBox;
  shoalDuration!: EditBox;

  onDone() {
    const name = this.shoalName.string;
    // An empty box converts to 0 and other unreadable text to NaN. Neither is greater than the
    // tail, so both end in the toast below.
    const duration = Number(this.shoalDuration.string);
    // `checkName` reports its own reason, so nothing more is shown here. It also returns a falsy
    // value when the store can't be read.
    if (!checkName(name, 'shoal')) return;
    // The carrier must cross the field before the shoal's tail begins, so a shorter shoal would never swim.
    if (duration > SHOAL_TAIL * 1000) closePopup<EditShoalNamePop>(this, { name, duration });
    else Toast(`时长必须大于 ${SHOAL_TAIL * 1000} 毫秒`).show();
  }
}

export default screen(EditShoalNamePop, (pop, part) => (
  <PopupFrame title="新建鱼潮" width={560} height={380} scale={0.8}>
    <node y={40}>
      <FormColumn>
        <FormRow caption="名称">
          <InputBox ref={part.shoalName} placeholder="请输入名称" {...CONTROL} />
        </FormRow>
        <FormRow caption="时长" unit="毫秒">
          <InputBox
            ref={part.shoalDuration}
            kind="number"
            maxLength={7}
            string={String(SHOAL_DURATION * 1000)}
            {...CONTROL}
          />
        </FormRow>
      </FormColumn>
    </node>
    <PushButton name="btnClose" text="确定" y={-104} click={() => pop.onDone()} />
  </PopupFrame>
));
