/*
 * Builds the prize card that the levels popup clones and the card draw shows. initView fills in
 * name, picture and amount, and may be called again to give a card another prize; it leaves the
 * dimming and the glow as they are.
 */
import { Component, Digits, Label, type Node, Sprite, screen } from '#engine';
import { formatAmount, isInYuan, Panel, propById, Sparkles, text } from '#ui';
import type { DrawPrize } from './endpoints.ts';

/**
 * Used for the card itself and for the layers that must cover it exactly.
 */
export const CARD = { width: 150, height: 200 };

const ICON_SIZE = 88;

/** The face of a prize card. */
export class FreeDrawItem extends Component {
  awardName!: Label;
  awardAmount!: Digits;
  awardIcon!: Sprite;
  awardAmountUnit!: Node;
  /** Dims a card that was not chosen. */
  mask!: Node;
  glow!: Node;

  initView({ id, count }: DrawPrize) {
    // Number() makes an id or a count that arrives as a numeric string work like a number.
    const { name, icon } = propById(Number(id));
    this.awardName.string = name;
    this.awardIcon.loadPropImage(icon, ICON_SIZE, ICON_SIZE);
    this.awardAmount.string = formatAmount(Number(count));
    this.awardAmountUnit.active = isInYuan(Number(id));
    // Moves the amount 14 to the left to make room for the unit at x 28. Without a unit it returns
    // to the centre, which matters when a card is reused.
    this.awardAmount.node.x = this.awardAmountUnit.active ? -14 : 0;
  }
}

export const PrizeCard = screen(FreeDrawItem, (_, part) => (
  <node {...CARD}>
    <Panel picture="card-gold" {...CARD} />
    <Sprite picture="halo" width={150} height={150} y={10} color={0xfff6c0} />
    <Label {...text.count} ref={part.awardName} outline={text.gold.outline} y={72} fit={120} />
    <Sprite ref={part.awardIcon} y={8} />
    <Digits ref={part.awardAmount} font="white-wan" size={32} y={-60} fit={118} />
    <Label {...text.count} nodeRef={part.awardAmountUnit} string="元" x={28} y={-60} active={false} />
    <Panel
      name="AwardMask"
      nodeRef={part.mask}
      picture="card"
      {...CARD}
      color={0}
      opacity={140}
      active={false}
    />
    <Sparkles name="DrawItemPropBgAnim" nodeRef={part.glow} {...CARD} count={8} active={false} />
  </node>
));
