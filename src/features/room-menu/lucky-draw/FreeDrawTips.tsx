/*
 * Compares the player's condition with a level and with the top level, and words the result as one
 * line. Confirming closes the popup with true, while cancelling passes no result.
 */
import { Component, Label, Layout, type Node, Sprite, screen } from '#engine';
import { closePopup } from '#framework';
import { PopupFrame, PushButton, text } from '#ui';
import type { DrawCondition, DrawLevel } from './endpoints.ts';
import { meets } from './levels.ts';

/** Says what the next level still requires, and asks whether to draw now. */
export class FreeDrawTips extends Component {
  /**
   * Exists for the type checker only; a declared field emits no code and so sets no initial value.
   */
  declare closeResult: boolean;
  tips!: Label;
  coinIcon!: Node;
  amount!: Label;

  initTips(level: DrawLevel, condition: DrawCondition, top: DrawCondition) {
    const isAtTop = meets(condition, top);
    const kills = level.kill - condition.kill;
    // Points are mentioned only when the kills suffice. With 6 kills and 12400 points against 5
    // and 20000, the sentence ends without a number and the coin and 7600 follow it. With 3 kills
    // it names 2 fish, and coin and amount stay empty.
    const lacksPoints = !isAtTop && kills <= 0;
    this.tips.string = isAtTop
      ? '您的分数已满足钻石抽奖'
      : `您距离${level.desc ?? ''}仅差${lacksPoints ? '' : `${kills}条奖金鱼`}`;
    this.coinIcon.active = lacksPoints;
    this.amount.string = lacksPoints ? level.score - condition.score : '';
  }

  onConfirmDraw() {
    closePopup(this, true);
  }
}

export default screen(FreeDrawTips, (pop, part) => (
  <PopupFrame title="幸运抽奖" width={660} height={400}>
    <Sprite picture="draw-clover" width={100} height={100} y={80} />
    <Layout grows gapX={8} height={44} y={-10}>
      <Label {...text.heading} ref={part.tips} />
      <Sprite nodeRef={part.coinIcon} picture="coin" width={36} height={36} />
      <Label {...text.gold} ref={part.amount} />
    </Layout>
    <PushButton text="取消" look="plain" x={-130} y={-112} click={() => closePopup(pop)} />
    <PushButton text="确定" x={130} y={-112} click={() => pop.onConfirmDraw()} />
  </PopupFrame>
));
