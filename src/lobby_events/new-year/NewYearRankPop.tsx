/*
 * Shows a ranking in pages of seven rows. The list calls `loadPage` for each page it needs, and
 * the entries read from the reply go to the columns. The award column draws its cells with
 * `prize`, both for the rows and for the player's own entry.
 */
import { Label, screen } from '#engine';
import { gx, Linker } from '#framework';
import {
  type AmountStyle,
  colors,
  countText,
  FeatureFrame,
  fromReply,
  parseAwards,
  type RankColumn,
  type RankEntry,
  RankingList,
  rankColumns,
  readRankReply,
  text,
} from '#ui';
import { ItemIcon } from './looks.tsx';

const PAGE_SIZE = 7;
const MEDALS = 3;
const MEDAL_COLOR = 0xf95c1e;
const PLAIN_COLOR = 0x1860b1;

function prize({ rank = 0, award }: Partial<RankEntry>, style: AmountStyle, width: number, height: number) {
  // Only the first item of an award is drawn. An award that is missing or not a string yields no
  // item, and so no cell.
  const [item] = typeof award === 'string' ? parseAwards(award) : [];
  if (!item) return undefined;
  // Ranks 1 to 3 get the medal colour. A missing rank counts as 0 and has to be excluded, or an
  // unranked player would get it too.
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

const awardColumn: RankColumn<RankEntry> = {
  title: '奖励',
  share: 1.3,
  cell: (entry) => prize(entry, 'plain', 60, 65),
  // The text appears when `prize` returns undefined, as it does for a player without an award.
  own: (own) => prize(own, 'wan', 50, 50) ?? '暂无奖励',
};

function loadPage(page: number, count: number) {
  const config = gx.AccountManager?.initConfig.wordTagInitConfig;
  // Without this configuration there is no activity id to ask with, so the list gets an empty page
  // and no request is sent.
  if (!config) return { rows: [] };
  return fromReply(Linker('GetNewYearRank', { activityId: config.activityId, page, count }), readRankReply);
}

/** The best collectors of words. The root waits above the screen for the opener's action to lower it. */
export default screen('NewYearRankPop', () => (
  <node y={760}>
    <FeatureFrame look="ember" title="集字排行" width={900} height={620} y={-226}>
      <RankingList<RankEntry>
        width={830}
        height={520}
        y={-18}
        pageSize={PAGE_SIZE}
        columns={[rankColumns.rank(), rankColumns.name(), rankColumns.score('集字数'), awardColumn]}
        load={loadPage}
      />
    </FeatureFrame>
  </node>
));
