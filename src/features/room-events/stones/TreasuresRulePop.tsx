/*
 * Holds two fixed sets of rules and shows the one for the tab that opened the popup. Nothing is
 * shown until init is called.
 */
import { screen } from '#engine';
import { RuleFrame, RulePop } from '#src/ui/popups/RulePop.tsx';

const BOX_RULES = [
  '在原石礁捕获奖金鱼，会掉落红、紫、黄三色原石。',
  '每集齐一套三色原石，就会自动合成一把带编号的钥匙。',
  '奖池攒满时从本期钥匙中抽出一把，它的主人独享宝箱。',
  '合成前在本渔场发射的金币越多，钥匙的中奖机会越大。',
  '开奖后，所有玩家的原石和钥匙清零，新的一期随即开始。',
];

const RANK_RULES = [
  '在原石礁捕获奖金鱼，可以获得原石。',
  '每颗原石都有积分，炮倍越高积分越多，VIP另有加成。一次掉落多颗原石时，还能获得幸运积分。',
  '排行榜每天24:00结算，积分相同时，先达到的玩家排名靠前。',
  '排名奖励在结算后通过邮件发放。',
];

/** The rules of the treasure (page 1) or of its rankings. */
export class TreasuresRulePop extends RulePop {
  init(page: number) {
    // Any page other than 1 gets the ranking rules.
    this.showPoints(page === 1 ? BOX_RULES : RANK_RULES);
  }
}

export default screen(TreasuresRulePop, (_, part) => <RuleFrame part={part} />);
