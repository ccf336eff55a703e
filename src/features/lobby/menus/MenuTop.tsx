import { Component, fadeTo, Layout, screen } from '#engine';
import { Prefaber } from '#framework';
import { isOn } from '#platform';
import { BUTTON_SIZE } from '#ui';
import { SETTINGS_TOGGLE } from '../events.ts';
import { topEntries } from './entries.ts';
import { buttonsOf, makeWayForHost } from './menu-button.tsx';

const FADE_SECONDS = 0.15;

/** The events along the upper edge, between the account bar and the right menu. */
export class MenuTop extends Component {
  override onLoad() {
    makeWayForHost(this.node);
    // The rooms have this button too, and it handles its own tap.
    if (isOn('seizeTreasure')) Prefaber('SeizeTreasureButton').attachTo(this.node).load();
    this.listen(this.node.parent!, SETTINGS_TOGGLE, ({ detail: isOpen }) => this.setVisible(!isOpen));
  }

  /** The settings fold opens along the same edge, so the buttons make way for it. */
  private setVisible(isVisible: boolean) {
    const { node } = this;
    node.active = true;
    node.stopActions();
    node.run(fadeTo(FADE_SECONDS, isVisible ? 255 : 0), (isFinished) => {
      if (isFinished) node.active = isVisible;
    });
  }
}

export default screen(MenuTop, () => (
  <Layout alignX="right" right={110} top={12} width={270} height={BUTTON_SIZE} gapX={9}>
    {buttonsOf(topEntries)}
  </Layout>
));
