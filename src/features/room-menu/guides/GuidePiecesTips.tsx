/*
 * Asks the server for the first page of the player's bag and, if it holds phone pieces, shows
 * their count at the cannon for a few seconds. The plate starts transparent and is only faded by
 * opacity, so one instance serves repeated calls.
 */
import { Component, RichText, Sprite, screen } from '#engine';
import { BaseLinker, gx } from '#framework';
import { Panel, text as styles } from '#ui';

const PHONE_FRAGMENT = 7;
const SHOW_SECONDS = 5;

const yellow = (text: string | number) => `<color=#FFFF00>${text}</>`;

/** Tells the player at their seat how many pieces of phone credit they have. */
export class GuidePiecesTips extends Component {
  text!: RichText;

  showTips() {
    BaseLinker('GetMineBagList', { page: 1, pageSize: 100 })
      .for(this)
      .request(({ fragmentBag } = {}) => {
        // A reply without a bag, or a bag without this fragment, leaves the plate hidden.
        const entry = fragmentBag?.find(({ fragmentId }) => fragmentId === PHONE_FRAGMENT);
        if (entry) this.show(entry.price);
      }, 'ignore');
  }

  private show(count: number) {
    const { node } = this;
    this.text.string = `你已经拥有${yellow(count)}个${yellow('话费碎片')}`;
    node.setPosition(gx.ControlManager?.battery?.getAwardAnimPosition() ?? { x: 0, y: 0 });
    node.opacity = 255;
    // Without this, a second call after 3 seconds would be hidden 2 seconds later by the first
    // call's timer.
    this.cancelTimers();
    this.after(SHOW_SECONDS, () => {
      node.opacity = 0;
    });
  }
}

export default screen(GuidePiecesTips, (_, part) => (
  <Panel picture="menu-tray" width={520} height={108} opacity={0}>
    <Sprite picture="cardHF" width={76} height={76} x={-206} />
    <RichText {...styles.body} ref={part.text} x={40} y={18} />
    <RichText
      {...styles.body}
      size={21}
      string={`集齐${yellow(30)}个话费碎片可以合成${yellow(30)}元话费`}
      x={40}
      y={-18}
    />
  </Panel>
));
