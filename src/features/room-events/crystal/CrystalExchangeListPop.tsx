/*
 * Lists the crystal offers as a horizontal row of cards and closes with the index of the card
 * whose button was pressed. On start the offers are loaded through the shared `crystals()` object,
 * and one card per offer is then built into the scroll view. Dragging and the two arrows move the
 * same scroll offset, from which `update` derives whether each arrow is enabled.
 */
import { type Button, build, Component, clamp, Digits, Layout, ScrollView, Sprite, screen } from '#engine';
import { closePopup, newBuryingPoint } from '#framework';
import type { CrystalOffer } from '#platform';
import { AwardRow, enableArrow, loadThrough, PageArrow, Panel, PushButton, Sparkles } from '#ui';
import { Balances, bulletOf, CrystalFrame, crystals, prizesOf } from './parts.tsx';

const CARD = { width: 264, height: 400 };
const GAP = 20;
/**
 * The distance between the left edges of neighbouring cards, 264 + 20 = 284. Three cards in view
 * take 3 * 284 - 20 = 832, as the last one needs no gap.
 */
const PITCH = CARD.width + GAP;
const CARDS_IN_VIEW = 3;
/** An arrow is disabled when the list is within this distance of that end. */
const END_ZONE = 10;

/** The crystal room's offers, side by side. Its result is the index of the chosen one. */
export class CrystalExchangeListPop extends Component {
  readonly outsideClose = false;
  declare closeResult: number;
  scroller!: ScrollView;
  previous!: Button;
  next!: Button;

  override onLoad() {
    newBuryingPoint('A_VELQUIN0117001035');
  }

  override start() {
    loadThrough(
      this,
      (done, failed) => crystals().refreshCrystalConfig(done, failed),
      () => this.showOffers(),
    );
  }

  /**
   * Polls the offset, because the list also moves by dragging and grows when the offers arrive,
   * not just through `step`.
   */
  override update() {
    const { offset, maxOffset } = this.scroller;
    enableArrow(this.previous, offset.x > END_ZONE);
    enableArrow(this.next, offset.x < maxOffset.x - END_ZONE);
  }

  /**
   * Rounds to the nearest card before stepping, so a list left between two cards lines up again:
   * from offset 300, a step of 1 gives round(300 / 284) + 1 = 2, hence 568, limited to the end of
   * the list. Presses during a scroll are ignored.
   */
  step(by: 1 | -1) {
    const { scroller } = this;
    if (scroller.isScrolling) return;
    const index = Math.round(scroller.offset.x / PITCH) + by;
    scroller.scrollToOffset({ x: clamp(index * PITCH, 0, scroller.maxOffset.x) }, 0.5);
  }

  /**
   * The index passed to `closePopup` is the position in `crystalConfig`, and `CrystalExchangePop`
   * looks the offer up by it, so the cards must not be filtered or sorted here.
   */
  private showOffers() {
    for (const [index, offer] of (crystals().crystalConfig ?? []).entries()) {
      const choose = () => {
        newBuryingPoint('A_VELQUIN0007000166', bulletOf(offer));
        closePopup(this, index);
      };
      this.scroller.content.addChild(build(<OfferCard offer={offer} click={choose} />));
    }
  }
}

const OfferCard = ({ offer, click }: { offer: CrystalOffer; click: () => void }) => (
  <Panel name={`offer-${offer.id}`} picture="card-epic" {...CARD}>
    <Sprite picture="halo" width={260} height={220} color={0x9ff0ff} y={116} />
    <Sprite picture="crystal-cluster" width={143} height={130} y={116} />
    <Sparkles width={150} height={110} y={120} count={2} />
    <AwardRow awards={prizesOf(offer)} size={104} width={224} quality="legend" y={8} />
    <Sprite picture="magicCrystal" width={48} height={48} x={-56} y={-76} />
    <Digits font="white" size={38} string={String(offer.crystalNum)} anchorX={0} fit={130} x={-26} y={-76} />
    <PushButton name="choose" text="兑换" y={-144} click={click} />
  </Panel>
);

export default screen(CrystalExchangeListPop, (pop, part) => (
  <CrystalFrame title="魔晶兑换" width={1080} height={620}>
    <Balances y={204} />
    <ScrollView
      ref={part.scroller}
      horizontal
      vertical={false}
      width={CARDS_IN_VIEW * PITCH - GAP}
      height={CARD.height}
      y={-56}
    >
      <Layout gapX={GAP} height={CARD.height} grows />
    </ScrollView>
    <PageArrow side={-1} ref={part.previous} x={-462} y={-50} click={() => pop.step(-1)} />
    <PageArrow side={1} ref={part.next} x={462} y={-50} click={() => pop.step(1)} />
  </CrystalFrame>
));
