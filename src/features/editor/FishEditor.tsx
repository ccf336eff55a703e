import { Button, Component, Label, Layout, screen } from '#engine';
import { SceneCanvas, Toast } from '#framework';
import type { FishKind } from '#src/room/fish/kinds.ts';
import { colors, Panel, SeaBackdrop, text } from '#ui';
import { EditPopup } from './edit-popup.ts';
import { EditTeamPreview } from './forms/team-preview.tsx';
import EditNewPathPop from './paths/EditNewPathPop.tsx';
import EditPathInfoPop from './paths/EditPathInfoPop.tsx';
import { type GroupType, groupTypeOf, isShoal, type SavedEntry } from './records.ts';
import EditAllPathPop from './saved/EditAllPathPop.tsx';
import EditNewShoalPop from './shoals/EditNewShoalPop.tsx';
import EditShoalNamePop from './shoals/EditShoalNamePop.tsx';
import { EditStorage, kindInfoOf, withStore } from './storage.ts';

/** The editor's start screen, with buttons to create entries and to open saved ones. */
export class FishEditor extends Component {
  notice!: Label;

  override onLoad() {
    withStore(EditStorage.seed, (message) => {
      this.notice.string = message;
      this.notice.color = colors.bad;
    });
  }

  newFish(type: GroupType) {
    EditPopup(EditPathInfoPop).show(
      (pop) => pop.init(type),
      (subject) => subject && EditPopup(EditNewPathPop).show((pop) => pop.init(subject)),
    );
  }

  newShoal() {
    EditPopup(EditShoalNamePop).show(
      undefined,
      (shoal) => shoal && EditPopup(EditNewShoalPop).show((pop) => pop.init(shoal)),
    );
  }

  allPath() {
    EditPopup(EditAllPathPop).show(undefined, (entry) => entry && this.openSaved(entry));
  }

  private openSaved({ name, info, path }: SavedEntry) {
    if (isShoal(info)) {
      EditPopup(EditNewShoalPop).show((pop) => pop.view({ name, info, path }));
      return;
    }
    const kind = kindInfoOf(info.name);
    if (!kind) {
      Toast(`没有这种鱼：${info.name}`).show();
      return;
    }
    EditPopup(EditPathInfoPop).show(
      (pop) => pop.editInfo({ type: groupTypeOf(info.group), name, info: kind, group: info.group }),
      (subject) => subject && EditPopup(EditNewPathPop).show((pop) => pop.editPath(subject, path.flat())),
    );
  }
}

interface CardProps {
  name: string;
  title: string;
  hint: string;
  picture?: string;
  fish: [kind: FishKind, count: number, radius?: number];
  click: () => void;
}

const Card = ({ name, title, hint, picture = 'card', fish, click }: CardProps) => (
  <Button name={name} width={228} height={320} click={click}>
    <Panel picture={picture} width={228} height={320} />
    <EditTeamPreview width={190} height={170} y={48} ref={(it) => it.createTeam(...fish)} />
    <Label {...text.title} size={30} string={title} y={-72} />
    <Label {...text.count} size={18} string={hint} y={-114} fit={190} />
  </Button>
);

export default screen(FishEditor, (editor, part) => (
  <SceneCanvas>
    <SeaBackdrop />
    <Label {...text.title} size={60} string="鱼路径编辑器" y={250} />
    <Layout gapX={16} grows>
      <Card
        name="newOne"
        title="新建单鱼"
        hint="一种鱼和它的路径"
        fish={['fish_haigui', 1]}
        click={() => editor.newFish('single')}
      />
      <Card
        name="newLine"
        title="新建队列"
        hint="一条跟着一条"
        fish={['fish_denglongyu', 3]}
        click={() => editor.newFish('queue')}
      />
      <Card
        name="newTeam"
        title="新建组合"
        hint="围成一圈同游"
        fish={['fish_hetun', 5, 100]}
        click={() => editor.newFish('border')}
      />
      <Card
        name="newShoal"
        title="新建鱼潮"
        hint="直线、波浪与圆环"
        picture="card-epic"
        fish={['fish_hudieyu', 10, 150]}
        click={() => editor.newShoal()}
      />
      <Card
        name="allPath"
        title="全部路径"
        hint="查看、修改、删除"
        picture="card-gold"
        fish={['fish_shayu', 1]}
        click={() => editor.allPath()}
      />
    </Layout>
    <Label
      {...text.count}
      ref={part.notice}
      string="数据保存在本浏览器的本地存储（fishdata）中"
      y={-230}
      fit={1200}
    />
  </SceneCanvas>
));
