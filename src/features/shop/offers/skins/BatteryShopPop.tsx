/*
 * Runs the shop for cannon skins, in which one selected card drives the preview, the name, the
 * description and the owned note. Loading the products builds the cards, turns to the first page
 * and selects the first card; later selections arrive through onSelectItem, and the arrows move by
 * whole pages. A purchase marks its card and refreshes the note without loading the list again.
 */
import {
  type Button,
  build,
  call,
  delay,
  fadeOut,
  forever,
  Label,
  moveBy,
  type Node,
  RichText,
  redraw,
  ScrollView,
  Sprite,
  screen,
  together,
} from '#engine';
import { gx, Linker, newBuryingPoint, Toast } from '#framework';
import type { MallProduct } from '#platform';
import { OfferPop } from '#src/platform/pay/offer-pop.ts';
import { offerText } from '#src/ui/kit/offer-looks.tsx';
import {
  CannonSkinsAssets,
  colors,
  enableArrow,
  FeatureFrame,
  FittedPicture,
  FrameWell,
  loadContent,
  PageArrow,
  PushButton,
  Showpiece,
} from '#ui';
import { BatteryItem, CARD } from './battery-item.tsx';

const PAGE_SIZE = 4;
const PITCH = CARD.width + 20;
const LIST_HEIGHT = CARD.height + 20;
const SCROLL_SECONDS = 0.5;
const TAB_EVENTS = ['A_VELQUIN0114000844', 'A_VELQUIN0114000845'];

/**
 * The move is relative, so each round has to put the bullet back at 30 and make it visible again;
 * otherwise it would climb on, already faded. One round takes 0.65 seconds: 0.45 of flight and a
 * pause of 0.2.
 */
const firing = forever(
  call((bullet) => {
    bullet.y = 30;
    bullet.opacity = 255;
  }),
  together(moveBy(0.45, 0, 90), fadeOut(0.45)),
  delay(0.2),
);

/** A preview of a skin firing its bullets. */
const Preview = ({ skinId }: { skinId: number }) => (
  <node name="preview">
    <Sprite picture="blast-wave" width={260} height={56} y={-76} color={0xffe27a} />
    <FittedPicture picture={`bullet-${skinId}`} size={70} nodeRef={(it) => it.run(firing)} />
    <Showpiece picture={CannonSkinsAssets.getCannonSkin(skinId)} size={180} glow={0xd8a8ff} />
  </node>
);

/** The shop for cannon skins: a preview of the selected one above pages of cards. */
export class BatteryShopPop extends OfferPop {
  preview!: Node;
  skinName!: Label;
  description!: RichText;
  ownedNote!: Node;
  scroller!: ScrollView;
  leftArrow!: Button;
  rightArrow!: Button;
  pageLabel!: Label;
  private cards: BatteryItem[] = [];
  private selected?: BatteryItem;
  /**
   * Counted from 1, as the page label shows it.
   */
  private page = 1;

  private get pages() {
    // A page that is only partly filled counts as well: five cards make two pages.
    return Math.ceil(this.cards.length / PAGE_SIZE);
  }

  override onLoad() {
    // Products on sale have buyFlag 1 and come first. The sort is stable, so the server's order
    // holds within both groups, and it works on a copy to leave the received list untouched.
    const place = ({ buyFlag }: MallProduct) => (buyFlag === 1 ? 0 : 1);
    loadContent(this, Linker('GetBatteryGift').showMessage(false), (products) =>
      this.showCards([...products].sort((a, b) => place(a) - place(b))),
    );
  }

  private showCards(products: MallProduct[]) {
    const { content } = this.scroller;
    this.cards = products.map((product, index) => {
      // Cards are placed by their centre, half a pitch in from the start of their slot.
      const card = build(<BatteryItem name={`card-${index}`} {...CARD} x={(index + 0.5) * PITCH} />);
      return content.addChild(card).getComponent(BatteryItem)!.init(product, this);
    });
    // The width is rounded up to whole pages: five cards take the width of eight, so the second
    // page can scroll its full distance instead of stopping short.
    content.width = this.pages * PAGE_SIZE * PITCH;
    // Without products there is nothing to select or to turn to.
    if (!this.cards[0]) return;
    this.turnTo(1, 0);
    this.onSelectItem(this.cards[0]);
  }

