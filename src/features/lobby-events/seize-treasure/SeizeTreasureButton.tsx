/*
 * Shows the lottery's icon, and on a tap fetches the switches afresh before it decides whether to
 * open the popup.
 */
import { Component, screen } from '#engine';
import { gx, Popup, Toast } from '#framework';
import { isOn } from '#platform';
import { MenuIcon } from '#ui';

const LOOK = { icon: 'treasureTicket', caption: '全民夺宝', color: 0x6a5cf0 };

/** Opens the lottery from the lobby or a room, if it is still running. */
export class SeizeTreasureButton extends Component {
  onTreasureClick() {
    gx.account.switchConfig.refreshData(
      this.whileValid(() => {
        // Read only after the refresh, since the lottery may have ended while the icon was on
        // screen. In that case the icon hides itself.
        if (isOn('seizeTreasure')) {
          Popup('SeizeTreasurePop').show();
          return;
        }
        Toast('活动已结束！').show();
        this.node.active = false;
      }),
    );
  }
}

export default screen(SeizeTreasureButton, (button) => (
  <MenuIcon look={LOOK} badges={[]} click={() => button.onTreasureClick()} />
));
