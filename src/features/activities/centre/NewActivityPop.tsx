/*
 * Fills a scrolling column with one `ActivityTab` for each entry it is given. Unlike
 * `ActivityPop`, it neither sorts nor filters them, so the caller's order is the one shown.
 */
import { Component, Layout, type Node, ScrollView, screen } from '#engine';
import type { ActivityEntry } from '#platform';
import { PopupFrame } from '#ui';
import TabScreen, { ActivityTab, TAB } from './ActivityTab.tsx';

/** The running activities as a column of tabs, without pages. Nothing in the game opens it. */
export class NewActivityPop extends Component {
  column!: Node;

  init(entries: ActivityEntry[]) {
    // Clearing the column first lets `init` run again with another list without keeping the old
    // tabs.
    this.column.destroyChildren();
    for (const entry of entries) {
      this.column.addChild(TabScreen.create()).getComponent(ActivityTab)!.initView(entry);
    }
  }
}

export default screen(NewActivityPop, (_, part) => (
  <PopupFrame title="活动" width={420} height={600}>
    <ScrollView width={TAB.width + 16} height={490} y={-16}>
      <Layout
        nodeRef={part.column}
        type="column"
        gapY={6}
        padding={{ top: 8 }}
        width={TAB.width + 16}
        grows
      />
    </ScrollView>
  </PopupFrame>
));
