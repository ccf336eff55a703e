import { Label } from '#engine';
import { type AmountStyle, countText, FittedPicture, type ItemCount, propById, text } from '#ui';

/** An item with its amount beside it, for a list's column: a pot's prizes are too long for the corner of a cell. */
export const PrizeAmount = ({ prize, style }: { prize: ItemCount; style: AmountStyle }) => (
  <node>
    <FittedPicture picture={propById(prize.propId).icon} size={44} x={-70} />
    <Label {...text.gold} string={countText(prize, style, 'x')} anchorX={0} x={-44} fit={170} />
  </node>
);