  step(by: number) {
    const page = this.page + by;
    // Ignoring taps during a scroll keeps the page number and the visible cards together, and the
    // range check holds the page between 1 and the last.
    if (!this.scroller.isScrolling && page >= 1 && page <= this.pages) this.turnTo(page, SCROLL_SECONDS);
  }

  private turnTo(page: number, seconds: number) {
    this.page = page;
    // Page 1 starts at 0 and page 2 at four pitches; zero seconds moves there at once.
    this.scroller.scrollToOffset({ x: (page - 1) * PAGE_SIZE * PITCH }, seconds);
    this.pageLabel.string = `${page}/${this.pages}`;
    enableArrow(this.leftArrow, page > 1);
    enableArrow(this.rightArrow, page < this.pages);
  }

  onSelectItem(card: BatteryItem) {
    // Selecting the same card again would restart its preview and report the event twice.
    if (card === this.selected) return;
    const { skinId, description } = card;
    // A skin without a resource entry can still be selected and bought, but its name and preview
    // stay empty.
    const hasPreview = gx.account.batteryConfig.getResourceIndexById(skinId) !== undefined;
    // The old card has to be stopped before the field is replaced, as no other reference tells
    // which one was running.
    this.selected?.setAnimRun(false);
    this.selected = card;
    card.setAnimRun(true);
    if (description) this.description.string = description;
    this.skinName.string = hasPreview ? CannonSkinsAssets.getCannonName(skinId) : '';
    redraw(this.preview, hasPreview ? <Preview skinId={skinId} /> : <node />);
    this.updateOwnedNote();
    newBuryingPoint('A_VELQUIN0114000846');
  }

  private updateOwnedNote() {
    this.ownedNote.active = gx.account.batteryConfig.checkIsHave(this.selected?.skinId ?? 0);
  }

  onTab(index: number) {
    newBuryingPoint(TAB_EVENTS[index]!);
    // The first tab is the shop already on display, so tapping it is only reported.
    if (index > 0) Toast('活动尚未开启!').show();
  }

  onBuyItem(card: BatteryItem) {
    const report = (status: number) =>
      newBuryingPoint('A_VELQUIN0114000847', { Purchase_status: status, purchase_type: card.skinId });
    gx.account.openPay(
      card.product,
      () => {
        report(1);
        Toast('购买成功，请前往背包查看炮台！').show();
        // The report and the message are due even if the shop was closed during payment, but the
        // card and the note can be changed only while it exists.
        if (!this.isValid) return;
        card.markBought();
        // The note follows the selected card, which need not be the one just bought.
        this.updateOwnedNote();
      },
      () => report(0),
    );
  }
}

/**
 * The refs fill the fields the class declares, and the position of a tab in its list is the index
 * given to onTab; the two stand at y 200 and 122.
 */
export default screen(BatteryShopPop, (pop, part) => (
  <FeatureFrame title="炮台商城" width={1100} height={620} look={0x5a38b8}>
    {['商城', '活动'].map((title, index) => (
      <PushButton
        text={title}
        look={index === 0 ? 'gold' : 'plain'}
        width={150}
        height={66}
        x={-436}
        y={200 - index * 78}
        click={() => pop.onTab(index)}
      />
    ))}
    <node ref={part.preview} x={-170} y={132} />
    <FrameWell width={460} height={200} x={250} y={134}>
      <Label {...offerText.headline} ref={part.skinName} y={58} />
      <RichText {...offerText.line} ref={part.description} size={22} wrap={420} y={-4} />
      <Label
        {...offerText.small}
        nodeRef={part.ownedNote}
        string="已获得的炮台至背包中查看"
        color={colors.good}
        y={-70}
        active={false}
      />
    </FrameWell>
    <ScrollView
      ref={part.scroller}
      horizontal
      vertical={false}
      locked
      width={PAGE_SIZE * PITCH}
      height={LIST_HEIGHT}
      y={-114}
    >
      <node height={LIST_HEIGHT} />
    </ScrollView>
    <PageArrow side={-1} ref={part.leftArrow} x={-490} y={-114} click={() => pop.step(-1)} />
    <PageArrow side={1} ref={part.rightArrow} x={490} y={-114} click={() => pop.step(1)} />
    <Label {...offerText.line} ref={part.pageLabel} y={-266} />
  </FeatureFrame>
));
