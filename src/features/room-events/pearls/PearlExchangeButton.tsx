import { Component, screen } from '#engine';
import { gx, Prefaber } from '#framework';
import { MenuButton } from '#src/room/menus/menu-button.tsx';
import { isGuideSeen } from './guide-seen.ts';

const GUIDE_ORDER = 2;

/** The room menu's button for the conversion, with its first-time guide. The menu adds the click. */
export class PearlExchangeButton extends Component {
  override start() {
    const menu = gx.ControlManager?.menuLayer?.node;
    if (!menu || isGuideSeen()) return;
    Prefaber('PearlGuide')
      .attachTo(menu, GUIDE_ORDER)
      .load((guide) => guide.pointAt(this.node));
  }
}

export default screen(PearlExchangeButton, () => (
  <MenuButton icon="pearl-oyster" caption="珍珠转化" tone="purple" />
));
