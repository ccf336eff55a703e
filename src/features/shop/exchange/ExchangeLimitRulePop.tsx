/*
 * Shows how many exchanges the player has left, above the scrolling rules from the account's
 * configuration. Both texts are filled in as the popup loads.
 */
import { Component, having, Label, RichText, ScrollView, Sprite, screen } from '#engine';
import { gx } from '#framework';
import { FitFrame } from '#src/ui/popups/fit-frame.ts';
import { Panel, PopupFrame, text } from '#ui';
import { exchangesLeft } from './exchange-cell.tsx';

/** Shows the player's exchange count and its rules. */
export class ExchangeLimitRulePop extends Component {
  readonly outsideClose = false;
  count!: Label;
  rules!: RichText;

  override onLoad() {
    // Read once, so a count that changes while the popup is open isn't shown until it is opened
    // again.
    this.count.string = `剩余兑换次数：${exchangesLeft()}`;
    // Without configured rules the text stays empty instead of reading "undefined".
    this.rules.string = gx.account.initConfig.duiHuanGuiZe ?? '';
  }
}

export default screen(ExchangeLimitRulePop, (_, part) => (
  <PopupFrame title="兑换规则" width={880} height={540}>
    <Sprite picture="exchangeTimes" width={68} height={68} x={-170} top={64} />
    <Label {...text.gold} ref={part.count} size={32} anchorX={0} x={-124} top={78} />
    <Panel picture="well" width={800} top={144} bottom={96} />
    <ScrollView width={750} height={264} y={-24} also={having(FitFrame)}>
      <RichText {...text.body} ref={part.rules} wrap={750} align="left" lineHeight={46} />
    </ScrollView>
    <Label {...text.hint} string="注：如有疑问，请联系客服人员" bottom={50} />
  </PopupFrame>
));
