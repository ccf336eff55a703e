import { Component, Label, ScrollView, Sprite, screen } from '#engine';
import { PopupFrame } from '../kit/frame.tsx';
import { Panel } from '../kit/panel.tsx';
import { text } from '../theme.ts';

const WIDTH = 980;

/** Shows the rules of an event, which the servers keep as one long picture. */
export class WideRulePop extends Component {
  ruleSprite!: Sprite;

  init(url: string, done?: () => void) {
    this.ruleSprite.loadImage(url, undefined, undefined, ({ width, height }) => {
      this.ruleSprite.node.setSize(WIDTH, (WIDTH * height) / width);
      done?.();
    });
  }
}

export default screen(WideRulePop, (_, part) => (
  <PopupFrame title="规则说明" width={1100} height={640}>
    <Panel picture="well" width={1020} height={470} y={6} />
    <ScrollView width={WIDTH} height={440} y={6}>
      <Sprite ref={part.ruleSprite} width={WIDTH} />
    </ScrollView>
    <Label {...text.hint} string="注：如有疑问，请联系客服人员" y={-260} />
  </PopupFrame>
));
