/*
 * Adds, reshapes, previews and saves the path variants of one subject. The selected row of the
 * path list holds the current variant, and the form and the canvas dots are two ways to change it:
 * a form change replaces the variant, while a dragged dot writes a new curve into it. Either init
 * or editPath must run before anything else, because the subject supplies the names under which
 * paths are previewed and stored. Previewing already writes to the shared in-memory tables.
 */
import { Component, type Label, type Node, screen } from '#engine';
import { FishInfo, FishPath } from '#src/room/fish/tables.ts';
import type { PathRecord } from '#src/room/paths/bezier.ts';
import type { EditFishLayer } from '../canvas/fish-layer.ts';
import { type EditPathPoints, POINTS_CHANGE } from '../canvas/path-points.tsx';
import { EditPathSelect, LIST_SIZE, SELECT_CHANGE } from '../canvas/path-select.tsx';
import { ToolButtons, Workbench } from '../canvas/workbench.tsx';
import { INPUT_CHANGE } from '../forms/controls.tsx';
import { type DraftPath, GetMoveDuration, hasCurve, type Subject } from '../records.ts';
import { EditStorage, save } from '../storage.ts';
import PathForm, { type EditPathInfo, type PathSettings } from './EditPathInfo.tsx';

interface Variant {
  name: string;
  edit: Partial<PathSettings> & { type: 'move' };
  path: DraftPath;
}

/** A stop is stored only when it has both a position and a duration. */
function withoutEmptyStay(path: PathRecord): PathRecord {
  // Zero counts as missing for both values, so a stayRate of 0.5 with a stayTime of 0 loses both
  // keys.
  const { stayRate, stayTime, ...rest } = path;
  return stayRate && stayTime ? path : rest;
}

/** Edits the path variants of a fish, a queue or a formation. Only its save button writes to the store. */
export class EditNewPathPop extends Component {
  title!: Label;
  hint!: Label;
  tools!: Node;
  preview!: EditFishLayer;
  pathPoints!: EditPathPoints;
  pathSelect!: EditPathSelect<Variant>;
  pathInfo!: EditPathInfo;
  newPath!: Node;
  private subject!: Subject;

  override onLoad() {
    this.listen(this.pathInfo.node, INPUT_CHANGE, () => this.onInputChange());
    this.listen(this.pathSelect.node, SELECT_CHANGE, () => this.onSelectChange());
    this.listen(this.pathPoints.node, POINTS_CHANGE, () => this.takeCurve());
  }

  init(subject: Subject) {
    this.subject = subject;
    this.title.string = subject.name;
    this.hint.string = '点击“新建路径”开始';
  }

  /** Opens saved variants, whose dots can be moved. */
  editPath(subject: Subject, paths: PathRecord[]) {
    this.init(subject);
    // Without the form, a saved variant keeps its speed and stop, and only its curve can change.
    this.newPath.active = this.pathInfo.node.active = false;
    for (const [index, path] of paths.entries()) {
      this.pathSelect.addItem(
        { name: subject.name, edit: { type: 'move' }, path },
        index === paths.length - 1,
      );
    }
  }

  onNewPath() {
    // The new variant starts from whatever the form and the canvas currently hold.
    if (this.pathSelect.checkRoom()) this.pathSelect.addItem(this.readVariant(), true);
  }

  onDeletePath() {
    const variant = this.pathSelect.requireSelected();
    if (!variant) return;
    this.pathSelect.onDeleteItem(variant);
    this.pathPoints.reset();
    this.preview.onPathChange();
    this.hint.string = '';
  }

  onSavePath() {
    // A row must be selected, although all rows with a curve are saved and not just that one.
    if (!this.pathSelect.requireSelected()) return;
    const { name, info, group } = this.subject;
    const paths = this.pathSelect.rows.map(({ path }) => path).filter(hasCurve);
    save(() => {
      // A group needs two info records: the fish's own under its kind, and one under the group's
      // name that refers to that kind. The paths are stored under the subject's name.
      EditStorage.setInfoData(info.name, info);
      if (group) EditStorage.setInfoData(name, { name: info.name, group });
      EditStorage.setPathData(name, paths.map(withoutEmptyStay));
    });
  }

  /** Builds a variant from the form. It uses the canvas's dots, unless their number has changed. */
  private readVariant(): Variant {
    const settings = this.pathInfo.data;
    const { count, speed, stayRate, stayTime } = settings;
    // If the form says 7 points and the canvas has 5, the old curve no longer fits. The variant
    // then has no curve until takeCurve fills it in.
    const curve = count === this.pathPoints.count ? this.pathPoints.curve : undefined;
    // The form's 50 percent and 1500 milliseconds become 0.5 and 1.5 in the path.
    return {
      name: this.subject.name,
      edit: { ...settings, type: 'move' },
      path: { velocity: speed, ...curve, stayRate: stayRate / 100, stayTime: stayTime / 1000 },
    };
  }

  private onInputChange() {
    const { selected } = this.pathSelect;
    // With no row selected the form's values just wait there until onNewPath reads them.
    if (selected) this.pathSelect.changeItem(selected, this.readVariant());
  }

  private onSelectChange() {
    const variant = this.pathSelect.selected!;
    // The canvas must show the variant first, since takeCurve reads the curve back from it.
    this.pathPoints.show(variant);
    // A saved variant's edit has only a type, so the controls keep the values they had.
    this.pathInfo.data = variant.edit;
    // A saved curve stays exactly as it is until one of its dots is dragged.
    if (hasCurve(variant.path)) this.showPreview(variant.path);
    else this.takeCurve();
  }

  private takeCurve() {
    const variant = this.pathSelect.selected!;
    // The canvas curve is spread last and so replaces the old one, while velocity and stop carry
    // over from the variant.
    const path = { ...variant.path, ...this.pathPoints.curve! };
    variant.path = path;
    this.showPreview(path);
  }

  private showPreview(path: PathRecord) {
    const { name, info, group } = this.subject;
    FishInfo[info.name] = info;
    if (group) FishInfo[name] = { name: info.name, group };
    // The table gets just this one path, so the preview asks for path 0 whichever row is selected.
    FishPath[name] = [path];
    this.preview.onPathChange({ name, path: 0 });
    this.hint.string = `全程 ${GetMoveDuration(path).toFixed(1)} 秒 · 拖动圆点修改路径，起点和终点沿边缘滑动`;
  }
}

const VariantList = EditPathSelect<Variant>;

export default screen(EditNewPathPop, (pop, part) => (
  <Workbench part={part}>
    <PathForm ref={part.pathInfo} />
    <node nodeRef={part.newPath} width={320} height={76}>
      <ToolButtons buttons={[{ text: '新建路径', look: 'green', click: () => pop.onNewPath() }]} />
    </node>
    <VariantList {...LIST_SIZE} ref={part.pathSelect} />
    <ToolButtons
      buttons={[
        { text: '删除', look: 'danger', click: () => pop.onDeletePath() },
        { text: '保存', look: 'main', click: () => pop.onSavePath() },
      ]}
    />
  </Workbench>
));
