import { Component, Label, type Node, type ScrollView, screen } from '#engine';
import { IconButton } from '../kit/buttons.tsx';
import { FreeListView } from './free-list-view.ts';
import { ListView } from './list-view.ts';

/** The caption and arrow rotation for each jump target. */
const TARGETS = { own: ['我的', 90], bottom: ['底部', 90], top: ['顶部', -90] } as const;

/** The rows to load beyond the player's own, and the total to load for an unranked player. */
const ROWS_AFTER = 5;
const ALL_ROWS = 1000;

const UNKNOWN = -99;

/** A button beside a ranking: scrolls to the player's own row, or to the end, and back to the top. */
export class ListViewButtons extends Component {
  icon!: Node;
  caption!: Label;
  /** The ranking's scroll view, set by the owner. */
  scroller?: ScrollView;
  /** The player's rank (0 or less if unranked), and how many rows the view shows. */
  private index = UNKNOWN;
  private count = 0;
  private hasJumped = false;
  /** Whether all rows down to the player's own are loaded. */
  private isLoaded = false;

  override onLoad() {
    this.showTarget();
  }

  /** Sets the player's rank. Further calls are ignored until `resetStatus`. */
  initView(index: number, count: number) {
    if (this.index !== UNKNOWN) return;
    this.index = index;
    this.count = count;
    this.showTarget();
  }

  /** Resets it for another ranking. */
  resetStatus() {
    this.index = UNKNOWN;
    this.hasJumped = false;
    this.isLoaded = false;
    this.scroller?.scrollToTop();
    this.showTarget();
  }

  onDownClick() {
    const { scroller: list, index } = this;
    if (!list) return;
    if (this.hasJumped) {
      this.hasJumped = false;
      list.scrollToTop();
      this.showTarget();
    } else if (list instanceof FreeListView && !this.isLoaded) {
      list.loadHead(index > 0 ? index + ROWS_AFTER : ALL_ROWS, () => this.jump(list));
    } else {
      this.jump(list);
    }
  }

  private jump(list: ScrollView) {
    const { index, count } = this;
    const { height, children } = list.content;
    const step = list instanceof ListView ? list.ITEM_HEIGHT : height / children.length;
    if (index > count) list.scrollToOffset({ y: step * (index - count + 1) });
    else list.scrollToBottom();
    this.isLoaded = true;
    this.hasJumped = true;
    this.showTarget();
  }

  private showTarget() {
    const isBelow = this.index > this.count;
    const [caption, rotation] = TARGETS[this.hasJumped ? 'top' : isBelow ? 'own' : 'bottom'];
    this.caption.string = caption;
    this.icon.rotation = rotation;
  }
}

export default screen(ListViewButtons, (buttons, part) => (
  <IconButton
    icon="arrow"
    round
    caption={TARGETS.bottom[0]}
    width={72}
    height={72}
    click={() => buttons.onDownClick()}
    ref={({ node }) => {
      part.icon(node.find('icon')!);
      part.caption(node.find('caption', Label)!);
    }}
  />
));
