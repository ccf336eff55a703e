/*
 * Shows one pack of a chain of seven and sells it. The product comes either from the caller's list
 * or from a request, and its level selects the title, the background's tint, the picture and the
 * quality of the cells. After a payment the popup closes and the next pack is asked for, which
 * opens as a new popup. The background component must exist before a product is shown, because
 * showing one shifts its colours.
 */
import { Digits, Label, Layout, type Node, redraw, Sprite, screen } from '#engine';
import { closePopup, gx } from '#framework';
import { bridge, type MallProduct } from '#platform';
import { OfferPop } from '#src/platform/pay/offer-pop.ts';
import { breathe, offerText } from '#src/ui/kit/offer-looks.tsx';
import {
  type Award,
  awardAmount,
  CornerTag,
  colors,
  FeatureFrame,
  FrameWell,
  PushButton,
  Showpiece,
  Sparkles,
  Sprite_HSL,
} from '#ui';
import { ProductCell, paidName } from '../award-cells.tsx';
import { calabashLink, offerNextCalabash, showCalabashFailure } from './calabash.ts';

/**
 * Shared by the frame and its background picture, so that the two stay the same size.
 */
const WIDTH = 960;
const HEIGHT = 560;
/** Seconds between one calabash closing and the next opening. */
const PAUSE = 0.3;

/** By level, from 1 on. A tint is the shift of the background's hue, saturation and lightness. */
const STYLES = [
  { title: '赤焰宝葫芦', tint: [0, 0, 0], quality: 'legend' },
  { title: '橙霞宝葫芦', tint: [252, -0.3, 0.1], quality: 'epic' },
  { title: '黄金宝葫芦', tint: [314, -0.2, 0.1], quality: 'epic' },
  { title: '翡翠宝葫芦', tint: [56, -0.4, 0.1], quality: 'fine' },
  { title: '青玉宝葫芦', tint: [181, 0, 0.2], quality: 'rare' },
  { title: '蓝海宝葫芦', tint: [137, -0.3, 0.2], quality: 'fine' },
  { title: '紫金宝葫芦', tint: [196, -0.1, 0.2], quality: 'legend' },
] as const;

type Style = (typeof STYLES)[number];

/**
 * The cell's own count is blanked because the label below carries name and amount together.
 * Diamonds are told apart by their name and get sparkles; other awards get a pulsing halo.
 */
const CalabashPopItem = ({ award, style }: { award: Award; style: Style }) => (
  <ProductCell award={award} count="" size={104} quality={style.quality}>
    {award.awardsName === '钻石' ? (
      <Sparkles width={70} height={70} count={4} />
    ) : (
      <Sprite picture="halo" width={90} height={90} opacity={70} nodeRef={breathe} />
    )}
    <Label {...offerText.small} string={`${paidName(award)}x${awardAmount(award)}`} y={-70} fit={130} />
  </ProductCell>
);

/** The next of seven packs that are bought one after the other. */
export class CalabashPop extends OfferPop {
  declare closeResult: boolean;
  background!: Sprite_HSL;
  title!: Label;
  view!: Node;

  /** Offers the first product of the list, which it fetches if none is given. */
  initData(list?: MallProduct[]) {
    // A list that is given but empty isn't fetched again; it shows nothing.
    if (list) this.show(list[0]);
    else
      calabashLink()
        .for(this)
        .request((reply) => this.show(reply?.[0]), showCalabashFailure);
  }

  private show(product?: MallProduct) {
    if (!product) return;
    // The first award is taken to be the coins: only its number is used, beside a coin picture,
    // and 0 is shown if it is missing. The rest become cells.
    const { level = 1, price, cornerDesc = '', awardsList: [coins, ...others] = [] } = product;
    // Levels count from 1 and the table from 0, so level 3 takes the third style, with a hue shift
    // of 314. A level outside the table gets the first style.
    const style = STYLES[level - 1] ?? STYLES[0];
    const [hue, saturation, lightness] = style.tint;
    this.background.resetHSL(hue, saturation, lightness);
    this.title.string = style.title;
    // One app channel gets the plain word for buying; the others get the more urgent one.
    const buyText = bridge('getAppChannel').called() === 'oppo' ? '购买' : '抢购';
    // The strip of seven is centred, from x = -150 to 150. At level 3 the first three pictures are
    // opaque, the third is enlarged and the later four are faded. The cells on the right shrink
    // once there are more than three: four get a scale of 0.825.
    redraw(
      this.view,
      <node>
        <Showpiece picture={`calabash-${level}`} size={280} x={-260} y={24} glow={colors.gold} />
        <CornerTag text="限购一次" x={-380} y={180} scale={1.5} />
        <FrameWell x={-260} y={-196} width={380} height={72}>
          {STYLES.map((_, index) => (
            <Sprite
              picture={`calabash-${index + 1}`}
              width={48}
              height={48}
              x={(index - 3) * 50}
              scale={index + 1 === level ? 1.35 : 0.9}
              opacity={index < level ? 255 : 100}
            />
          ))}
        </FrameWell>
        <node x={190}>
          <Layout gapX={10} width={480} height={80} y={150}>
            <Sprite picture="coin" width={76} height={76} />
            <Digits font="gold" string={`:${coins?.awardsNum ?? 0}`} size={72} fit={380} />
          </Layout>
          <FrameWell width={480} height={176} y={6} />
          <Layout gapX={36} width={480} y={22} scale={Math.min(1, 3.3 / others.length)}>
            {others.map((award) => (
              <CalabashPopItem award={award} style={style} />
            ))}
          </Layout>
          <Label {...offerText.oldPrice} string={`原价${cornerDesc}元`} strike y={-116} />
          <node y={-190} nodeRef={breathe}>
            <PushButton
              name="BuyBtn"
              look="gold"
              text={`${price}元${buyText}`}
              width={300}
              height={90}
              click={() => this.buy(product)}
            />
          </node>
        </node>
      </node>,
    );
  }

  private buy(product: MallProduct) {
    gx.account.openPay(
      product,
      this.whileValid(() => {
        // Closed first, so that the next pack opens as a popup of its own after the pause. Closing
        // also makes the menu button look up which pack is now on offer.
        closePopup(this, true);
        // This asks the server again, and opens nothing if no pack is left or the scene has
        // changed. The failure handler stays silent when the code says none is left.
        offerNextCalabash(PAUSE, showCalabashFailure);
      }),
    );
  }
}

/**
 * The result is false when the player closes the popup and true after a purchase.
 */
export default screen(CalabashPop, (pop, part) => (
  <FeatureFrame
    title="葫芦礼包"
    titleRef={part.title}
    width={WIDTH}
    height={HEIGHT}
    onClose={() => closePopup(pop, false)}
    look={
      <Sprite
        picture="calabash-scroll"
        width={WIDTH}
        height={HEIGHT}
        nodeRef={(node) => {
          // Attached as the picture's node is created, which gives show a component to tint.
          pop.background = node.addComponent(Sprite_HSL);
        }}
      />
    }
  >
    <node ref={part.view} />
  </FeatureFrame>
));
