/*
 * Switches between two pages, the issues played and the prizes won, that lie at the same place in
 * one frame. The tab bar reports an index and the popup activates the matching node, while each
 * page fetches its own rows.
 */
import { Component, type Node, screen } from '#engine';
import { FeatureFrame, TabBar } from '#ui';
import { MyAward } from './my-award.tsx';
import { MyRecord } from './my-record.tsx';

/** The player's issues and prizes. Each page loads when it is first shown, and is kept. */
export class SeizeTreasureMyRecordPop extends Component {
  readonly outsideClose = false;
  record!: Node;
  award!: Node;

  /**
   * Both nodes are set on each change, so that one page shows at a time. The first is active from
   * the start, which matches tab 0.
   */
  onTab(index: number) {
    this.record.active = index === 0;
    this.award.active = index === 1;
  }
}

export default screen(SeizeTreasureMyRecordPop, (pop, part) => (
  <FeatureFrame look="night" title="我的记录" width={980} height={620}>
    <TabBar tabs={['夺宝记录', '我的奖品']} change={(index) => pop.onTab(index)} width={440} y={208} />
    <MyRecord nodeRef={part.record} height={444} y={-58} />
    <MyAward nodeRef={part.award} height={444} y={-58} active={false} />
  </FeatureFrame>
));
