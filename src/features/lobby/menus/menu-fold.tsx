import { Button, CHILDREN_CHANGE, CLICK, type Node, type NodeProps, stage } from '#engine';
import { FoldRow, FoldRowPanel } from '#src/ui/menus/fold-row.tsx';
import { MenuIcon, type MenuLook } from '#ui';
import { CLOSE_PANEL } from '../events.ts';
import { badgesOf, buttonsOf, isOffered, type MenuEntry } from './menu-button.tsx';

/** A fold of the lobby: it closes on a tap on an entry or beside it, and hides while it has no visible entry. */
export class MenuFold extends FoldRowPanel {
  override delayTime = 0;
  onToggle?: (isOpen: boolean) => void;
  private isAllowed = true;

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

  override showPanel(done?: () => void) {
    super.showPanel(done);
    this.onToggle?.(true);
  }

  override hidePanel(done?: () => void) {
    if (this.isOpenStatus) this.onToggle?.(false);
    super.hidePanel(done);
  }

  /** A further condition for showing the fold. */
  allow(isAllowed: boolean) {
    this.isAllowed = isAllowed;
    this.updateVisibility();
  }

  private updateVisibility() {
    this.node.active =
      this.isAllowed && this.menuPanel.children.some((child) => child.active && child.getComponent(Button));
  }
}

interface FoldProps extends NodeProps {
  look: MenuLook;
  entries: Record<string, MenuEntry>;
  /** The badge types of the fold's own button; by default those of its entries. */
  badges?: string[];
  ref?: (it: MenuFold) => void;
}

export function Fold({ look, entries, badges, ref, ...rest }: FoldProps) {
  const types = badges ?? Object.values(entries).filter(isOffered).flatMap(badgesOf);
  return (
    <FoldRow
      {...rest}
      script={MenuFold}
      button={<MenuIcon name="button" look={look} badges={types} />}
      ref={({ node }) => ref?.(node.getComponent(MenuFold)!)}
    >
      {buttonsOf(entries)}
    </FoldRow>
  );
}
