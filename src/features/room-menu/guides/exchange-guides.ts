import { bus, Component } from '#engine';
import { CLOSE_POPUP, gx, newBuryingPoint, Popup, Prefaber } from '#framework';
import { EVENT_PHONECHARGE_CHANGE, isOn, setStormGuideStep } from '#platform';
import { openExchangeShop } from '#src/room/menus/helpers.ts';
import { GUIDE_TYPE } from '#src/room/overlays/GuideBox.tsx';
import { GuideShadow } from '#ui';
import type { MenuLayer } from '../MenuLayer.tsx';

const GUIDES = {
  GOLD_EXCHANGE_GUIDE: { type: GUIDE_TYPE.GOLD_EXCHANGE, eventId: 'A_VELQUIN0115000007' },
  HUAFEI_EXCHANGE_GUIDE: { type: GUIDE_TYPE.HUAFEI_EXCHANGE, eventId: 'A_VELQUIN0001000199' },
};

/** 30 yuan. */
const PIECES_FOR_EXCHANGE = 300;
const GOLD_TAB = 2;
const BOX_DISTANCE = 350;
/** Where the hand leaves the button's caption readable. */
const UNDER_CAPTION = { x: -16, y: -50 };
const WARHEAD_TIP_SECONDS = 5;
const RED_PACK = 'NewPlayerRedPackPop';

/** The two one-time guides that lead from the exchange button into the exchange shop. */
export class ExchangeGuides extends Component {
  /** Whether the phone-credit guide waits for more pieces, or for the red pack to close. */
  private isWaiting = false;

  private get menu() {
    return this.node.getScript<MenuLayer>()!;
  }

  override onLoad() {
    const resume = () => this.isWaiting && this.checkHuafeiExchange();
    this.listen(gx.account, EVENT_PHONECHARGE_CHANGE, resume);
    this.listen(bus, CLOSE_POPUP, ({ detail }) => detail === RED_PACK && this.nextFrame(resume));
  }

  /** Starts at most one guide, on the next frame: by then the column has placed the button. */
  check() {
    this.nextFrame(() => this.checkGoldExchange() || this.checkHuafeiExchange());
  }

  checkGoldExchange() {
    const isDue = !gx.GameManager.getItem('GOLD_EXCHANGE_GUIDE') && isOn('GoldExchangeGuide');
    if (isDue) this.showGoldExchangeGuide();
    return isDue;
  }

  showGoldExchangeGuide() {
    this.highlight('GOLD_EXCHANGE_GUIDE', () =>
      Popup('ExchangeShopPop')
        .finally(this.whileValid(() => this.menu.initWarheadPropButton()))
        .show(
          (shop) => {
            shop.setNeedStormGuide(true);
            shop.setFirstSate(GOLD_TAB);
          },
          (result) => {
            if (result === 'changed') this.introduceStorm();
            else setStormGuideStep('declined');
          },
        ),
    );
  }

  private introduceStorm() {
    // A player who leaves before the invitation gets it at the next login.
    setStormGuideStep('due');
    if (!this.isValid) return;
    newBuryingPoint('A_VELQUIN0001000198');
    Prefaber('GetSliverWarheadTips')
      .attachTo(this.node, { x: 0, y: 100 })
      .load((tip) => tip.showFor(WARHEAD_TIP_SECONDS));
    this.after(WARHEAD_TIP_SECONDS, () => gx.account.showNewUserStormGuide());
  }

  checkHuafeiExchange() {
    this.isWaiting = !gx.GameManager.getItem('HUAFEI_EXCHANGE_GUIDE') && isOn('HuafeiExchangeGuide');
    if (!this.isWaiting || gx.account.phoneConfig.fragmentNum < PIECES_FOR_EXCHANGE) return;
    if (Popup.getScript().isPopOpen(RED_PACK)) return;
    this.isWaiting = false;
    this.highlight('HUAFEI_EXCHANGE_GUIDE', openExchangeShop);
  }

  /** A guide counts as done as soon as it shows. Without the button it stays due for another room. */
  private highlight(key: keyof typeof GUIDES, onTap: () => void) {
    const button = this.menu.exchangeShopButtonNode;
    if (!button) return;
    const { type, eventId } = GUIDES[key];
    GuideShadow(button)
      .setForce(true)
      .setShowHandTap(true, UNDER_CAPTION)
      .setCbk(onTap)
      .show(({ parent, x, y }) => {
        gx.GameManager.setItem(key, 1);
        newBuryingPoint(eventId);
        Prefaber('GuideBox')
          .attachTo(parent!)
          .load((box) => box.init(type, x - BOX_DISTANCE, y));
      });
  }
}
