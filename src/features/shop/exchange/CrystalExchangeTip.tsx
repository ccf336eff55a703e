/*
 * Shows the price and the prize of one crystal offer and asks the player to confirm. The opener
 * passes the entry to `init`, which fills the parts that the screen below has bound. Confirming
 * closes the popup with `true`; cancelling closes it without a result, so the opener must treat a
 * missing result as a refusal.
 */
import { Component, Label, Layout, type Node, Sprite, screen } from '#engine';
import { closePopup } from '#framework';
import { CornerTag, colors, Panel, PopupFrame, PushButton, text } from '#ui';
import { crystalPrizeOf } from './crystal-prize.ts';
import type { CrystalEntry } from './endpoints.ts';

/** Asks before crystals are spent. */
export class CrystalExchangeTip extends Component {
  declare closeResult: true;
  price!: Label;
  prizeName!: Label;
  picture!: Sprite;
  count!: Label;
  freeMark!: Node;

  init(entry: CrystalEntry) {
    const { amount, isYuan, isFreeProp, name, picture } = crystalPrizeOf(entry);
    this.price.string = `x${entry.crystalNum}`;
    // Prizes counted in yuan get the unit and the word for fragments: an amount of 5 gives "5元",
    // the name, then "碎片". Others show just the amount and the name.
    this.prizeName.string = isYuan ? `${amount}元${name}碎片` : `${amount}${name}`;
    this.picture.loadPropImage(picture, 82, 82);
    this.count.string = String(amount);
    // The corner tag is for the two free-use props that crystalPrizeOf recognises.
    this.freeMark.active = isFreeProp;
  }
}

export default screen(CrystalExchangeTip, (pop, part) => (
  <PopupFrame title="魔晶兑换" width={720} height={470} closable={false}>
    <Layout type="row" gapX={8} width={640} height={50} y={128}>
      <Label {...text.heading} string="是否花费" />
      <Sprite picture="magicCrystal" width={46} height={46} />
      <Label {...text.gold} ref={part.price} />
      <Label {...text.heading} string="来兑换" />
      <Label {...text.heading} ref={part.prizeName} color={colors.good} fit={260} />
    </Layout>
    <Sprite picture="halo" width={340} height={240} color={0xe29bff} />
    <Panel picture="card-epic" width={150} height={164}>
      <Sprite ref={part.picture} y={18} />
      <Label {...text.count} ref={part.count} size={26} y={-46} fit={120} />
      <CornerTag nodeRef={part.freeMark} text="免费" x={-52} y={70} />
    </Panel>
    <PushButton text="取消" look="plain" x={-130} y={-150} click={() => closePopup(pop)} />
    <PushButton text="确定" x={130} y={-150} click={() => closePopup(pop, true)} />
  </PopupFrame>
));
