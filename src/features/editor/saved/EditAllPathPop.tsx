/*
 * Lists the stored fish, groups and shoals, each with a preview, a short description and a delete
 * button. Clicking a row closes the popup and hands that entry to the opener. The rows come from
 * savedEntries, which joins the store's info and path records by name.
 */
import { Button, Component, Label, screen } from '#engine';
import { closePopup } from '#framework';
import { isFishKind } from '#src/room/fish/kinds.ts';
import { ListRow, PagedList, type PagedListView, PopupFrame, PushButton, TOUCH_SIZE, text } from '#ui';
import { EditTeamPreview } from '../forms/team-preview.tsx';
import { CARRIER, FISH_TYPES, isKind, isShoal, type SavedEntry, textOf } from '../records.ts';
import { EditStorage, withStore } from '../storage.ts';

const ROW = { width: 860, height: 76 };

function savedEntries(): SavedEntry[] {
  const paths = EditStorage.getAllPathData();
  return Object.entries(EditStorage.getAllInfoData()).flatMap(([name, info]) => {
    const path = paths[name];
    // An empty array makes flatMap drop the entry. This hides a fish whose info was stored only
    // along with a group, as it has no paths of its own to open.
    return path && name !== CARRIER ? [{ name, info, path }] : [];
  });
}

/**
 * The order of the checks matters: no group means a fish, an array of groups means a shoal, and
 * what is left has one group, whose delay tells a queue from a formation.
 */
function describe({ info, path }: SavedEntry): [sort: string, detail: string] {
  if (isKind(info)) return [textOf(FISH_TYPES, info.type), `${path.length} 条路径`];
  if (isShoal(info)) return ['鱼潮', `${info.duration}s 时长`];
  // An index of [0, 5] is shown as × 5, after the name of the fish that the group is made of.
  return [info.group.delay ? '队列' : '组合', `${info.name} × ${info.group.index[1]}`];
}

/** Lists what the store holds, to open or delete it. */
export class EditAllPathPop extends Component {
  declare closeResult: SavedEntry;
  list!: PagedListView<SavedEntry>;

  onDelete({ name }: SavedEntry) {
    withStore(() => EditStorage.removeInfoData(name));
    // The rows are a copy of what the store held, so the list is reloaded after the removal.
    this.list.reload();
  }
}

function EditAllPathItem({ pop, entry }: { pop: EditAllPathPop; entry: SavedEntry }) {
  const { name, info } = entry;
  // A shoal is pictured by the fish of its first group. If the result isn't a fish kind, the row
  // has no preview.
  const kind = (isShoal(info) ? info.group[0]?.name : info.name) ?? '';
  return (
    <Button name={name} {...ROW} shrinks={false} click={() => closePopup(pop, entry)}>
      <ListRow {...ROW} />
      {isFishKind(kind) && (
        <EditTeamPreview width={90} height={60} x={-366} ref={(it) => it.createTeam(kind, 1)} />
      )}
      <Label {...text.heading} name="txtName" string={name} anchorX={0} x={-306} fit={260} />
      <Label
        {...text.hint}
        name="txtInfo"
        string={describe(entry).join(' '.repeat(8))}
        anchorX={0}
        x={-30}
        fit={310}
      />
      <PushButton
        name="delete"
        text="删除"
        look="danger"
        width={120}
        height={TOUCH_SIZE}
        x={358}
        click={() => pop.onDelete(entry)}
      />
    </Button>
  );
}

export default screen(EditAllPathPop, (pop, part) => (
  <PopupFrame title="全部路径" width={940} height={630} y={-14} scale={0.8}>
    <PagedList<SavedEntry>
      ref={part.list}
      width={ROW.width}
      height={530}
      y={-16}
      rowHeight={ROW.height}
      gap={4}
      load={() => withStore(savedEntries)}
      row={(entry) => <EditAllPathItem pop={pop} entry={entry} />}
    />
  </PopupFrame>
));
