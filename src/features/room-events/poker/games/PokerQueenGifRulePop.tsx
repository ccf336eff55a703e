/*
 * Shows three fixed rule lines as points in the shared rule frame as soon as the popup loads;
 * `outsideClose` is false.
 */
import { screen } from '#engine';
import { RuleFrame, RulePop } from '#src/ui/popups/RulePop.tsx';

const RULES = [
  '打开女王的礼盒：皇冠带来金币，炸弹扣除1点生命值。',
  '生命值用完后游戏结束。得到的皇冠越多，奖励越多。',
  '15秒内没有打开礼盒，将直接结算，奖励不会减少。',
];

/** The rules of the queen's gift. */
export class PokerQueenGifRulePop extends RulePop {
  readonly outsideClose = false;

  override onLoad() {
    this.showPoints(RULES);
  }
}

export default screen(PokerQueenGifRulePop, (_, part) => <RuleFrame part={part} />);
