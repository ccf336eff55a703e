/*
 * Sells the gift that lifts the cannon to the level a locked room asks for. The room's mark
 * selects the title, the picture, the side the picture stands on and the product to request; the
 * first product of the answer is then drawn as rows of awards with a price and a button. Payment
 * starts only if the product may still be bought, and success closes the popup with true.
 */
import { Label, Layout, type Node, redraw, screen } from '#engine';
import { closePopup, gx, newBuryingPoint, ROOM, roomOfMark, SdkLinker } from '#framework';
import type { MallProduct } from '#platform';
import { OfferPop } from '#src/platform/pay/offer-pop.ts';
import { breathe, offerText } from '#src/ui/kit/offer-looks.tsx';
import {
  type Award,
  CornerTag,
  FeatureFrame,
  FrameWell,
  ItemCell,
  loadContent,
  PushButton,
  Showpiece,
} from '#ui';

/**
 * The fallback for a room that has no entry in GIFTS; its -1 goes into the request in place of a
 * room number.
 */
const GENERAL = { shopId: -1, title: '炮倍直升礼包', hero: 'fish_meirenyu' };
/**
 * Shared by the normal and the VIP room, so both request the product of ROOM.dragonBall.
 */
const DRAGON_BALL = { shopId: ROOM.dragonBall, title: '龙珠直升礼包', hero: 'fish_nezha' };

const GIFTS: Partial<Record<number, typeof GENERAL>> = {
  [ROOM.crystal]: { shopId: ROOM.crystal, title: '魔晶直升礼包', hero: 'fish_zimojing' },
  [ROOM.dragonBall]: DRAGON_BALL,
  [ROOM.vipDragonBall]: DRAGON_BALL,
  [ROOM.pirate]: { shopId: ROOM.pirate, title: '海盗直升礼包', hero: 'fish_haidao3' },
  [ROOM.blueHole]: { shopId: ROOM.blueHole, title: '麒麟直升礼包', hero: 'fish_qilinjushou' },
  [ROOM.shipwreck]: { shopId: ROOM.shipwreck, title: '巨龙直升礼包', hero: 'fish_yuangujulong' },
  [ROOM.dragonPalace]: { shopId: ROOM.dragonPalace, title: '龙宫直升礼包', hero: 'fish_shenhaijulong' },
};

/** These rooms have the picture on the left, the others on the right. */
const FIRST_LAYOUT: number[] = [ROOM.poker, ROOM.crystal];

/** Whether a product's row only describes the room, and is not an award. */
const isRoomRow = ({ remark = '' }: Award) => remark.split('/')[1] === 'roomtype';

/** With `marksGifts`, money stands out and all but the cannon is flagged as a gift. */
function AwardLine({ award, marksGifts }: { award: Award; marksGifts: boolean }) {
  // A remark can carry a second part after a slash, which isRoomRow tests. Ordinary rows show only
  // the text before the slash, while rows with marksGifts show the remark whole.
  const { awardsName, awardsImage, remark = '' } = award;
  const standsOut = marksGifts && /话费|金币/.test(awardsName);
  return (
    <FrameWell width={450} height={84}>
      <ItemCell picture={awardsImage} size={72} quality={standsOut ? 'legend' : 'rare'} x={-180} />
      <Label
        {...(standsOut ? offerText.headline : offerText.line)}
        string={marksGifts ? remark : remark.split('/')[0]}
        size={28}
        anchorX={0}
        x={-128}
        fit={330}
      />
      {marksGifts && !awardsName.includes('炮') && <CornerTag text="赠" x={-208} y={28} scale={0.7} />}
    </FrameWell>
  );
}

/** The gift that raises the cannon to the level of a locked room. */
export class UpToOneHundredPop extends OfferPop {
  declare closeResult: boolean;
  title!: Label;
  hero!: Node;
  view!: Node;

  override onLoad() {
    newBuryingPoint('A_VELQUIN0117001029');
  }

  init(mark?: string) {
    const room = roomOfMark(mark);
    // The layout below goes by the room and not by the gift, so ROOM.poker uses the general gift
    // and still has its picture on the left.
    const { shopId, title, hero } = GIFTS[room] ?? GENERAL;
    const side = FIRST_LAYOUT.includes(room) ? -1 : 1;
    const marksGifts = shopId === ROOM.crystal && Boolean(gx.ChannelManager.isShenLanLieChangVersion());
    this.title.string = title;
    // Picture and awards take opposite sides: with side 1 they stand at 250 and -230, with side -1
    // at -250 and 230. The drawing in show relies on both values being set already.
    this.hero.x = side * 250;
    this.view.x = side * -230;
    redraw(this.hero, <Showpiece picture={hero} size={290} glow={0x9ff0ff} y={84} />);
    // Only the first product is used, and an empty answer draws nothing.
    loadContent(
      this,
      SdkLinker('GetUpToThreeHundred').append(`/${shopId}`).showLoading(true),
      ([product]) => product && this.show(product, marksGifts),
    );
  }

  private show(product: MallProduct, marksGifts: boolean) {
    const { awardsList: rows = [], price } = product;
    // The rows stay complete on screen, but the product handed to the payment leaves out the row
    // that merely describes the room. With marksGifts nothing is left out.
    const awardsList = marksGifts ? rows : rows.filter((award) => !isRoomRow(award));
    // Up to four rows keep their full size, and five shrink to 4.2 / 5 = 0.84, which turns their
    // 468 of height into about 393 and fits the 400 available. The price and button are shifted by
    // hero.x - view.x, so they end up under the picture although they belong to the view.
    redraw(
      this.view,
      <node>
        <Layout type="column" gapY={12} width={450} height={400} scale={Math.min(1, 4.2 / rows.length)}>
          {rows.map((award) => (
            <AwardLine award={award} marksGifts={marksGifts} />
          ))}
        </Layout>
        <Label {...offerText.small} string="炮解锁奖励通过邮件补发，请注意邮箱查收" y={-228} />
        <node x={this.hero.x - this.view.x}>
          <Label {...offerText.headline} string={`仅需${price}元`} size={48} y={-112} />
          <node y={-200} nodeRef={breathe}>
            <PushButton
              name="BuyBtn"
              text="获取"
              width={280}
              height={88}
              click={() => this.buy({ ...product, awardsList })}
            />
          </node>
        </node>
      </node>,
    );
  }

  private buy(product: MallProduct) {
    newBuryingPoint('A_VELQUIN0120001101');
    if (!gx.account.onIsCanBuy(product, '您已经购买过直升礼包，请不要重复购买')) return;
    gx.account.openPay(
      product,
      () => {
        newBuryingPoint('A_VELQUIN0117001030', { Recharge_Award: product.awardsList, Recharge_state: 1 });
        // The player can close the popup before the payment ends, so it is closed here only if it
        // still exists. A failed payment is merely reported and leaves it open for another try.
        if (this.isValid) closePopup(this, true);
      },
      () => newBuryingPoint('A_VELQUIN0117001030', { Recharge_state: 0 }),
    );
  }
}

export default screen(UpToOneHundredPop, (pop, part) => (
  <FeatureFrame
    titleRef={part.title}
    width={1000}
    height={580}
    look={0x4a50e8}
    onClose={() => closePopup(pop, false)}
  >
    <node ref={part.hero} />
    <node ref={part.view} />
  </FeatureFrame>
));
