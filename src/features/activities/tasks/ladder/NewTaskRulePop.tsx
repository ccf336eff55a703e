/*
 * Hands a fixed list of rules to the shared rule popup, which supplies the frame.
 */
import { screen } from '#engine';
import { RuleFrame, RulePop } from '#src/ui/popups/RulePop.tsx';

const RULES = [
  '活动期间完成任务，可以获得道具和红包券。',
  '红包券可以兑换红包、话费或京东卡。',
  '除了完成任务，每游戏15秒还可以获得随机数量的红包券。',
];

/** The rules of the newcomers' ladder. */
export class NewTaskRulePop extends RulePop {
  readonly outsideClose = false;

  override start() {
    // The texts are local, so nothing is requested.
    this.showPoints(RULES);
  }
}

export default screen(NewTaskRulePop, (_, part) => <RuleFrame part={part} />);
