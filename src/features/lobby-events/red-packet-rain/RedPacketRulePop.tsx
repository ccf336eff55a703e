import { screen } from '#engine';
import { Linker } from '#framework';
import { RuleFrame, RulePop } from '#src/ui/popups/RulePop.tsx';

/** The rain's rules, which the server keeps as a picture. */
export class RedPacketRulePop extends RulePop {
  override onLoad() {
    Linker('GetRedPacketConfig')
      .for(this)
      .showMessage(false)
      .request((reply) => this.showSptRule(reply?.redpacket?.img), 'ignore');
  }
}

export default screen(RedPacketRulePop, (_, part) => <RuleFrame part={part} />);
