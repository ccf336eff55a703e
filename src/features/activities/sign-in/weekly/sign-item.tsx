/*
 * Draws one weekday cell from its award row and its place relative to today. It keeps no state:
 * the calendar builds new cells at each redraw, and a press only calls `onSign`. Past days are
 * masked whether or not they were signed; the tick tells the two apart.
 */
import { Button, Label, type NodeProps, Sprite } from '#engine';
import type { SignRow } from '#platform';
import { CornerTag, countText, FittedPicture, FrameWell, Glory, Panel, propById, Sparkles, text } from '#ui';

/**
 * Indexed by `weekday - 1`, so Monday reads the first character and Sunday the seventh.
 */
const NAMES = '一二三四五六日';
const SIZE = { width: 142, height: 236 };

interface SignItemProps extends NodeProps {
  /** 1 for Monday to 7 for Sunday, as is `today`. */
  weekday: number;
  today: number;
  row?: SignRow;
  isSigned: boolean;
  onSign: () => void;
}

/** One day of the weekly calendar. Today's cell can be pressed until it is signed. */
export function SignItem({ weekday, today, row, isSigned, onSign, ...rest }: SignItemProps) {
  const awards = row?.propInfos ?? [];
  const [first] = awards;
  // Gates the glow, the sparkles and the button, so that no other cell reacts to a press.
  const isDue = weekday === today && !isSigned;
  // A single award shows its own icon, several share a gift, and a day without awards gets no
  // picture.
  const picture = first && (awards.length === 1 ? propById(first.propId).icon : 'icon-gift');
  const description = awards
    .map((award) => propById(award.propId).name + countText(award, 'plain'))
    .join('\n');
  return (
    <node name={`day${weekday}`} {...SIZE} {...rest}>
      <Panel picture={isSigned || weekday === today ? 'card-gold' : 'card'} {...SIZE} />
      {isDue && <Glory size={190} y={16} />}
      <Label {...text.count} string={`星期${NAMES[weekday - 1]}`} size={26} y={84} />
      {picture && <FittedPicture picture={picture} size={84} y={16} />}
      <Label {...text.count} string={description} size={21} lineHeight={25} y={-66} fit={SIZE.width - 24} />
      {(isSigned || weekday < today) && <FrameWell name="mask" {...SIZE} y={2} />}
      {isSigned && <Sprite name="checkmark" picture="tick" width={84} height={84} y={12} />}
      {Boolean(row?.vipDouble) && (
        <CornerTag text="VIP双倍" width={112} height={42} x={-16} y={122} rotation={-8} />
      )}
      {isDue && <Sparkles count={4} {...SIZE} />}
      {isDue && <Button {...SIZE} click={onSign} />}
    </node>
  );
}
