/*
 * Draws one shop card for a skin on sale and passes its taps on to the shop that was given to it.
 * The init method reads the product, redraws the card and looks up the nodes that later calls
 * change, so it has to run before markBought or setAnimRun. The card neither selects nor buys by
 * itself: both taps go to the shop together with the card.
 */
import { Component, fadeTo, forever, Label, type Node, redraw } from '#engine';
import type { MallProduct } from '#platform';
import { offerText } from '#src/ui/kit/offer-looks.tsx';
import { CornerTag, FittedPicture, Panel, PriceButton, TextButton } from '#ui';

export const CARD = { width: 206, height: 250 };

/**
 * Looked up by the product's cornerDesc, or by its useTime when cornerDesc is empty. A value
 * outside this table gives undefined, and the card then gets no corner tag.
 */
const DURATIONS: Partial<Record<string, string>> = {
  limit_forever: '永久',
  limit_3d: '3天',
  limit_7d: '7天',
  limit_1m: '1个月',
  limit_3m: '3个月',
  limit_6m: '6个月',
};

interface Shop {
  onSelectItem(card: BatteryItem): void;
  onBuyItem(card: BatteryItem): void;
}

/** A skin for sale. Its first award's remark is the skin's id, "#" and a description. */
export class BatteryItem extends Component {
  product!: MallProduct;
  skinId = 0;
  description?: string;
  private shop!: Shop;
  private selection!: Node;
  private buyButton!: TextButton;

  init(product: MallProduct, shop: Shop) {
    const { awardsList: [skin] = [], icon = '', price, cornerDesc, useTime, buyFlag } = product;
    // The description is rich text, whose colours contain "#" too.
    const [id, ...description] = (skin?.remark ?? '').split('#');
    const duration = DURATIONS[cornerDesc || useTime || ''];
    this.product = product;
    this.shop = shop;
    // A missing remark leaves an empty id, which becomes 0.
    this.skinId = Number(id);
    // Puts back the "#" signs that the split removed: "12#a#b" gives the id 12 and the description
    // "a#b".
    this.description = description.join('#');
    const card = redraw(
      this.node,
      <node>
        <Panel picture="card-epic" {...CARD} click={() => this.onItemClick()} />
        <Panel
          name="selection"
          picture="frame-rim"
          width={CARD.width + 8}
          height={CARD.height + 6}
          y={2}
          active={false}
        />
        <FittedPicture picture={icon} size={116} y={48} />
        <Label {...offerText.line} string={skin?.awardsName ?? ''} y={-26} fit={170} />
        <PriceButton
          name="BuyBtn"
          price={`￥${price}`}
          width={166}
          height={64}
          y={-76}
          click={() => this.onBtnBuyClick()}
        />
        {duration && <CornerTag text={duration} x={-62} y={102} />}
      </node>,
    );
    this.selection = card.find('selection')!;
    this.buyButton = card.find('BuyBtn', TextButton)!;
    // Comes after the lookup of the button, which it disables.
    if (buyFlag !== 1) this.markBought();
    return this;
  }

  markBought() {
    this.buyButton.disabled = true;
  }

  /** Turns the selection's glow on or off. */
  setAnimRun(isOn: boolean) {
    const { selection } = this;
    selection.active = isOn;
    // Ends the fades of an earlier call, so that repeated calls don't stack them and a hidden glow
    // doesn't keep running.
    selection.stopActions();
    if (isOn) selection.run(forever(fadeTo(0.6, 255), fadeTo(0.6, 170)));
  }

  onItemClick() {
    this.shop.onSelectItem(this);
  }

  onBtnBuyClick() {
    this.shop.onBuyItem(this);
  }
}
