import {
  type Button,
  type Children,
  Component,
  Layout,
  type Parts,
  SCROLL_ENDED,
  ScrollView,
  SIZE_CHANGE,
} from '#engine';
import type { Room } from '#platform';
import { openWindows, type WindowLook } from '#src/room/art/sea-window.tsx';
import { PageArrow } from '#ui';
import { CARD_WIDTH, RoomItem } from './room-item.tsx';

/** How many cards fill the screen. */
const SHOWN = 3;
/** The cards fit between the account bar and the buttons in the lower corners. */
const LIST_Y = -10;
const GLIDE_SECONDS = 0.3;
/** Within this distance of an end, the list counts as being there; most screen widths leave a remainder. */
const AT_END = 0.01;

/** The rooms of one mode, side by side. The list only comes to rest at one of its ends, so that no card is cut off. */
export class RoomLayer extends Component {
  scrollView!: ScrollView;
  btnLeft!: Button;
  btnRight!: Button;

  override onLoad() {
    const { node } = this.scrollView;
    this.listen(node, SIZE_CHANGE, () => this.spread());
    this.listen(node, SCROLL_ENDED, () => this.settle());
    this.spread();
  }

  override start() {
    openWindows(this.scrollView.content.children);
  }

  /** Spaces the cards evenly, with the same gap at both ends. */
  private spread() {
    const { content, node } = this.scrollView;
    const gap = (node.width - SHOWN * CARD_WIDTH) / (SHOWN + 1);
    const row = content.getComponent(Layout)!;
    // Cards that are still opening would be placed by their present size, and then lie on top of each other.
    for (const card of content.children) {
      card.stopActions();
      card.scale = 1;
    }
    row.gapX = gap;
    row.padding = { left: gap, right: gap };
    // A list that was scrolled to its right end stays there.
    if (this.btnLeft.node.active) this.scrollView.scrollToRight();
    this.updateBtnStatus();
  }

  private settle() {
    const { left, right } = this.hidden;
    this.updateBtnStatus();
    if (Math.min(left, right) < AT_END) return;
    if (left < right) this.onBtnLeftClick();
    else this.onBtnRightClick();
  }

  updateBtnStatus() {
    const { left, right } = this.hidden;
    this.btnLeft.node.active = left > AT_END;
    this.btnRight.node.active = right > AT_END;
  }

  /** How much of the list lies beyond each side of the screen. */
  private get hidden() {
    const { offset, maxOffset } = this.scrollView;
    return { left: offset.x, right: maxOffset.x - offset.x };
  }

  onBtnLeftClick() {
    this.scrollView.scrollToLeft(GLIDE_SECONDS);
  }

  onBtnRightClick() {
    this.scrollView.scrollToRight(GLIDE_SECONDS);
  }
}

interface RoomListProps {
  layer: RoomLayer;
  part: Parts<RoomLayer>;
  rooms: Room[];
  /** The frame styles of the rooms' cards. */
  looks: WindowLook[];
  children?: Children;
}

export const RoomList = ({ layer, part, rooms, looks, children }: RoomListProps) => (
  <node fill>
    <ScrollView ref={part.scrollView} horizontal vertical={false} left={0} right={0} height={590} y={LIST_Y}>
      <Layout grows height={590}>
        {rooms.map((room, place) => (
          <RoomItem room={room} look={looks[place]} />
        ))}
      </Layout>
    </ScrollView>
    <PageArrow
      name="btnLeft"
      side={-1}
      size={72}
      centerY={LIST_Y}
      ref={part.btnLeft}
      active={false}
      left={4}
      click={() => layer.onBtnLeftClick()}
    />
    <PageArrow
      name="btnRight"
      side={1}
      size={72}
      centerY={LIST_Y}
      ref={part.btnRight}
      right={4}
      click={() => layer.onBtnRightClick()}
    />
    {children}
  </node>
);
