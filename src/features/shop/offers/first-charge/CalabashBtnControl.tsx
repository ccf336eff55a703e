import { bus, Component, Sprite, screen } from '#engine';
import { CLOSE_POPUP, gx } from '#framework';
import { keepLoading, MenuIcon } from '#ui';
import { calabashLink, NONE_LEFT } from './calabash.ts';

const LOOK = { icon: 'calabash-1', caption: '葫芦礼包', color: 0x22b8a0 };

/** The menu button that shows the calabash now on offer. Its owner handles the click. */
export class CalabashBtnControl extends Component {
  override onLoad() {
    // A purchase moves on to the next calabash, or ends the offer.
    this.listen(
      bus,
      CLOSE_POPUP,
      ({ detail }) => detail === 'CalabashPop' && this.node.active && this.initPic(),
    );
  }

  initPic() {
    if (gx.account.roomConfig.isPearl()) {
      this.show();
      return;
    }
    keepLoading(this, (_done, failed) =>
      calabashLink()
        .for(this)
        .request(
          (list) => this.show(list?.[0] && (list[0].level ?? 1)),
          (_, code) => (code === NONE_LEFT ? this.show() : failed()),
        ),
    );
  }

  private show(level?: number) {
    this.node.active = level !== undefined;
    if (level) this.node.find('icon', Sprite)!.picture = `calabash-${level}`;
  }
}

export default screen(CalabashBtnControl, () => <MenuIcon look={LOOK} badges={[]} />);
