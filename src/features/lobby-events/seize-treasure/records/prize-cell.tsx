/*
 * Draws the left end of a row in both the record list and the prize list, and holds the row size
 * that they share. It turns the row's award text into a picture, a name and an amount, with the
 * issue number below.
 */
import { Label } from '#engine';
import { type AmountStyle, countText, FittedPicture, parseAwards, propById, text } from '#ui';
import type { TreasureIssue } from '../endpoints.ts';
import { issueText } from '../issue.ts';

/**
 * Used for the list's row height as well as the frame of each row, so the two stay equal.
 */
export const ROW = { width: 900, height: 112 };

/** The left part of a row of the player's records: the prize and its issue. */
export function PrizeCell({
  row,
  style,
}: {
  row: Pick<TreasureIssue, 'award' | 'issue'>;
  style: AmountStyle;
}) {
  // Only the first award is shown. If there is none, or its prop is unknown, picture and name are
  // left out and the issue number still appears.
  const [award] = parseAwards(row.award);
  const prop = award && propById(award.propId);
  return (
    <node x={-384}>
      {prop && [
        <FittedPicture picture={prop.icon} size={70} />,
        <Label
          {...text.gold}
          size={24}
          string={prop.name + countText(award, style)}
          anchorX={0}
          x={48}
          y={18}
          fit={190}
        />,
      ]}
      <Label {...text.body} size={20} string={issueText(row)} anchorX={0} x={50} y={-20} />
    </node>
  );
}
