import { Label, Sprite } from '#engine';
import { type AmountStyle, countText, type ItemCount, propById, text } from '#ui';

/** An item with its amount beside it, for a list's column: a pot's prizes are too long for the corner of a cell. */
export const PrizeAmount = ({ prize, style }: { prize: ItemCount; style: AmountStyle }) => (
  <node>
    <Sprite x={-70} ref={(it) => it.loadPropImage(propById(prize.propId).icon, 44, 44)} />
    <Label {...text.gold} string={countText(prize, style, 'x')} anchorX={0} x={-44} fit={170} />
  </node>
);
