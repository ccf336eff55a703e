/*
 * Lists the collectors of the event in pages of seven, with rank, name, number of words and prize.
 */
import { screen } from '#engine';
import { gx, Linker } from '#framework';
import { FeatureFrame, fromReply, type RankEntry, RankingList, rankColumns, readRankReply } from '#ui';
import { prizeColumn } from '../prize-column.tsx';

const PAGE_SIZE = 7;

/**
 * Called by the list for a page of rows. Without an event configuration it answers with no rows at
 * once and sends no request.
 */
function loadPage(page: number, count: number) {
  const config = gx.account.initConfig.wordTagInitConfig;
  if (!config) return { rows: [] };
  return fromReply(Linker('GetNewYearRank', { activityId: config.activityId, page, count }), readRankReply);
}

/** The best collectors of words. */
export default screen('NewYearRankPop', () => (
  <FeatureFrame look="ember" title="集字排行" width={900} height={620} y={-10}>
    <RankingList<RankEntry>
      width={830}
      height={520}
      y={-18}
      pageSize={PAGE_SIZE}
      columns={[rankColumns.rank(), rankColumns.name(), rankColumns.score('集字数'), prizeColumn]}
      load={loadPage}
    />
  </FeatureFrame>
));
