/*
 * Gathers a stream from three forms in one popup: the fish fields of the dialog, the pace and the
 * shape. `init` prepares it for a new stream by setting only the shape, while `editStream` fills
 * all three forms from an existing one. The confirm button runs `onDone`, which reads the forms
 * back and closes the popup with the `Stream` as its result.
 */
import { Component, screen } from '#engine';
import { closePopup } from '#framework';
import type { StreamShape } from '../canvas/generators.ts';
import { FormColumn, INPUT_CHANGE } from '../forms/controls.tsx';
import type { EditFishInfo } from '../forms/EditFishInfo.tsx';
import { FishDialog, InputLine } from '../forms/fish-dialog.tsx';
import type { EditTeamPreview } from '../forms/team-preview.tsx';
import EmitForm, { type EditShoalEmit } from './EditShoalEmit.tsx';
import ShapeForm, { type EditShoalType, FIRST_SHAPES } from './EditShoalType.tsx';
import type { Stream } from './streams.ts';

/** Asks for the fish, the pace and the shape of a new or changed stream. */
export class EditShoalInfoPop extends Component {
  declare closeResult: Stream;
  fishInfo!: EditFishInfo;
  teamPreview!: EditTeamPreview;
  shoalEmit!: EditShoalEmit;
  shoalType!: EditShoalType;

  override onLoad() {
    // The preview follows the fish form's input. While the form yields no kind, no new team is
    // created.
    this.listen(this.fishInfo.node, INPUT_CHANGE, () => {
      if (this.fishInfo.kind) this.teamPreview.createTeam(this.fishInfo.kind, 1);
    });
  }

  init(type: StreamShape['type']) {
    this.shoalType.data = FIRST_SHAPES[type];
  }

  editStream({ info, edit, emit }: Stream) {
    this.fishInfo.fill(info);
    this.shoalType.data = edit;
    this.shoalEmit.data = emit;
  }

  onDone() {
    const info = this.fishInfo.requireInfo();
    if (!info) return;
    // The stream's name is copied from the same info that it carries, so the two agree.
    closePopup<EditShoalInfoPop>(this, {
      name: info.name,
      info,
      edit: this.shoalType.data,
      emit: this.shoalEmit.data,
    });
  }
}

export default screen(EditShoalInfoPop, (pop, part) => (
  <FishDialog title="鱼潮路径" part={part} onDone={() => pop.onDone()}>
    <FormColumn>
      <EmitForm ref={part.shoalEmit} />
      <InputLine />
      <ShapeForm ref={part.shoalType} />
    </FormColumn>
  </FishDialog>
));
