/*
 * Fills the server's figures into fixed sentences and hands them to the inherited `showPoints`.
 */
import { screen } from '#engine';
import { format } from '#framework';
import { RuleFrame, RulePop } from '#src/ui/popups/RulePop.tsx';

/**
 * The names in braces must match the keys that `init` passes to `format`.
 */
const RULES = [
  '活动币的获取：可免费领取一次；在任意渔场（竞技场、小游戏、北冥海域和深渊对决除外）每消耗{hitFish}金币得1个；每累计充值{charge}元得1个。',
  '玩一局：消耗活动币开启一局游戏，局内掷骰子免费，走到炸弹处本局结束。',
  '一键领取：按活动币可玩的局数一次消耗，直接获得全部奖励，每局奖励独立刷新。',
  '每局游戏按场次获得积分：初级场{score0}分，高级场{score1}分，终极场{score2}分。',
  '游戏奖励即时发放，排行奖励在活动结束后通过邮件发放。',
  '活动结束后，未使用的活动币将被销毁。',
];

interface RuleData {
  dropRichCoinRecharge: number;
  dropRichCoinHitFish: number;
  /** The points per game, by level. */
  scoreData: number[];
}

/** The event's rules, with the server's figures. */
export class RichManRulePop extends RulePop {
  readonly outsideClose = false;

  init({ dropRichCoinRecharge: charge, dropRichCoinHitFish: hitFish, scoreData }: RuleData) {
    // The order matters: the first entry is the points of the lowest level. With [10, 35, 120] the
    // fourth rule names 10, 35 and 120 points.
    const [score0, score1, score2] = scoreData;
    this.showPoints(RULES.map((rule) => format(rule, { charge, hitFish, score0, score1, score2 })));
  }
}

export default screen(RichManRulePop, (_, part) => <RuleFrame part={part} />);
