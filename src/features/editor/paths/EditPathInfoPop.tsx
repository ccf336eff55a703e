/*
 * Gathers the subject whose paths are to be edited, and closes with it as the result. A new entry
 * is set up with init and a saved one with editInfo. Confirming runs onDone, which reads the fish
 * form and then either builds a new subject or puts the edited info into the saved one. The popup
 * stays open if a step yields nothing.
 */
import { Component, type EditBox, Label, Layout, type Node, screen } from '#engine';
import { closePopup } from '#framework';
import type { FishGroup } from '#src/room/fish/groups.ts';
import type { KindInfo } from '#src/room/fish/tables.ts';
import { InputBox, text } from '#ui';
import { CONTROL, FORM_WIDTH, FormRow, INPUT_CHANGE } from '../forms/controls.tsx';
import type { EditFishInfo } from '../forms/EditFishInfo.tsx';
import { FishDialog, InputLine } from '../forms/fish-dialog.tsx';
import type { EditTeamPreview } from '../forms/team-preview.tsx';
import type { GroupType, Subject } from '../records.ts';
import { checkName } from '../storage.ts';
import FishTeamForm, { type EditFishTeam } from './EditFishTeam.tsx';

/** Asks for the kind of fish and, for a group, for its name, size and spacing. */
export class EditPathInfoPop extends Component {
  declare closeResult: Subject;
  fishInfo!: EditFishInfo;
  teamPreview!: EditTeamPreview;
  teamForms!: Node;
  teamName!: EditBox;
  fishTeam!: EditFishTeam;
  editNote!: Node;
  private type: GroupType = 'single';
  private saved?: Subject;

  override onLoad() {
    // Changes bubble up from both forms to this node. EditFishInfo.fill sends the same event, so
    // choosing a fish or opening a saved one also draws the preview.
    this.listen(this.node, INPUT_CHANGE, () => this.showTeam());
  }

  init(type: GroupType) {
    this.type = type;
    // A single fish needs no name or spacing, so the team forms stay hidden and neither spacing
    // control is bound.
    if (type === 'single') return;
    this.teamForms.active = true;
    this.fishTeam.init(type);
  }

  /** Opens a saved entry, whose kind and group stay as they are. */
  editInfo(saved: Subject) {
    this.saved = saved;
    this.editNote.active = true;
    this.fishInfo.fill(saved.info);
    this.fishInfo.keepKind();
  }

  onDone() {
    const info = this.fishInfo.requireInfo();
    // The saved type, name and group are kept, and only the fish's info is replaced.
    const subject = info && (this.saved ? { ...this.saved, info } : this.readSubject(info));
    if (subject) closePopup<EditPathInfoPop>(this, subject);
  }

  private readSubject(info: KindInfo): Subject | undefined {
    const { type } = this;
    if (type === 'single') return { type, name: info.name, info };
    const name = this.teamName.string;
    if (!checkName(name, type)) return undefined;
    const { count, delay } = this.fishTeam.data;
    // A queue's 1200 milliseconds become a delay of 1.2. A formation takes the offsets of the last
    // preview, which showTeam redraws on each change, so they follow the form's count and range.
    const spacing = delay ? { delay: delay / 1000 } : { offsets: this.teamPreview.getTeamOffsets() };
    // The second number of index is the count of fish, so a group of five has [0, 5].
    const group: FishGroup = { index: [0, count], ...spacing };
    return { type, name, info, group };
  }

  private showTeam() {
    const { kind } = this.fishInfo;
    const { count, range } = this.fishTeam.data;
    // Nothing is drawn until a fish is chosen. A single fish is drawn once, whatever count the
    // team form returns.
    if (kind) this.teamPreview.createTeam(kind, this.type === 'single' ? 1 : count, range);
  }
}

export default screen(EditPathInfoPop, (pop, part) => (
  <FishDialog title="鱼的信息" part={part} onDone={() => pop.onDone()}>
    <Layout nodeRef={part.teamForms} type="column" gapY={4} grows width={FORM_WIDTH} active={false}>
      <FormRow caption="名称">
        <InputBox ref={part.teamName} placeholder="请输入名称" {...CONTROL} />
      </FormRow>
      <InputLine />
      <FishTeamForm ref={part.fishTeam} />
    </Layout>
    <Label
      {...text.body}
      nodeRef={part.editNote}
      string="这些属性属于鱼本身，用到它的队列和组合也会随之改变。下一步可修改路径，并一起保存。"
      wrap={280}
      active={false}
    />
  </FishDialog>
));
