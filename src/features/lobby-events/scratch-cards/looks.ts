import { type ItemCount, itemAmount, propById, text } from '#ui';

/** Text on the event's violet background. */
export const magicText = { ...text.count, color: 0xf6ecff, outline: { color: 0x24104f, width: 5 } };

export const CARD_LOOKS = {
  super: { picture: 'scratch-super', glow: 0xffb43c },
  medium: { picture: 'scratchCard', glow: 0xe48aff },
  normal: { picture: 'scratch_card_award_icon', glow: 0x5fd0ff },
};

/** An item's name and amount, as in "金币X5000". */
export const prizeText = (item: ItemCount, sign: string) =>
  propById(item.propId).name + sign + itemAmount(item);
