/*
 * Lets one fish kind be picked from a grid of pictures, and closes with the clicked kind as the
 * result. When the popup loads, it requests every kind's picture and shows a waiting notice. The
 * grid is filled only once all of them have arrived.
 */
import { Button, build, Component, Label, Layout, type Node, pictures, screen } from '#engine';
import { closePopup, Toast, Waiting } from '#framework';
import { type FishKind, fishKinds, isFishKind } from '#src/room/fish/kinds.ts';
import { Panel, PopupFrame, text } from '#ui';
import { CARRIER } from '../records.ts';
import { EditTeamPreview } from './team-preview.tsx';

/**
 * The carrier is invisible, so it would be an empty cell here.
 */
const KINDS = Object.keys(fishKinds)
  .filter(isFishKind)
  .filter((kind) => kind !== CARRIER);
const CELL = { width: 92, height: 102 };

/**
 * A failed load resolves to false instead of rejecting, so the waiting notice is hidden in either
 * case.
 */
const isLoaded = (kind: FishKind) =>
  new Promise<boolean>((done) => pictures.load(kind, (texture) => done(Boolean(texture))));

const EditFishSelectItem = ({ kind, click }: { kind: FishKind; click: () => void }) => (
  <Button name={kind} {...CELL} click={click}>
    <Panel picture="well" {...CELL} />
    <EditTeamPreview width={82} height={68} y={11} ref={(it) => it.createTeam(kind, 1)} />
    <Label {...text.hint} size={14} string={kind.replace('fish_', '')} y={-35} fit={84} />
  </Button>
);

/** Lets the author pick a kind of fish by its picture. */
export class EditFishSelectPop extends Component {
  declare closeResult: FishKind;
  container!: Node;

  override onLoad() {
    Waiting.show('资源加载中...');
    // The results keep the order of KINDS, so an index in one fits the other.
    Promise.all(KINDS.map(isLoaded)).then((loaded) => {
      Waiting.hide();
      // Loaded values true, false, true give KINDS[1]. Without a failure indexOf returns -1, and
      // KINDS[-1] is undefined.
      const missing = KINDS[loaded.indexOf(false)];
      if (missing) Toast(`资源加载失败：${missing}`).show();
      else if (this.isValid) this.list();
    });
  }

  private list() {
    for (const kind of KINDS) {
      const choose = () => closePopup<EditFishSelectPop>(this, kind);
      this.container.addChild(build(<EditFishSelectItem kind={kind} click={choose} />));
    }
  }
}

export default screen(EditFishSelectPop, (_pop, part) => (
  <PopupFrame title="选择鱼" width={1210} height={630} y={-14} scale={0.8}>
    <Layout nodeRef={part.container} type="grid" gapX={2} gapY={2} width={1132} height={520} y={-16} />
  </PopupFrame>
));
