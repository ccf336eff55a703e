/*
 * Folds a row of menu buttons out of a single button. `Fold` builds the nodes and hands panel and
 * button to `MenuFold`, whose `onLoad` needs them. The folds reach each other through the home
 * layer: one that opens emits CLOSE_PANEL there, and those listening close.
 */
import { Button, CHILDREN_CHANGE, CLICK, Layout, Mask, type Node, type NodeProps, stage } from '#engine';
import { FoldPanel, Panel } from '#ui';
import { CLOSE_PANEL } from '../events.ts';
import {
  BUTTON_SIZE,
  badgesOf,
  buttonsOf,
  isOffered,
  type MenuEntry,
  MenuIcon,
  type MenuLook,
} from './menu-button.tsx';

const GAP = 8;
const PADDING = 10;
const PANEL_HEIGHT = 104;

/** A fold whose panel is as long as its visible buttons. Without any, the whole fold hides. */
export class MenuFold extends FoldPanel {
  override intervalShow = 0.2;
  override intervalClose = 0.15;
  private isAllowed = true;

  /**
   * Undefined in a scene without this layer; the fold then works on its own.
   */
  private get layer(): Node | undefined {
    return stage.scene?.find('HomeLayer');
  }

  override onLoad() {
    super.onLoad();
    const { layer, menuPanel } = this;
    if (layer) this.listen(layer, CLOSE_PANEL, () => this.hideChildrenPanel());
    for (const button of menuPanel.children) this.listen(button, CLICK, () => this.hideChildrenPanel());
    this.listen(menuPanel, CHILDREN_CHANGE, () => this.updateVisibility());
    this.updateVisibility();
  }

  /** Neighbouring panels would overlap, so the others close first. */
  override showPanel(done?: () => void) {
    // This fold hears the event too, so it must be sent before opening, and not at all when
    // already open, or the fold would close itself.
    if (!this.isOpenStatus) this.layer?.emits(CLOSE_PANEL);
    super.showPanel(done);
  }

  /** A further condition for showing the fold. */
  allow(isAllowed: boolean) {
    this.isAllowed = isAllowed;
    this.updateVisibility();
  }

  private updateVisibility() {
    // The panel's background is a child as well. Asking for a `Button` keeps it from counting as a
    // visible entry.
    this.node.active =
      this.isAllowed && this.menuPanel.children.some((child) => child.active && child.getComponent(Button));
  }
}

interface FoldProps extends NodeProps {
  look: MenuLook;
  entries: Record<string, MenuEntry>;
  direction: 'left' | 'right';
  /** The badge types of the fold's own button; by default those of its entries. */
  badges?: string[];
  ref?: (it: MenuFold) => void;
}

export function Fold({ look, entries, direction, badges, ref, ...rest }: FoldProps) {
  // For "right", side is 1: the window starts at the button's right edge with anchor 0 and extends
  // to the right, while the panel inside has anchor 1. For "left", all of this is mirrored.
  const side = direction === 'right' ? 1 : -1;
  const all = Object.values(entries);
  return (
    <MenuFold
      {...rest}
      direction={direction}
      width={BUTTON_SIZE}
      height={BUTTON_SIZE}
      ref={(it) => {
        it.menuPanel = it.node.find('window/panel')!;
        it.clickBtn = it.node.find('button', Button)!;
        ref?.(it);
      }}
    >
      <Mask
        name="window"
        anchorX={(1 - side) / 2}
        x={(side * BUTTON_SIZE) / 2}
        width={all.length * (BUTTON_SIZE + GAP) + PADDING * 2}
        height={PANEL_HEIGHT}
      >
        <Layout
          name="panel"
          anchorX={(1 + side) / 2}
          height={PANEL_HEIGHT}
          gapX={GAP}
          padding={{ left: PADDING, right: PADDING, bottom: 4 }}
          grows
        >
          <Panel picture="bubble" fill zOrder={-1} swallowsTouches />
          {buttonsOf(entries)}
        </Layout>
      </Mask>
      <MenuIcon name="button" look={look} badges={badges ?? all.filter(isOffered).flatMap(badgesOf)} />
    </MenuFold>
  );
}
