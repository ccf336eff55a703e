/*
 * Defines a ranking column that draws an award as an icon with its amount. Both views share one
 * helper, which yields nothing without an item; the player's own row then shows a text instead.
 */
import { Label } from '#engine';
import {
  type AmountStyle,
  colors,
  countText,
  ItemIcon,
  parseAwards,
  type RankColumn,
  type RankEntry,
  text,
} from '#ui';

const MEDALS = 3;
const MEDAL_COLOR = 0xf95c1e;
const PLAIN_COLOR = 0x1860b1;

/**
 * Uses just the first item of the award. Ranks 1 to 3 get the medal outline; rank 4 and a missing
 * rank, counted as 0, get the plain one.
 */
function prize({ rank = 0, award }: Partial<RankEntry>, style: AmountStyle, width: number, height: number) {
  const [item] = typeof award === 'string' ? parseAwards(award) : [];
  if (!item) return undefined;
  const outline = { color: rank > 0 && rank <= MEDALS ? MEDAL_COLOR : PLAIN_COLOR, width: 6 };
  return (
    <node>
      <ItemIcon propId={item.propId} width={width} height={height} x={-66} />
      <Label
        {...text.count}
        string={countText(item, style)}
        color={colors.white}
        outline={outline}
        anchorX={0}
        x={-28}
        fit={130}
      />
    </node>
  );
}

/** The column of an event ranking whose places win one item each. */
export const prizeColumn: RankColumn<RankEntry> = {
  title: '奖励',
  share: 1.3,
  cell: (entry) => prize(entry, 'plain', 60, 65),
  own: (own) => prize(own, 'wan', 50, 50) ?? '暂无奖励',
};
