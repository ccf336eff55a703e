import { type Children, Layout, Sprite } from '#engine';
import { colors, Panel, PopupFrame, PushButton } from '#ui';
import EditFishInfo, { type EditFishInfo as FishForm } from './EditFishInfo.tsx';
import { EditTeamPreview } from './team-preview.tsx';

interface FishDialogProps {
  title: string;
  /** The setters of the popup's fields. */
  part: { fishInfo: (it: FishForm) => void; teamPreview: (it: EditTeamPreview) => void };
  onDone: () => void;
  /** Further forms, between the fish form and the preview. */
  children?: Children;
}

/** A dialog with the fish form on the left and the chosen fish on the right. */
export const FishDialog = ({ title, part, onDone, children }: FishDialogProps) => (
  <PopupFrame title={title} width={1140} height={560} scale={0.8}>
    <Layout gapX={32} alignY="top" width={1060} height={340} y={36}>
      <EditFishInfo ref={part.fishInfo} />
      {children}
      <Panel picture="well" width={340} height={336}>
        <EditTeamPreview ref={part.teamPreview} width={310} height={306} />
      </Panel>
    </Layout>
    <PushButton name="btnClose" text="确定" y={-196} click={onDone} />
  </PopupFrame>
);

export const InputLine = () => (
  <Sprite picture="white" color={colors.faint} opacity={120} width={320} height={2} />
);
