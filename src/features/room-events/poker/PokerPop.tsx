/*
 * Shows the poker popup with two tabs, the card exchange and the rankings, and a red dot that
 * points the player to the rankings. The jump methods let a caller go straight to the rankings,
 * and a device flag remembers that their tab has been opened. Tab changes pass through
 * onMainTabClick, which sets that flag and hides the dot.
 */
import { Component, Label, type Node, Sprite, screen } from '#engine';
import { closePopup, gx } from '#framework';
import { BadgeDot, PopupFrame, Sparkles, TabbedPages, type TabPage, text } from '#ui';
import { ExchangePage } from './exchange-page.tsx';
import { RankKind, RankPage } from './rank-page.tsx';

/**
 * The index of the rankings in the pages array below; the two must change together.
 */
const RANKINGS = 1;
const RANKINGS_SEEN = 'IS_REDPOINT_HIDEN';

/** The poker room's card exchange and rankings. */
export class PokerPop extends Component {
  tabs!: TabbedPages;
  redPoint!: Node;
  /** The list that the rankings open on. */
  rankKind: RankKind = RankKind.total;

  override onLoad() {
    this.redPoint.active = !gx.GameManager.getLocalStorage(RANKINGS_SEEN);
  }

  jumpToTotalScoreList() {
    this.tabs.selected = RANKINGS;
  }

  jumpToLuckScoreList() {
    // The kind is set before the tab is selected, because the page function reads rankKind at the
    // moment it builds the RankPage.
    this.rankKind = RankKind.lucky;
    this.tabs.selected = RANKINGS;
  }

  onMainTabClick(index: number) {
    if (index !== RANKINGS) return;
    gx.GameManager.setLocalStorage(RANKINGS_SEEN, true);
    this.redPoint.active = false;
  }
}

export default screen(PokerPop, (pop, part) => {
  const pages: TabPage[] = [
    { title: '花色兑换', page: (size) => <ExchangePage {...size} onGameShown={() => closePopup(pop)} /> },
    { title: '集卡排行', page: (size) => <RankPage {...size} kind={pop.rankKind} /> },
  ];
  return (
    <PopupFrame skin="poker" width={1160} height={670}>
      <node x={-442} y={-110}>
        <Sprite picture="halo" width={340} height={400} color={0xffd86a} opacity={170} />
        <Sprite picture="pokerSpades" width={110} height={110} x={-46} y={130} rotation={-14} />
        <Sprite picture="pokerHearts" width={110} height={110} x={46} y={130} rotation={26} />
        <Sprite picture="fish_king" width={220} height={209} y={10} />
        <Sparkles width={190} height={280} y={30} />
        <Label {...text.gold} size={42} string="扑克海域" y={-126} />
        <Label {...text.count} size={20} string="集花色 赢大奖" y={-168} />
      </node>
      <TabbedPages
        ref={part.tabs}
        width={1084}
        height={594}
        vertical
        pages={pages}
        change={(index) => pop.onMainTabClick(index)}
      />
      <BadgeDot nodeRef={part.redPoint} x={-356} y={216} />
    </PopupFrame>
  );
});
