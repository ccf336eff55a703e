import { having, Label, Layout, type PropsOf, Sprite, screen, Toggle, ToggleGroup } from '#engine';
import { closePopup, gx, Linker, newBuryingPoint, Popup, SdkLinker, usableRows } from '#framework';
import { EVENT_NEW_DAY, isOn, type MallProduct, PRODUCT_TYPES } from '#platform';
import { OfferPop } from '#src/platform/pay/offer-pop.ts';
import { Panel, PopupFrame, PushButton, TOUCH_SIZE, text } from '#ui';
import { balances, reportInLobby } from './analytics.ts';
import GiftPanelView, { type GiftPanel } from './GiftPanel.tsx';
import GoodsShelfView, { type GoodsShelf } from './GoodsShelf.tsx';
import VipProgress from './VipProgress.tsx';

const TABS = [
  { tab: 'gold', title: '金币', icon: 'coin' },
  { tab: 'diamond', title: '钻石', icon: 'jewel' },
  { tab: 'vip', title: 'VIP特惠', icon: 'icon-vip' },
  { tab: 'gift', title: '礼包', icon: 'icon-gift' },
] as const;

type Tab = (typeof TABS)[number]['tab'];
type GoodsTab = Exclude<Tab, 'gift'>;

/** The effective VIP level from which the VIP goods are offered. */
const VIP_GOODS_LEVEL = 8;

/** The shop: coins, diamonds, VIP goods and gift chests for money. */
export class ShopPop extends OfferPop {
  /** In the order of `TABS`. An opener hides a tab by deactivating its node. */
  readonly toggles: Toggle[] = [];
  shelf!: GoodsShelf;
  giftPanel!: GiftPanel;
  private tab: Tab = 'gift';
  /** The coin and diamond lists. VIP goods are requested on every visit. */
  private readonly cachedLists = new Map<GoodsTab, MallProduct[]>();

  override onLoad() {
    const { vipLevel } = gx.account;
    this.toggleOf('vip').node.active = vipLevel >= VIP_GOODS_LEVEL && isOn('specialShop');
    this.listen(gx.account, EVENT_NEW_DAY, () => this.onNewDay());
  }

  /** Limits and promotions have changed. */
  private onNewDay() {
    this.cachedLists.clear();
    if (Popup.getScript().isPopOpen('ShopPop')) this.showTab(this.tab);
  }

  override onEnable() {
    // The popup cache also enables it, while it is closed.
    if (Popup.getScript().isPopOpen('ShopPop')) this.init();
  }

  /** Every opening starts on the gift tab. */
  init() {
    const gift = this.toggleOf('gift');
    if (gift.isChecked) this.showTab('gift');
    else gift.isChecked = true;
  }

  showTab(tab: Tab) {
    this.tab = tab;
    this.giftPanel.node.active = tab === 'gift';
    this.shelf.node.active = tab !== 'gift';
    if (tab === 'gift') {
      newBuryingPoint('A_VELQUIN0115000961', balances());
      this.giftPanel.init();
      return;
    }
    if (tab === 'gold') reportInLobby('A_VELQUIN0114000939');
    if (tab === 'diamond') reportInLobby('A_VELQUIN0114000938');
    const cached = this.cachedLists.get(tab);
    if (cached) this.shelf.show(cached, this);
    else this.loadGoods(tab);
  }

  /** A purchase can use up a limit or a promotion. */
  refreshCommonAfterBuy(product: MallProduct) {
    // VIP goods have limits: they are not sold again before the new list has arrived.
    if (this.tab === 'vip') product.buyFlag = 0;
    if (this.tab !== 'gift') this.loadGoods(this.tab);
  }

  onVipPrivileges() {
    reportInLobby('A_VELQUIN0114000940');
    closePopup(this);
    Popup('VipPrivilegeNewPop').show((pop) => {
      pop.fromStr = 'shop';
    });
  }

  private loadGoods(tab: GoodsTab) {
    goodsRequest(tab)
      .for(this)
      .finally(this.whileValid(() => this.shelf.offerRetry(() => this.showTab(this.tab))))
      .request((reply) => {
        const products = usableRows(reply) ?? [];
        if (products.length && tab !== 'vip') this.cachedLists.set(tab, products);
        // The player may have chosen another tab while the request ran.
        if (tab === this.tab) this.shelf.show(products, this);
      }, 'ignore');
  }

  private toggleOf(tab: Tab) {
    return this.toggles[TABS.findIndex((each) => each.tab === tab)]!;
  }
}

const goodsRequest = (tab: GoodsTab) =>
  tab === 'vip'
    ? SdkLinker('GetGiftInfoByType', { productType: PRODUCT_TYPES.vipGoods, sort: 0 })
    : Linker('GetShopConfigList')
        .append(tab === 'gold' ? '/1' : '/2')
        .showLoading(true);

const SIDE_WIDTH = 230;

const ShopTab = ({ title, icon, ...rest }: PropsOf<Toggle> & { title: string; icon: string }) => (
  <Toggle shrinks={false} width={SIDE_WIDTH} height={TOUCH_SIZE} {...rest}>
    <Panel picture="tab" width={SIDE_WIDTH} height={TOUCH_SIZE} />
    <Panel name="mark" picture="tab-on" width={SIDE_WIDTH} height={TOUCH_SIZE} />
    <Sprite picture={icon} width={46} height={46} x={-70} y={1} />
    <Label {...text.heading} string={title} size={28} x={24} y={1} fit={130} />
  </Toggle>
);

export default screen(ShopPop, (pop, part) => (
  <PopupFrame title="商城" width={1200} height={660} y={-16}>
    <node x={-444}>
      <Layout
        type="column"
        alignY="top"
        gapY={8}
        width={SIDE_WIDTH}
        height={280}
        y={140}
        also={having(ToggleGroup)}
      >
        {TABS.map(({ tab, title, icon }) => (
          <ShopTab
            name={tab}
            title={title}
            icon={icon}
            toggle={() => pop.showTab(tab)}
            ref={(it) => pop.toggles.push(it)}
          />
        ))}
      </Layout>
      <VipProgress y={-112} />
      <PushButton
        text="VIP特权"
        look="gold"
        width={SIDE_WIDTH}
        height={68}
        y={-256}
        click={() => pop.onVipPrivileges()}
      />
    </node>
    <GoodsShelfView ref={part.shelf} active={false} x={124} y={-8} />
    <GiftPanelView ref={part.giftPanel} x={124} y={-8} />
  </PopupFrame>
));
