import { defineEvent } from './events.ts';
import { clamp } from './geometry.ts';
import { CHILDREN_CHANGE, type Node, SIZE_CHANGE } from './node.ts';
import { ScrollView } from './scroll.ts';

export const PAGE_TURNING = defineEvent<PageView>('page-turning');

const TURN_SECONDS = 0.3;
/** How far a flick is extrapolated, in seconds at its speed. */
const FLICK_SECONDS = 0.3;

/**
 * Shows one page at a time; the player swipes between them. The pages are the content's children, each as large as the
 * view. The node emits `PAGE_TURNING` when the current page changes.
 */
export class PageView extends ScrollView {
  override horizontal = true;
  override vertical = false;
  /** Zero-based. */
  currentPage = 0;

  get pages(): readonly Node[] {
    return this.content.children;
  }

  /** Adds a page at the end. To remove one, take it out of the tree or destroy it. */
  addPage(page: Node) {
    this.content.addChild(page);
  }

  /** Turns to a page. An index out of range is clamped. */
  turnTo(page: number, seconds = TURN_SECONDS) {
    const turned = clamp(page, 0, Math.max(0, this.pages.length - 1));
    this.scrollToOffset({ x: turned * this.node.width }, seconds);
    if (turned === this.currentPage) return;
    this.currentPage = turned;
    this.node.emits(PAGE_TURNING, this);
  }

  override onLoad() {
    super.onLoad();
    this.listen(this.content, CHILDREN_CHANGE, () => this.arrange());
    this.listen(this.node, SIZE_CHANGE, () => this.arrange());
    this.arrange();
  }

  protected override onDragEnd() {
    const { node, currentPage } = this;
    const ahead = (this.offset.x + this.speed.x * FLICK_SECONDS) / node.width;
    this.turnTo(clamp(Math.round(ahead), currentPage - 1, currentPage + 1));
  }

  private arrange() {
    const { pages, node } = this;
    this.content.width = node.width * pages.length;
    for (const [index, page] of pages.entries()) {
      page.setSize(node.width, node.height);
      page.x = node.width * (index + page.anchorX);
    }
    this.turnTo(this.currentPage, 0);
  }
}
