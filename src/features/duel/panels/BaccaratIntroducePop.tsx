/*
 * Fills the shared rules popup for the duel: on load it sets the tip line and hands the fixed list
 * of points to the base class.
 */
import { screen } from '#engine';
import { RuleFrame, RulePop } from '#src/ui/popups/RulePop.tsx';

const RULES = [
  '人鱼与娜迦争夺深渊王冠。每局40秒，前25秒可以资助。',
  '点击人鱼、娜迦或平局资助胜负；点击武器，猜双方各用哪件武器出战。',
  '每次点击消耗与炮倍相同的金币，可用炮台两侧的按钮切换炮倍。',
  '猜中即可获得“资助金额 × 倍数”的金币，各项分别结算。',
  '资助的金币不可退回。中途离开，本局照常结算。',
];

/** The duel's rules. */
export class BaccaratIntroducePop extends RulePop {
  override onLoad() {
    this.tips.string = '*使用金币资助，单局最高 消耗1000万金币';
    this.showPoints(RULES);
  }
}

export default screen(BaccaratIntroducePop, (_, part) => <RuleFrame part={part} />);
