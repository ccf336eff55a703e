/*
 * Shows a column of warheads in a panel that slides in and out behind a mask. The owner fills it
 * with `list`, hears about clicks through `onSelect`, and calls `mark` and `showCounts` to keep
 * the cells up to date. Cells are found by node name, so the names in the markup and in the
 * lookups must agree.
 */
import {
  build,
  Component,
  easings,
  having,
  Label,
  Layout,
  Mask,
  moveTo,
  type Node,
  type NodeProps,
  Sprite,
} from '#engine';
import { FittedPicture, FrameWell, IconButton, propById, text } from '#ui';

const WIDTH = 140;
const HEIGHT = 470;
const HANDLE = 84;
export const FOLD_SECONDS = 0.35;

/** The player's warheads, in a panel that folds away to the left. */
export class WarheadDrawer extends Component {
  onSelect?: (propId: number) => void;
  private propIds: number[] = [];
  private isOpen = true;
  private isMoving = false;

  private get cells() {
    return this.node.find('panel/cells')!;
  }

  /**
   * Undefined for a warhead that was never listed or whose cell has been destroyed.
   */
  cellOf(propId: number): Node | undefined {
    return this.cells.find(`warhead-${propId}`);
  }

  /**
   * Expects a single call: it replaces the ids but adds the new cells to those already there.
   */
  list(propIds: number[]) {
    this.propIds = propIds;
    for (const propId of propIds) {
      const { icon } = propById(propId);
      const cell = (
        <node name={`warhead-${propId}`} width={116} height={110} click={() => this.onSelect?.(propId)}>
          <Sprite picture="item-epic" width={110} height={110} />
          <Sprite name="mark" picture="item-legend" width={116} height={116} active={false} />
          <FittedPicture picture={icon} size={95} />
          <Label {...text.count} name="count" anchorX={1} x={48} y={-36} fit={90} />
        </node>
      );
      this.cells.addChild(build(cell));
    }
    this.showCounts();
  }

  /**
   * Without an id the name compared is `warhead-undefined`, which no cell has, so all marks go
   * off.
   */
  mark(propId?: number) {
    for (const cell of this.cells.children) cell.find('mark')!.active = cell.name === `warhead-${propId}`;
  }

  showCounts() {
    for (const propId of this.propIds) {
      const label = this.cellOf(propId)?.find('count', Label);
      if (label) label.string = `x${propById(propId).propNum}`;
    }
  }

  /**
   * Clicks during a slide are ignored. `fold` has no such check and can turn back a panel that is
   * still opening.
   */
  toggle() {
    if (!this.isMoving) this.slide(!this.isOpen);
  }

  fold() {
    if (this.isOpen) this.slide(false);
  }

  private slide(isOpen: boolean) {
    const panel = this.node.find('panel')!;
    this.isOpen = isOpen;
    panel.stopActions();
    this.isMoving = true;
    // The flag is cleared only by a slide that ran to its end, so one cut short by `stopActions`
    // does not unlock the toggle while its successor is moving.
    panel.run(moveTo(FOLD_SECONDS, isOpen ? 0 : -WIDTH, 0, easings.sine.out), (isFinished) => {
      if (isFinished) this.isMoving = false;
    });
  }
}

type PanelProps = NodeProps & Pick<WarheadDrawer, 'onSelect'> & { ref: (it: WarheadDrawer) => void };

/** Its origin is the middle of the edge behind which the panel disappears. */
export function WarheadPanel({ ref, ...rest }: PanelProps) {
  // Kept for the fold button, whose click handler needs the drawer that `ref` delivers. Folding
  // moves the panel 140 to the left, out of the mask that starts at 0, while the button's centre
  // goes from 190 to 50 and stays within reach.
  let drawer: WarheadDrawer;
  return (
    <WarheadDrawer
      {...rest}
      anchorX={0}
      width={WIDTH + HANDLE + 20}
      height={HEIGHT}
      also={having(Mask)}
      ref={(it) => {
        drawer = it;
        ref(it);
      }}
    >
      <node name="panel">
        <FrameWell width={WIDTH} height={HEIGHT} x={WIDTH / 2} />
        <Layout name="cells" type="column" width={WIDTH} height={HEIGHT} x={WIDTH / 2} gapY={4} />
        <IconButton
          name="fold"
          icon="warhead4"
          caption="选弹头"
          round
          x={WIDTH + HANDLE / 2 + 8}
          y={170}
          click={() => drawer.toggle()}
        />
      </node>
    </WarheadDrawer>
  );
}
