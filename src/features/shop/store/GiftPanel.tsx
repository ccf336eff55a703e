/*
 * Draws the shop's two gift chests and sells the one on view. `init` requests both, `show` stores
 * the reply, and `draw` rebuilds the offer from that reply, the chosen tab and the player's own
 * VIP level. Drawing also records in `shown` what is on screen, and a purchase takes its product
 * and tab from there. After a payment the chests are requested again, which leads back through
 * `show` to `draw`.
 */
import { Component, Digits, Label, Layout, type Node, redraw, Sprite, screen, stage } from '#engine';
import { gx, Linker, newBuryingPoint, Popup } from '#framework';
import type { MallProduct } from '#platform';
import { AWARD_TYPES, AwardRow, keepRequesting, loadContent, Panel, PriceButton, TabBar, text } from '#ui';
import { balances, reportInLobby } from './analytics.ts';
import { CHESTS, Chest, type ChestTab } from './chests.tsx';
import type { GiftChests } from './endpoints.ts';

const FIRST_CHARGE_TITLES = ['小资首充宝箱礼包', '尊贵首充宝箱礼包'];
const VIP_TITLES = ['小资神秘宝箱礼包', '尊贵神秘宝箱礼包'];

const TAB_EVENTS = { 1: 'A_VELQUIN0114000941', 2: 'A_VELQUIN0114000942' };

/** A time-limited VIP level doesn't count here. */
const ownVipLevel = () => gx.account._vipLevel ?? 0;

/** The shop's gift tab: two chests, which are first-charge chests until the player has a VIP level. */
export class GiftPanel extends Component {
  tabBar!: TabBar;
  view!: Node;
  private tab: ChestTab = 1;
  private chests?: GiftChests;
  /**
   * What was drawn last. It can differ from `tab`: if the reply holds no product for the chosen
   * tab, both this and the view stay as they were, so a purchase still matches the screen.
   */
  private shown?: { product: MallProduct; tab: ChestTab };

  init() {
    loadContent(this, Linker('GetVipGift').showLoading(true), (chests) => this.show(chests));
  }

  toggleClick(tab: ChestTab) {
    // The order matters: `draw` reads `tab` and refreshes `shown`, and the report then takes its
    // awards from `shown`.
    this.tab = tab;
    this.draw();
    reportInLobby(TAB_EVENTS[tab], { Recharge_Award: this.shown?.product.awardsList });
  }

  onBuyClick() {
    if (!this.shown) return;
    const { product, tab } = this.shown;
    const account = gx.account;
    newBuryingPoint('A_VELQUIN0115000962', balances());
    if (!account.onIsCanBuy(product)) return;
    // Read before the payment, because another visit to the gift tab may replace `chests` while
    // the payment runs. 0 means that no box follows.
    const treasure = this.chests?.treasure?.[product.bizId] ?? 0;
    const { scene } = stage;
    account.openPay(product, () => {
      // Not sold again before the new chests have arrived.
      product.buyFlag = 0;
      // The box is shown even if the shop has closed, but not in another scene. Its coins came with the payment.
      if (treasure > 0 && scene === stage.scene) {
        Popup('VipBoxAwardPop').show((box) => box.initView(tab, treasure));
      }
      // Only the reload depends on the panel still existing; the box above does not.
      if (this.isValid) keepRequesting(this, Linker('GetVipGift'), (chests) => this.show(chests));
    });
  }

  private show({ dataList, treasure }: GiftChests) {
    this.chests = { dataList, treasure };
    this.draw();
  }

  private draw() {
    const { tab } = this;
    // Tabs count from 1 and the list from 0, so tab 2 reads `dataList[1]`.
    const product = this.chests?.dataList[tab - 1];
    if (!product) return;
    const vipLevel = ownVipLevel();
    this.shown = { product, tab };
    this.tabBar.setTabs(vipLevel ? VIP_TITLES : FIRST_CHARGE_TITLES, tab - 1);
    redraw(
      this.view,
      <Offer product={product} tab={tab} vipLevel={vipLevel} onBuy={() => this.onBuyClick()} />,
    );
  }
}

interface OfferProps {
  product: MallProduct;
  tab: ChestTab;
  vipLevel: number;
  onBuy: () => void;
}

function Offer({ product, tab, vipLevel, onBuy }: OfferProps) {
  // For a chest, `cornerDesc` is the original total price in yuan, while the goods shelf reads the
  // same field as a number of purchases left.
  const { awardsList = [], buyFlag, cornerDesc = '', price } = product;
  const isFirstCharge = vipLevel === 0;
  const isBuyable = buyFlag === 1;
  const audience = isFirstCharge ? '新用户专属礼包' : `vip${vipLevel}用户专属礼包`;
  // A first-charge chest shows its coins as the headline instead of a cell.
  const coins = isFirstCharge
    ? awardsList.filter(({ awardsType }) => awardsType === AWARD_TYPES.coins).at(-1)
    : undefined;
  // With a headline, every coin row leaves the cells: 200000 coins and 50 diamonds give the
  // headline `:200000` and one cell. Without one, the comparison is with undefined, so rows of all
  // types stay.
  const cells = awardsList.filter(({ awardsType }) => awardsType !== coins?.awardsType);
  return (
    <Panel picture={tab === 1 ? 'card-epic' : 'card-gold'} width={870} height={500}>
      <Chest tab={tab} isOpen={isFirstCharge} x={-238} y={10} />
      <Label
        {...text.count}
        string={`( ${isBuyable ? audience : '购买次数已达上限'} )`}
        size={24}
        x={-238}
        y={-184}
        fit={340}
      />
      <node x={180}>
        <Label
          {...text.title}
          string={isFirstCharge ? '首次充值 超值回馈' : 'VIP越高 惊喜越多'}
          size={44}
          y={184}
          fit={440}
        />
        {coins && <CoinHeadline coins={coins.awardsNum} />}
        {!isFirstCharge && <BoxTip tab={tab} />}
        <Panel picture="well" width={450} height={140} y={-20} />
        <AwardRow awards={cells} size={96} gap={8} width={424} quality="legend" y={-20} />
        <Label {...text.count} string={`合计原价：${cornerDesc}元`} size={24} y={-118} />
        <PriceButton
          name="BuyBtn"
          price={isBuyable ? `￥${price}` : '已购买'}
          disabled={!isBuyable}
          width={280}
          height={88}
          y={-184}
          click={onBuy}
        />
      </node>
    </Panel>
  );
}

/**
 * Takes the same place as `BoxTip`. They can't overlap, as `coins` is set only for a first-charge
 * chest and the tip is drawn only for the others.
 */
const CoinHeadline = ({ coins }: { coins: number }) => (
  <Layout gapX={10} width={440} height={80} y={102}>
    <Sprite picture="coin" width={72} height={72} />
    <Digits font="gold" string={`:${coins}`} size={68} fit={340} />
  </Layout>
);

const BoxTip = ({ tab }: { tab: ChestTab }) => (
  <Layout gapX={12} width={440} height={80} y={102}>
    <Sprite picture={`${CHESTS[tab].picture}-open`} width={80} height={70} />
    <Label {...text.gold} string="加送神秘宝箱，必得金币" size={30} />
  </Layout>
);

/**
 * The tab bar counts from 0, so its index is turned back into a `ChestTab` here, the reverse of
 * the `tab - 1` in `draw`.
 */
export default screen(GiftPanel, (panel, part) => (
  <node>
    <TabBar
      ref={part.tabBar}
      width={878}
      y={256}
      change={(index) => panel.toggleClick(index === 0 ? 1 : 2)}
    />
    <node ref={part.view} y={-36} />
  </node>
));
