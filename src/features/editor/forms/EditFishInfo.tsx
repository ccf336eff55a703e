import { screen } from '#engine';
import { Toast } from '#framework';
import type { FishDeath, FishKind, FishType } from '#src/room/fish/kinds.ts';
import { isFishKind } from '#src/room/fish/kinds.ts';
import type { KindInfo } from '#src/room/fish/tables.ts';
import { PushButton, type TextButton } from '#ui';
import { EditPopup } from '../edit-popup.ts';
import { FISH_DEATHS, FISH_SHADOW, FISH_STANDS, FISH_TYPES } from '../records.ts';
import { kindInfoOf } from '../storage.ts';
import { CONTROL, EditInputType, FormColumn, FormRow, INPUT_CHANGE, showRow } from './controls.tsx';
import { EditDataView } from './data-view.ts';
import EditFishSelectPop from './EditFishSelectPop.tsx';

/** The form of a kind of fish. */
export class EditFishInfo extends EditDataView<Omit<KindInfo, 'name'>> {
  fishName!: TextButton;
  kind: FishKind | undefined;
  /** The kind's stored type, if it has a shadow. This keeps the koi's shadow, although its type normally has none. */
  private shadowedType: FishType | undefined;

  fill(info: KindInfo) {
    this.shadowedType = info.shadow ? info.type : undefined;
    this.data = info;
    this.kind = isFishKind(info.name) ? info.name : undefined;
    this.fishName.text = info.name;
    this.node.emitEvent(INPUT_CHANGE);
  }

  /**
   * Returns the kind's record, or shows a toast if no fish is chosen. Only ordinary and award fish can gain a shadow.
   */
  requireInfo(): KindInfo | undefined {
    if (!this.kind) {
      Toast('请先选择一种鱼').show();
      return undefined;
    }
    const { type, stand, death, shadow } = this.data;
    const mayHaveShadow = type === 'NORMAL' || type === 'AWARD' || type === this.shadowedType;
    return { type, stand, death, shadow: shadow && mayHaveShadow, name: this.kind };
  }

  /** Hides the choice of the fish. */
  keepKind() {
    showRow(this.fishName, false);
  }

  onChoose() {
    // The form starts from the kind's record, so that saving changes only what the author has changed.
    const take = (kind?: FishKind) => {
      const info = kind && kindInfoOf(kind);
      if (info) this.fill(info);
    };
    EditPopup(EditFishSelectPop).show(undefined, this.whileValid(take));
  }
}

const TypeInput = EditInputType<FishType>;
const FlagInput = EditInputType<boolean>;
const DeathInput = EditInputType<FishDeath>;

export default screen(EditFishInfo, (form, part) => (
  <FormColumn>
    <FormRow caption="鱼">
      <PushButton
        ref={part.fishName}
        text="点击选择"
        look="gold"
        {...CONTROL}
        click={() => form.onChoose()}
      />
    </FormRow>
    <FormRow caption="类型">
      <TypeInput choices={FISH_TYPES} ref={form.bound('type')} />
    </FormRow>
    <FormRow caption="朝向">
      <FlagInput choices={FISH_STANDS} ref={form.bound('stand')} />
    </FormRow>
    <FormRow caption="影子">
      <FlagInput choices={FISH_SHADOW} ref={form.bound('shadow')} />
    </FormRow>
    <FormRow caption="死亡动作">
      <DeathInput choices={FISH_DEATHS} ref={form.bound('death')} />
    </FormRow>
  </FormColumn>
));
