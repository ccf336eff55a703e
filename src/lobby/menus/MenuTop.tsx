import { Component, Layout, screen } from '#engine';
import { gx, Prefaber } from '#framework';
import { topEntries } from './entries.ts';
import { BUTTON_SIZE, buttonsOf } from './menu-button.tsx';

/** The events along the upper edge, between the account bar and the right menu. */
export class MenuTop extends Component {
  override onLoad() {
    // The rooms have this button too, and it handles its own tap.
    if (gx.AccountManager!.switchConfig.findStateByName('seizeTreasure'))
      Prefaber('SeizeTreasureButton').attachTo(this.node).load();
  }
}

export default screen(MenuTop, () => (
  <Layout alignX="right" right={110} top={12} width={270} height={BUTTON_SIZE} gapX={9}>
    {buttonsOf(topEntries)}
  </Layout>
));
