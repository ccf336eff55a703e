/*
 * Shows a tab for each tier and a list of the names that won in the selected one. The opener
 * passes its tiers through `init`, which sets up the tabs and starts the list. Each restart, from
 * `init` or from a change of tab, makes the list call `load`, which requests the selected tier's
 * winners.
 */
import { Component, Label, Sprite, screen } from '#engine';
import { gx, Linker, sliceName } from '#framework';
import type { MallProduct } from '#platform';
import {
  AwardRow,
  colors,
  FeatureFrame,
  FrameWell,
  fromReply,
  PagedList,
  type PagedListView,
  TabBar,
  text,
} from '#ui';
import { TIER_NAMES } from './tiers.ts';

const OWN_COLOR = 0xef3e00;
/**
 * The list and its rows share this size, so the row height used for the layout matches the frame
 * that is drawn.
 */
const ROW = { width: 520, height: 76 };

interface Winner {
  name: string;
  award?: string;
}

/** The winners of yesterday's lucky draws, tier by tier. */
export class MonthEndAwardListPop extends Component {
  toggles!: TabBar;
  list!: PagedListView<Winner>;
  private tiers: MallProduct[] = [];

  /**
   * The list doesn't load by itself, because `load` depends on the tiers and the selected tab.
   * Both must be set before the restart.
   */
  init(tiers: MallProduct[], index: number) {
    this.tiers = tiers;
    this.toggles.setTabs(TIER_NAMES, index);
    this.list.restart();
  }

  load() {
    const tier = this.tiers[this.toggles.selected];
    // Without a tier at the selected index there is no product code to ask for, so the list gets
    // no rows.
    if (!tier) return [];
    // The reply carries one award text for the whole tier, so every winner's row gets the same
    // one.
    return fromReply(Linker('GetMonthEndAwardList', { prodcutCode: tier.productCode }), ({ roster, award }) =>
      roster?.map((name) => ({ name, award })),
    );
  }
}

function WinnerRow({ name, award }: Winner) {
  // Compares the full name, not the shortened one on the label, which several players could share.
  const isOwn = name === gx.account.userName;
  return (
    <FrameWell {...ROW}>
      <Sprite picture="icon-gift" width={48} height={48} x={-216} />
      <Label
        {...text.count}
        string={sliceName(name, 10)}
        size={26}
        color={isOwn ? OWN_COLOR : colors.white}
        outline={{ color: isOwn ? colors.white : colors.deep, width: 5 }}
        anchorX={0}
        x={-176}
      />
      <AwardRow awards={award ?? ''} max={2} size={64} x={160} quality="legend" />
    </FrameWell>
  );
}

export default screen(MonthEndAwardListPop, (pop, part) => (
  <FeatureFrame look="royal" title="获奖名单" width={840} height={664} y={-16}>
    <TabBar
      ref={part.toggles}
      vertical
      width={200}
      height={570}
      x={-286}
      y={-8}
      change={() => pop.list.restart()}
    />
    <FrameWell width={552} height={566} x={104} y={-10}>
      <PagedList<Winner>
        ref={part.list}
        width={ROW.width}
        height={540}
        rowHeight={ROW.height}
        autoLoad={false}
        empty="暂无获奖名单"
        load={() => pop.load()}
        row={(winner) => <WinnerRow {...winner} />}
      />
    </FrameWell>
  </FeatureFrame>
));
