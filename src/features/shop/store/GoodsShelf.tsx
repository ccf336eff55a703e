/*
 * Spreads a list of goods over pages and keeps the arrows in step with them. `show` rebuilds the
 * pages from a list, while `offerRetry` fills an empty shelf with a page that holds only a retry
 * button. Both the event for a turned page and a new list lead to `updatePageButtons`.
 */
import { build, Component, Layout, type Node, PAGE_TURNING, PageView, screen } from '#engine';
import { ACTIVITY_TYPES, type MallProduct } from '#platform';
import { CornerTag, PageArrow, RetryButton } from '#ui';
import { CommonItem, type Shop } from './common-item.tsx';

const PAGE_SIZE = 6;
/**
 * Fits three cells by two: 16 + 3 × 244 + 2 × 16 = 780 wide, and 14 + 2 × 278 + 10 = 580 high.
 */
const WIDTH = 790;
const HEIGHT = 584;

/** `cornerDesc` holds how many purchases with the extra amount are left. */
const isLimitedOffer = ({ activityType, amount, cornerDesc }: MallProduct) =>
  activityType === ACTIVITY_TYPES.extra && Boolean(Number(amount)) && Boolean(Number(cornerDesc));

/** The shop's goods, on pages of six. */
export class GoodsShelf extends Component {
  pageView!: PageView;
  previous!: Node;
  next!: Node;
  limitedFlag!: Node;

  override onLoad() {
    this.listen(this.pageView.node, PAGE_TURNING, () => this.updatePageButtons());
    this.updatePageButtons();
  }

  /** Replaces the goods, and stays on the current page if there still is one. */
  show(products: MallProduct[], shop: Shop) {
    const { pageView } = this;
    const { currentPage } = pageView;
    pageView.content.destroyChildren();
    // Seven goods give pages of six and one. An empty list gives no page, which is what
    // `offerRetry` looks for.
    for (let start = 0; start < products.length; start += PAGE_SIZE) {
      pageView.addPage(build(page(products.slice(start, start + PAGE_SIZE), shop)));
    }
    pageView.turnTo(currentPage, 0);
    // The number of pages can change while the index doesn't: from seven goods to three, page 0
    // stays but loses its next arrow.
    this.updatePageButtons();
    this.limitedFlag.active = products.some(isLimitedOffer);
  }

  /** If there are no goods, offers to load them again. */
  offerRetry(load: () => void) {
    const { pageView } = this;
    // The shop calls this after failed and successful requests alike, so goods already on the
    // shelf must stay.
    if (pageView.pages.length) return;
    const retry = () => {
      pageView.content.destroyChildren();
      load();
    };
    pageView.addPage(
      build(
        <node width={WIDTH} height={HEIGHT}>
          <RetryButton click={retry} />
        </node>,
      ),
    );
  }

  turnBy(pages: number) {
    this.pageView.turnTo(this.pageView.currentPage + pages);
  }

  private updatePageButtons() {
    const { currentPage, pages } = this.pageView;
    this.previous.active = currentPage > 0;
    this.next.active = currentPage < pages.length - 1;
  }
}

const page = (products: MallProduct[], shop: Shop) => (
  <Layout
    type="grid"
    alignX="left"
    alignY="top"
    gapX={16}
    gapY={10}
    padding={{ left: 16, top: 14 }}
    width={WIDTH}
    height={HEIGHT}
  >
    {products.map((product) => (
      <CommonItem width={244} height={278} ref={(cell) => cell.init(product, shop)} />
    ))}
  </Layout>
);

export default screen(GoodsShelf, (shelf, part) => (
  <node>
    <PageView ref={part.pageView} width={WIDTH} height={HEIGHT} />
    <PageArrow side={-1} nodeRef={part.previous} size={56} x={-416} click={() => shelf.turnBy(-1)} />
    <PageArrow side={1} nodeRef={part.next} size={56} x={416} click={() => shelf.turnBy(1)} />
    <CornerTag
      text="限时加赠"
      nodeRef={part.limitedFlag}
      active={false}
      width={170}
      height={44}
      x={290}
      y={302}
      rotation={0}
    />
  </node>
));
