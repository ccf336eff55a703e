/*
 * Passes an address and a callback to a `RulePicture`, which scales the picture to its own width
 * of 980, inside a frame that `FitFrame` shrinks to fit.
 */
import { Component, having, Label, screen } from '#engine';
import { PopupFrame } from '../kit/frame.tsx';
import { Panel } from '../kit/panel.tsx';
import { text } from '../theme.ts';
import { FitFrame } from './fit-frame.ts';
import { RulePicture } from './rule-picture.tsx';

/** Shows an event's rules from a wide picture. */
export class WideRulePop extends Component {
  ruleSprite!: RulePicture;

  init(address: string, done?: () => void) {
    this.ruleSprite.show(address, done);
  }
}

/**
 * The frame keeps 640 - 440 = 200 around the view, so a picture 300 high once scaled gives a frame
 * of 500.
 */
export default screen(WideRulePop, (_, part) => (
  <PopupFrame title="规则说明" width={1100} height={640}>
    <Panel picture="well" width={1020} top={79} bottom={91} />
    <RulePicture ref={part.ruleSprite} width={980} height={440} y={6} also={having(FitFrame)} />
    <Label {...text.hint} string="注：如有疑问，请联系客服人员" bottom={48} />
  </PopupFrame>
));
