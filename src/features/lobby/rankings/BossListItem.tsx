/*
 * Draws a ranking row with a fixed set of four columns, on top of the shared row component.
 */
import { screen } from '#engine';
import { type RankEntry, rankColumns } from '#ui';
import { FishRankListItem } from './FishRankListItem.tsx';

const { rank, name, score, award } = rankColumns;

/** A ranking row that never shows as a vacant place. */
export class BossListItem extends FishRankListItem {
  protected override columns = [rank(), name(), score(), award('奖励', 'x')];

  override initData(row?: RankEntry) {
    // The copy leaves the caller's entry unchanged; without a row, undefined goes on and hides the
    // node.
    super.initData(row && { ...row, userId: undefined });
  }
}

export default screen(BossListItem, () => <node width={836} height={76} />);
