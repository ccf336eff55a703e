import { Component, Digits, Label, redraw } from '#engine';
import { gx } from '#framework';
import { ACTIVITY_TYPES, isBuyable, type MallProduct } from '#platform';
import { AWARD_TYPES, awardAmount, CornerTag, colors, GoodsCard, text } from '#ui';

/** What a cell needs of the shop that it is in. */
export interface Shop extends Component {
  refreshCommonAfterBuy(product: MallProduct): void;
}

/** Award rows of these types are presents; any other row is what is sold. */
const PRESENT_NAMES: Record<number, string> = { [AWARD_TYPES.diamonds]: '钻石', [AWARD_TYPES.coins]: '金币' };

/** More expensive goods get a fancier card. Prices are in yuan. */
const lookOf = (price: number) => (price >= 300 ? 'gold' : price >= 30 ? 'epic' : 'plain');

/** One product of the shop's coin, diamond or VIP tab. */
export class CommonItem extends Component {
  private product!: MallProduct;
  private shop!: Shop;

  init(product: MallProduct, shop: Shop) {
    this.product = product;
    this.shop = shop;
    redraw(this.node, this.card());
  }

  onPay() {
    const { product, shop } = this;
    const account = gx.account;
    if (!account.onIsCanBuy(product)) return;
    account.openPay(
      product,
      shop.whileValid(() => shop.refreshCommonAfterBuy(product)),
    );
  }

  private card() {
    const { price, icon, awardsList = [], activityType, amount, discount } = this.product;
    const { width, height } = this.node;
    const sold = awardsList.filter(({ awardsType }) => !(awardsType in PRESENT_NAMES)).at(-1);
    const present = awardsList.filter(({ awardsType }) => awardsType in PRESENT_NAMES).at(-1);
    return (
      <GoodsCard
        width={width}
        height={height}
        look={lookOf(price)}
        title={
          <Digits
            font="gold-amount"
            string={sold ? `;${awardAmount(sold)}` : ''}
            size={36}
            fit={width - 80}
          />
        }
        picture={icon}
        note={present && `赠${present.awardsNum}${PRESENT_NAMES[present.awardsType]}`}
        tag={discount && activityType !== ACTIVITY_TYPES.plain ? `${discount}折` : undefined}
        price={`￥${price}`}
        isUnavailable={!isBuyable(this.product)}
        onBuy={() => this.onPay()}
      >
        {activityType === ACTIVITY_TYPES.double && <CornerTag text="双倍" x={70} y={50} />}
        {activityType === ACTIVITY_TYPES.extra && Boolean(amount) && (
          <Label {...text.count} string={`加赠${amount}`} color={colors.good} y={72} fit={width - 40} />
        )}
      </GoodsCard>
    );
  }
}
