import { Component, clamp, having, type Node, type NodeProps, Sprite, TOUCH_END } from '#engine';
import { FOLD_OPEN } from '#src/ui/menus/fold-row.tsx';
import { colors, type FoldPanel } from '#ui';
import { CLOSE_PANEL } from '../events.ts';

const OPACITY = 165;
const FADE_SECONDS = 0.2;

const isWithin = (node: Node | undefined, ancestor?: Node): boolean =>
  node !== undefined && (node === ancestor || isWithin(node.parent, ancestor));

/** Keeps one of its parent's folds open at a time, and is visible while one is. */
class Shade extends Component {
  private fold?: FoldPanel;

  override onLoad() {
    const layer = this.node.parent!;
    this.listen(layer, CLOSE_PANEL, () => this.closeFold());
    // A tap on another button, such as the shop's or the chat's, must not leave the lobby dimmed.
    this.listen(layer.parent!, TOUCH_END, ({ target }) => {
      if (!isWithin(target as Node, this.fold?.node)) this.closeFold();
    });
    this.listen(layer, FOLD_OPEN, ({ detail: fold }) => {
      this.closeFold();
      this.fold = fold;
    });
  }

  override update(seconds: number) {
    const { node, fold } = this;
    // A fold is hidden without being closed when its last entry disappears, hence the `isRunning` check.
    const direction = fold?.isOpenStatus && fold.node.isRunning ? 1 : -1;
    node.opacity = clamp(node.opacity + (direction * OPACITY * seconds) / FADE_SECONDS, 0, OPACITY);
  }

  private closeFold() {
    if (this.fold?.isValid) this.fold.hideChildrenPanel();
  }
}

/** Dims the mode cards while a fold lies over them. It takes no touches, so the cards still work. */
export const FoldShade = (props: NodeProps) => (
  <Sprite
    name="foldShade"
    picture="white"
    color={colors.deep}
    opacity={0}
    fill="bleed"
    also={having(Shade)}
    {...props}
  />
);
