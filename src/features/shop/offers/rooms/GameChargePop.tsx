/*
 * Shows the two daily packs of a room and sells them. Opening it with a room number loads that
 * room's products, and the answer is drawn as one card per pack; a new day repeats the request,
 * because both packs may then be bought again. A purchase passes the daily limit check before
 * payment starts, and success closes the popup with true, whereas the close button gives false.
 */
import { Label, type Node, redraw, screen } from '#engine';
import { closePopup, gx, newBuryingPoint, SdkLinker } from '#framework';
import { EVENT_NEW_DAY, type MallProduct } from '#platform';
import { OfferPop } from '#src/platform/pay/offer-pop.ts';
import { GIFT_THEMES } from '#src/room/menus/gift-themes.ts';
import { offerText } from '#src/ui/kit/offer-looks.tsx';
import {
  type Award,
  bonusText,
  CloseButton,
  countText,
  FrameWell,
  GoldPlate,
  loadContent,
  PushButton,
  Showpiece,
  TitleRibbon,
} from '#ui';
import { ProductCell, TwoRows } from '../award-cells.tsx';

/**
 * The order matters: the first entry is paired with the first product the server sends, the second
 * with the second. At x -240 and 240, cards 456 wide leave a gap of 24 between them.
 */
const PACKS = [
  {
    title: '黄金礼包',
    picture: 'coins-4',
    tint: 0xff9420,
    glow: 0xfff0a0,
    quality: 'epic',
    x: -240,
    events: { describe: 'A_VELQUIN0120001085', buy: 'A_VELQUIN0115000959' },
  },
  {
    title: '钻石礼包',
    picture: 'jewels-4',
    tint: 0x5a6cff,
    glow: 0xb8f0ff,
    quality: 'legend',
    x: 240,
    events: { describe: 'A_VELQUIN0120001087', buy: 'A_VELQUIN0115000960' },
  },
] as const;

type Pack = (typeof PACKS)[number];

const amountText = (award: Award) => bonusText(award) ?? countText(award, 'plain', 'x');

/** A room's gold pack and diamond pack, each sold once a day. */
export class GameChargePop extends OfferPop {
  readonly outsideClose = false;
  /**
   * The declare keyword only states the type and creates no field, so a value set by the base
   * class is not reset.
   */
  declare closeResult: boolean;
  view!: Node;

  init(roomId: number) {
    // A room without a theme gets an empty prefix, so its cards are titled with the pack's name
    // alone.
    const theme = GIFT_THEMES[roomId] ?? '';
    const load = () =>
      loadContent(this, SdkLinker('GetNewRoomMail').append(`/${roomId}`).showLoading(true), (products) =>
        redraw(
          this.view,
          <node>
            {PACKS.map((pack, index) => products[index] && this.card(pack, products[index], theme))}
          </node>,
        ),
      );
    load();
    this.listen(gx.account, EVENT_NEW_DAY, load);
  }

  private card(pack: Pack, product: MallProduct, theme: string) {
    const { awardsList = [], price, buyFlag } = product;
    // More than three awards need smaller cells. Four get size 88 with two in the upper row; three
    // get size 112 and fit in the upper row together.
    const cells = awardsList.map((award) => (
      <ProductCell
        award={award}
        count={amountText(award)}
        size={awardsList.length > 3 ? 88 : 112}
        quality={pack.quality}
        onDescribe={() => newBuryingPoint(pack.events.describe)}
      />
    ));
    return (
      <GoldPlate name={pack.title} width={456} height={560} look={pack.tint} x={pack.x}>
        <Showpiece picture={pack.picture} size={160} glow={pack.glow} x={-92} y={118} />
        <Label {...offerText.headline} string={theme + pack.title} size={36} y={230} />
        <Label {...offerText.headline} string={`${price}元`} size={64} x={108} y={134} fit={180} />
        <Label {...offerText.small} string="每日限购一次" x={108} y={78} />
        <FrameWell width={400} height={200} y={-66} />
        <TwoRows cells={cells} upper={cells.length === 4 ? 2 : 3} pitch={94} width={400} y={-66} />
        <PushButton
          name="BuyBtn"
          look={buyFlag === 0 ? 'off' : 'green'}
          text={buyFlag === 0 ? '已购买' : '立即购买'}
          width={260}
          height={82}
          y={-214}
          click={() => this.buy(pack, product)}
        />
      </GoldPlate>
    );
  }

  /**
   * A sold-out button is only drawn as off and still leads here, where onIsCanBuy stops the
   * purchase.
   */
  private buy(pack: Pack, product: MallProduct) {
    newBuryingPoint(pack.events.buy);
    if (!gx.account.onIsCanBuy(product, '该礼包每日限购一次，请不要重复购买！')) return;
    gx.account.openPay(product, () => {
      // The flag is set on the object the card holds, before the validity check, because the popup
      // may have been closed while the payment ran.
      product.buyFlag = 0;
      if (this.isValid) closePopup(this, true);
    });
  }
}

export default screen(GameChargePop, (pop, part) => (
  <node width={1020} height={700}>
    <node ref={part.view} y={-50} />
    <TitleRibbon title="渔场专属礼包" y={286} />
    <CloseButton x={470} y={280} click={() => closePopup(pop, false)} />
  </node>
));
