import { build, Component, screen } from '#engine';
import { type RankColumn, type RankEntry, RecordRow, usualRankColumns } from '#ui';

/** One ranking row on its own. A `RankingList` draws the same rows by itself. */
export class FishRankListItem extends Component {
  protected columns: RankColumn<RankEntry>[] = usualRankColumns();

  /** Shows a ranking entry, or hides the node if there is none. */
  initData(row?: RankEntry) {
    const { node, columns } = this;
    node.active = Boolean(row);
    node.destroyChildren();
    if (row)
      node.addChild(
        build(<RecordRow columns={columns} entry={row} width={node.width} height={node.height} />),
      );
  }
}

export default screen(FishRankListItem, () => <node width={836} height={76} />);
