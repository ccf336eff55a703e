/*
 * Shows one discounted product and sells it. On load it asks the server for the product that fits
 * the account's VIP level, then draws the first award as a headline and the others as a row of
 * cells. The buy button leads to the account's payment, whose callback records the purchase, tells
 * the room's menu and closes the popup. The clock is separate from this path: it stays hidden
 * until a caller sends a time through updateCountdown.
 */
import { Label, Layout, type Node, redraw, Sprite, screen } from '#engine';
import { closePopup, gx, SdkLinker } from '#framework';
import { type MallProduct, PRODUCT_TYPES, rememberChancePurchase } from '#platform';
import { OfferPop } from '#src/platform/pay/offer-pop.ts';
import { breathe, offerText } from '#src/ui/kit/offer-looks.tsx';
import { colors, countText, FeatureFrame, FrameWell, loadContent, PriceButton, Showpiece } from '#ui';
import { ProductCell } from '../award-cells.tsx';

/** A discounted pack for a player who has run out of coins. The gift button of the room's menu runs its countdown. */
export class ChanceGiftPop extends OfferPop {
  readonly outsideClose = false;
  declare closeResult: 'success';
  view!: Node;
  clock!: Node;
  countdown!: Label;

  /**
   * The sort sent is the VIP level plus one, so level 0 asks for sort 1. A reply without a first
   * product draws nothing.
   */
  override onLoad() {
    loadContent(
      this,
      SdkLinker('GetGiftInfoByType', {
        productType: PRODUCT_TYPES.chanceGift,
        sort: gx.account.vipLevel + 1,
      }),
      ([product]) => product && this.show(product),
    );
  }

  /**
   * Called from outside with a ready text. The clock starts inactive, so the first call is also
   * what makes it appear. "04:59" is shown as "04：59", with the wide colon.
   */
  updateCountdown(time: string) {
    this.clock.active = true;
    this.countdown.string = time.replace(':', '：');
  }

  private show(product: MallProduct) {
    // Without an awards list, main is undefined and the headline is left out. The others shrink to
    // fit their row: three keep full size, while five get 3.3 / 5 = 0.66.
    const { price, cornerDesc = '', awardsList: [main, ...others] = [] } = product;
    redraw(
      this.view,
      <node>
        {main && (
          <Layout gapX={8} width={480} height={131} y={130}>
            <Showpiece picture={main.awardsImage} size={110} width={131} height={131} glow={colors.gold} />
            <Label {...offerText.headline} string={main.awardsName + countText(main)} size={52} fit={330} />
          </Layout>
        )}
        <FrameWell width={480} height={166} y={-16} />
        <Layout gapX={40} width={480} y={0} scale={Math.min(1, 3.3 / others.length)}>
          {others.map((award) => (
            <ProductCell award={award} count="" size={100}>
              <Label
                {...offerText.small}
                string={award.awardsName + countText(award, 'wan', 'x')}
                y={-68}
                fit={130}
              />
            </ProductCell>
          ))}
        </Layout>
        <Label {...offerText.oldPrice} string={`原价:${cornerDesc}元`} strike y={-126} />
        <node y={-196} nodeRef={breathe}>
          <PriceButton
            name="BuyBtn"
            look="main"
            price={`￥${price}`}
            width={300}
            height={90}
            click={() => this.buy(product)}
          />
        </node>
      </node>,
    );
  }

  private buy(product: MallProduct) {
    gx.account.openPay(product, () => {
      // The purchase is recorded and the menu told even if the popup has gone by now. Only the
      // closing needs a valid popup.
      rememberChancePurchase();
      gx.ControlManager?.menuLayer?.superBagBtn?.onHideChanceGift();
      if (this.isValid) closePopup(this, 'success');
    });
  }
}

export default screen(ChanceGiftPop, (_, part) => (
  <FeatureFrame title="转运礼包" width={940} height={560} look={0x2cb84a}>
    <Showpiece picture="offer-clover" size={230} x={-260} y={60} glow={0xf4ffb0} />
    <Label {...offerText.headline} string="时来运转 就在此刻" size={36} x={-260} y={-116} />
    <FrameWell nodeRef={part.clock} active={false} width={260} height={68} x={-260} y={-192}>
      <Sprite picture="menu-chance" width={52} height={52} x={-88} />
      <Label {...offerText.line} ref={part.countdown} size={38} x={28} fit={160} />
    </FrameWell>
    <node ref={part.view} x={180} />
  </FeatureFrame>
));
