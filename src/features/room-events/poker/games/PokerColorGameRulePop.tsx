/*
 * Fills the shared rule popup with the suit table's three rules as soon as it loads; RulePop and
 * RuleFrame do the rest.
 */
import { screen } from '#engine';
import { RuleFrame, RulePop } from '#src/ui/popups/RulePop.tsx';

const RULES = [
  '从牌桌上的8张牌中翻开3张，组成牌型。',
  '牌型越稀有，奖励越丰厚：豹子 > 同花顺 > 同花 > 顺子 > 对子。',
  '15秒内没有翻牌，将直接结算，奖励不会减少。',
];

/** The rules of the suit table. */
export class PokerColorGameRulePop extends RulePop {
  readonly outsideClose = false;

  override onLoad() {
    this.showPoints(RULES);
  }
}

export default screen(PokerColorGameRulePop, (_, part) => <RuleFrame part={part} />);
