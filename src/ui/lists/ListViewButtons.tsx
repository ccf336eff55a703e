import { Component, Label, type Node, type ScrollView, screen } from '#engine';
import { IconButton } from '../kit/buttons.tsx';
import { FreeListView } from './free-list-view.ts';
import { ListView } from './list-view.ts';

/** Where the next press leads, and which way the arrow points. */
const WAYS = { own: ['我的', 90], bottom: ['底部', 90], top: ['顶部', -90] } as const;

/** Rows that are fetched beyond the player's own, and how many for a player without a rank. */
const ROWS_AFTER = 5;
const ALL_ROWS = 1000;

const UNKNOWN = -99;

/** A button beside a ranking: scrolls to the player's own row, or to the end, and back to the top. */
export class ListViewButtons extends Component {
  icon!: Node;
  caption!: Label;
  /** The ranking. Its owner sets it. */
  scroller?: ScrollView;
  /** The player's rank (0 or less if unranked), and how many rows the view shows. */
  private index = UNKNOWN;
  private count = 0;
  private hasJumped = false;
  /** Whether all rows down to the player's own are here. */
  private isWhole = false;

  override onLoad() {
    this.showWay();
  }

  /** Takes the player's rank. It counts until the next `resetStatus`. */
  initView(index: number, count: number) {
    if (this.index !== UNKNOWN) return;
    this.index = index;
    this.count = count;
    this.showWay();
  }

  /** Another ranking is about to show. */
  resetStatus() {
    this.index = UNKNOWN;
    this.hasJumped = false;
    this.isWhole = false;
    this.scroller?.scrollToTop();
    this.showWay();
  }

  onDownClick() {
    const { scroller: list, index } = this;
    if (!list) return;
    if (this.hasJumped) {
      this.hasJumped = false;
      list.scrollToTop();
      this.showWay();
    } else if (list instanceof FreeListView && !this.isWhole) {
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
    this.isWhole = true;
    this.hasJumped = true;
    this.showWay();
  }

  private showWay() {
    const isBelow = this.index > this.count;
    const [caption, rotation] = WAYS[this.hasJumped ? 'top' : isBelow ? 'own' : 'bottom'];
    this.caption.string = caption;
    this.icon.rotation = rotation;
  }
}

export default screen(ListViewButtons, (buttons, part) => (
  <IconButton
    icon="arrow"
    round
    caption={WAYS.bottom[0]}
    width={72}
    height={72}
    click={() => buttons.onDownClick()}
    ref={({ node }) => {
      part.icon(node.find('icon')!);
      part.caption(node.find('caption', Label)!);
    }}
  />
));
