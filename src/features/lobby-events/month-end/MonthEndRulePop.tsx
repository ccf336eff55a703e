/*
 * Shows a fixed list of rules in the shared rule popup: `start` hands the texts to the base class,
 * and the frame is the common one.
 */
import { screen } from '#engine';
import { RuleFrame, RulePop } from '#src/ui/popups/RulePop.tsx';

const RULES = [
  '活动期间共有八档礼包，每档每天限购一定次数。',
  '购买任意一档礼包，即可参与该档当天的幸运抽奖。',
  '次日0点开奖，幸运奖通过邮件发放。',
  '购买礼包后，可领取该档不高于自己VIP等级的额外奖励。',
  '每项VIP额外奖励每天限领一次，过期不补。',
  '购买次数和领取记录每天0点重置。',
];

/** The rules of the month-end gift. */
export class MonthEndRulePop extends RulePop {
  readonly outsideClose = false;

  override start() {
    this.showPoints(RULES);
  }
}

export default screen(MonthEndRulePop, (_, part) => <RuleFrame part={part} />);
