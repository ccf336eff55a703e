/*
 * Composes a shoal from line, wave and ring streams and plays it on the canvas. The rows of the
 * path list are the draft: showDraft turns them and the duration into info and paths, and play
 * puts those into the shared in-memory tables for the preview. Adding, deleting or selecting a
 * stream and dragging its points all lead to showDraft. Either init or view must run first, as
 * both set the name that serves as the key.
 */
import { Component, type Label, type Node, screen } from '#engine';
import { Toast } from '#framework';
import { FishInfo, FishPath, type ShoalInfo } from '#src/room/fish/tables.ts';
import type { EditFishLayer } from '../canvas/fish-layer.ts';
import type { StreamShape } from '../canvas/generators.ts';
import { type EditPathPoints, POINTS_CHANGE } from '../canvas/path-points.tsx';
import { EditPathSelect, LIST_SIZE, SELECT_CHANGE } from '../canvas/path-select.tsx';
import { ToolButtons, Workbench } from '../canvas/workbench.tsx';
import { EditPopup } from '../edit-popup.ts';
import type { Variants } from '../records.ts';
import { EditStorage, save } from '../storage.ts';
import EditShoalInfoPop from './EditShoalInfoPop.tsx';
import type { ShoalStart } from './EditShoalNamePop.tsx';
import { composeShoal, type Stream } from './streams.ts';

/** Builds a shoal from streams, or plays a saved one. Only its save button writes to the store. */
export class EditNewShoalPop extends Component {
  title!: Label;
  hint!: Label;
  tools!: Node;
  preview!: EditFishLayer;
  pathPoints!: EditPathPoints;
  pathSelect!: EditPathSelect<Stream>;
  private name = '';
  /** In seconds. */
  private duration = 0;

  override onLoad() {
    this.listen(this.pathSelect.node, SELECT_CHANGE, () => {
      this.pathPoints.show(this.pathSelect.selected!);
      this.showDraft();
    });
    this.listen(this.pathPoints.node, POINTS_CHANGE, () => {
      const stream = this.pathSelect.selected!;
      // A drag changes only the offset, and the stream's other settings are kept. Without a
      // generator the offset becomes 0.
      stream.edit = { ...stream.edit, offset: this.pathPoints.generator?.offset ?? 0 };
      this.showDraft();
    });
  }

  init({ name, duration }: ShoalStart) {
    this.name = this.title.string = name;
    // A start duration of 60000 milliseconds becomes 60.
    this.duration = duration / 1000;
    // There are no rows yet, so this clears the preview and shows the starting hint.
    this.showDraft();
  }

  /** Plays a saved shoal. The store doesn't hold the shapes that it was made from, so it can't be changed. */
  view({ name, info, path }: { name: string; info: ShoalInfo; path: Variants }) {
    this.name = this.title.string = name;
    this.tools.active = false;
    // The stored records are played directly, because showDraft would find no rows to compose.
    this.play(info, path, '已保存的鱼潮只能查看');
  }

  onNewStream(type: StreamShape['type']) {
    // Checking for room first spares the author from filling in a stream that couldn't be added.
    if (!this.pathSelect.checkRoom()) return;
    const add = (stream?: Stream) => {
      // Closing the popup without a result leaves the draft as it was.
      if (!stream) return;
      this.pathSelect.addItem(stream);
      this.showDraft();
    };
    EditPopup(EditShoalInfoPop).show((pop) => pop.init(type), this.whileValid(add));
  }

  onEditPath() {
    const stream = this.pathSelect.requireSelected();
    if (!stream) return;
    // The result replaces the stream that was selected when the popup was opened.
    const change = (changed?: Stream) => changed && this.pathSelect.changeItem(stream, changed);
    EditPopup(EditShoalInfoPop).show((pop) => pop.editStream(stream), this.whileValid(change));
  }

  onDeletePath() {
    const stream = this.pathSelect.requireSelected();
    if (!stream) return;
    this.pathSelect.onDeleteItem(stream);
    this.pathPoints.reset();
    // This comes after the row is gone, so the preview is composed from the remaining streams, or
    // cleared if that was the last one.
    this.showDraft();
  }

  onSaveShoal() {
    const { rows } = this.pathSelect;
    // Saving needs at least one stream but no selection, because all rows go into a single shoal.
    if (!rows.length) {
      Toast('请先添加一条路径').show();
      return;
    }
    // Composed anew from the rows, so what is stored doesn't depend on the last preview.
    const { info, path } = composeShoal(rows, this.duration);
    save(() => {
      EditStorage.setInfoData(this.name, info);
      EditStorage.setPathData(this.name, path);
    });
  }

  private showDraft() {
    const { rows } = this.pathSelect;
    if (rows.length) {
      const { info, path } = composeShoal(rows, this.duration);
      this.play(info, path, '选中路径后，可拖动直线或圆环的两端');
    } else {
      this.preview.onPathChange();
      this.hint.string = '添加直线、波浪或圆环开始';
    }
  }

  private play(info: ShoalInfo, path: Variants, hint: string) {
    const { name } = this;
    // The preview is given only a name and a path index, so both tables must hold the shoal before
    // onPathChange is called.
    FishInfo[name] = info;
    FishPath[name] = path;
    this.preview.onPathChange({ name, path: 0 });
    // The second number of each index is that group's count of fish, so [0, 5] and [0, 8] add up
    // to 13.
    const count = info.group.reduce((sum, { index }) => sum + index[1], 0);
    this.hint.string = `${info.duration} 秒 · 共 ${count} 条鱼 · ${hint}`;
  }
}

const StreamList = EditPathSelect<Stream>;

export default screen(EditNewShoalPop, (pop, part) => (
  <Workbench part={part}>
    <ToolButtons buttons={[{ text: '添加直线', look: 'green', click: () => pop.onNewStream('line') }]} />
    <ToolButtons buttons={[{ text: '添加波浪', look: 'green', click: () => pop.onNewStream('sine') }]} />
    <ToolButtons buttons={[{ text: '添加圆环', look: 'green', click: () => pop.onNewStream('round') }]} />
    <StreamList {...LIST_SIZE} height={284} ref={part.pathSelect} />
    <ToolButtons
      buttons={[
        { text: '修改', click: () => pop.onEditPath() },
        { text: '删除', look: 'danger', click: () => pop.onDeletePath() },
      ]}
    />
    <ToolButtons buttons={[{ text: '保存', look: 'main', click: () => pop.onSaveShoal() }]} />
  </Workbench>
));
