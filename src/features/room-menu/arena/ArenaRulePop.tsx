/*
 * Shows one rule text, chosen by two tab bars: the left one selects the match, the top one the
 * topic. `onLoad`, `init` and each change of a tab end in `showRules`, which reads both selections
 * afresh, so no copy of them has to be kept in step.
 */
import { Component, RichText, ScrollView, Sprite, screen } from '#engine';
import { closePopup, newBuryingPoint } from '#framework';
import { Panel, PopupFrame, TabBar, text } from '#ui';
import { RULE_TEXTS } from './rule-texts.ts';

const TAB_EVENT = 'A_VELQUIN011600098';
/** The last digit of the analytics event of the first match tab, and of the first topic tab. */
const FIRST_DIGIT = { match: 2, topic: 4 };

/** The rules of the two matches. */
export class ArenaRulePop extends Component {
  containtLabel!: RichText;
  scrollView!: ScrollView;
  liftTab!: TabBar;
  topTab!: TabBar;

  override onLoad() {
    newBuryingPoint('A_VELQUIN0116000981');
    // Fills the page before `init` is called, using the selections given in the JSX, where the
    // second match tab is preselected.
    this.showRules();
  }

  /** 0 for the daily match, 1 for the grand one. */
  init(dataType: number) {
    // The same tabs are set again to move the selection to the requested match.
    this.liftTab.setTabs(this.liftTab.tabs, dataType);
    this.showRules();
  }

  onTabChange(bar: keyof typeof FIRST_DIGIT, index: number) {
    // The digit is the bar's first digit plus the tab's index: the second topic tab gives 4 + 1 =
    // 5.
    newBuryingPoint(`${TAB_EVENT}${FIRST_DIGIT[bar] + index}`);
    this.showRules();
  }

  private showRules() {
    // The first index is the match and the second the topic, so the table must keep the order of
    // the tabs below.
    this.containtLabel.string = RULE_TEXTS[this.liftTab.selected]![this.topTab.selected]!;
    // The previous text may have been scrolled down, and a new one has to start at its first line.
    this.scrollView.scrollToTop();
  }

  onClosePop() {
    newBuryingPoint('A_VELQUIN0116000987');
    closePopup(this);
  }
}

export default screen(ArenaRulePop, (pop, part) => (
  <PopupFrame title="竞技场规则" width={1040} height={620} onClose={() => pop.onClosePop()}>
    <Panel picture="arena-ground" width={986} height={566} />
    <TabBar
      ref={part.liftTab}
      vertical
      tabs={['话费赛', '大奖赛']}
      selected={1}
      width={190}
      x={-378}
      y={100}
      change={(index) => pop.onTabChange('match', index)}
    />
    <Sprite picture="icon-rank" width={160} height={160} x={-378} y={-150} />
    <TabBar
      ref={part.topTab}
      tabs={['参赛规则', '比赛规则', '奖励规则']}
      width={750}
      x={96}
      y={212}
      change={(index) => pop.onTabChange('topic', index)}
    />
    <Panel picture="paper" width={744} height={430} x={96} y={-44} />
    <ScrollView ref={part.scrollView} width={690} height={390} x={96} y={-44}>
      <RichText {...text.paper} ref={part.containtLabel} size={23} lineHeight={30} wrap={690} align="left" />
    </ScrollView>
  </PopupFrame>
));
