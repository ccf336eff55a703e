/*
 * Fills three fixed sentences with the event's amounts and shows them as one text, a line for
 * each.
 */
import { Component, Label, screen } from '#engine';
import { FeatureFrame, FrameWell } from '#ui';
import { magicText } from './looks.ts';

/** The scratch cards' rules in three sentences, for a server without a rule picture. */
export class ScratcherRulePop extends Component {
  rules!: Label;

  /**
   * The amounts go into the text unchanged, so a caller may pass shortened ones such as "5万".
   */
  init(normalCoins: number | string, money: number | string, superCoins: number | string) {
    this.rules.string = [
      `1. 捕鱼每赢得${normalCoins}金币，有机会获得低级魔法卷轴。`,
      `2. 充值每满${money}元，获得1张中级魔法卷轴。`,
      `3. 每${superCoins}金币可以兑换1张高级魔法卷轴。`,
    ].join('\n');
  }
}

/**
 * Three lines take 168 of the 240 in height, so one sentence may wrap.
 */
export default screen(ScratcherRulePop, (_, part) => (
  <FeatureFrame look="royal" title="活动规则" width={820} height={360}>
    <FrameWell width={740} height={240} y={-16}>
      <Label {...magicText} ref={part.rules} size={24} wrap={680} lineHeight={56} align="left" />
    </FrameWell>
  </FeatureFrame>
));
