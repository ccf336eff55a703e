/*
 * The rules popup of the sea rebate: on start it hands a fixed list of points to the shared rule
 * popup and its frame.
 */
import { screen } from '#engine';
import { RuleFrame, RulePop } from '#src/ui/popups/RulePop.tsx';

const RULES = [
  '活动期间，开炮消耗金币的2%将以金币返还，最少返还1金币。',
  '北冥海域按开炮消耗珍珠的1%返还金币。',
  '除新手渔场“虾将迎宾”外，所有经典渔场和弹头场的渔场均参与返利；竞技场和欢乐渔场不参与。',
  '兑换和其他活动中的消耗不计入。',
  '返利在活动结束后通过邮件发放。',
];

/** The rules of the sea rebate. */
export class RebateRankRulePop extends RulePop {
  override start() {
    this.showPoints(RULES);
  }
}

export default screen(RebateRankRulePop, (_, part) => <RuleFrame part={part} />);
