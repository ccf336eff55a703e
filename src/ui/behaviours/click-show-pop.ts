import { CLICK, Component } from '#engine';
import { Popup, type ScreenName } from '#framework';

/** Opens a popup when the button on its node is clicked. */
export class ClickShowPop extends Component {
  popName!: ScreenName;

  override onLoad() {
    this.listen(this.node, CLICK, () => Popup(this.popName).show());
  }
}
