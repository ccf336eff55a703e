/*
 * Shows three fixed lines of rules in the shared rule popup: `start` hands them to `showPoints`
 * when the popup opens.
 */
import { screen } from '#engine';
import { RuleFrame, RulePop } from '#src/ui/popups/RulePop.tsx';

const RULES = [
  '超级基金限时72小时购买，购买后10天内可领取奖励。',
  '购买基金后，可获得大量金币和弹头返利。',
  '购买当天即可领取第1天的奖励，次日登录可领取第2天的奖励，以此类推。',
];

/** The super fund's rules. */
export class SuperFundRule extends RulePop {
  readonly outsideClose = false;

  override start() {
    this.showPoints(RULES);
  }
}

export default screen(SuperFundRule, (_, part) => <RuleFrame part={part} />);
